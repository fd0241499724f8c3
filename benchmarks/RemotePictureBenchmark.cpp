#include <benchmark/benchmark.h>
#include <sys/wait.h>
#include <unistd.h>

#include <csignal>
#include <fstream>
#include <sstream>

#include "AllocationCount.h"
#include "CpuTime.h"
#include "HttpServer.h"
#include "assets/AssetUtil.h"
#include "assets/pictures/ImageService.h"
#include "assets/pictures/RemotePicture.h"
#include "display/GpuContext.h"
#include "display/Photo.h"
#include "display/PhotoPace.h"
#include "kernel/Background.h"
#include "runtime/HttpClient.h"
#include "runtime/ProgramFiles.h"
#include "support/TestContext.h"

namespace poker::assets {
namespace {

constexpr int FACES = 100;

// Serves the faces from a process of its own, so that its work is not counted.
class FaceServer {
public:
    FaceServer() {
        int ends[2];
        if (::pipe(ends) != 0) throw Error("no pipe");
        process_ = ::fork();
        if (process_ == 0) {
            Loop loop;
            const auto server = make<server::HttpServer>(0, [](const server::HttpRequest& request) {
                std::ifstream file(programFile("../server/pictures/faces" + request.path), std::ios::binary);
                std::ostringstream content;
                content << file.rdbuf();
                return server::HttpResponse{.body = content.str()};
            });
            server->open();
            const int port = server->port();
            if (::write(ends[1], &port, sizeof port) != sizeof port) ::_exit(1);
            loop.run();
        }
        if (::read(ends[0], &port_, sizeof port_) != sizeof port_) throw Error("no server");
        ::close(ends[0]);
        ::close(ends[1]);
    }
    ~FaceServer() {
        ::kill(process_, SIGKILL);
        ::waitpid(process_, nullptr, 0);
    }
    // Each number is an address of its own.
    std::string face(int number) const {
        const int picture = number % FACES + 1;
        return "http://127.0.0.1:" + std::to_string(port_) + "/" +
               std::to_string(picture == 6 ? 1 : picture) + "_big.jpg?" + std::to_string(number);
    }

private:
    pid_t process_;
    int port_ = 0;
};

struct Viewer : Object {
    RemotePicture picture{bind(this, [this](const Ref<Texture>& shown) {
        texture = shown;
        if (shown) shown->setSmooth();
        ++*arrived;
    })};
    Ref<Texture> texture;
    int* arrived = nullptr;
};

struct Pictures {
    Pictures() {
        Injector& to = test.injector();
        to.map<AssetUtil>().toValue(make<AssetUtil>());
        to.map<HttpClient>().toSingleton();
        to.map<IImageService>().toSingleton<ImageService>();
        test.loop.clock->patience = 1;
    }
    // Loads faces and puts them on the screen, a frame between two turns as the window does. Answers the
    // longest turn in milliseconds.
    double show(const FaceServer& server, int first, int count) {
        using Clock = std::chrono::steady_clock;
        std::vector<Ref<Viewer>> viewers;
        int arrived = 0;
        double longest = 0;
        const auto time = [&](auto work) {
            // Waiting for the network is no work.
            const double start = cpuSeconds();
            work();
            longest = std::max(longest, (cpuSeconds() - start) * 1e3);
        };
        for (int i = 0; i < count; ++i) {
            viewers.push_back(test.injector().create<Viewer>());
            viewers.back()->arrived = &arrived;
            viewers.back()->picture.load(server.face(first + i));
        }
        std::size_t drawn = 0;
        const auto end = Clock::now() + std::chrono::seconds(60);
        while (drawn < viewers.size() && Clock::now() < end) {
            time([&] { test.loop.settle(); });
            time([&] {
                const PhotoPace pace;
                while (drawn < viewers.size() && viewers[drawn]->texture) {
                    benchmark::DoNotOptimize(viewers[drawn]->texture->pixels()->handle());
                    if (pace.isLate()) break;
                    ++drawn;
                }
            });
        }
        return longest;
    }
    HiddenGpu gpu;
    TestContext test;
};

void facesFromRequestToScreen(benchmark::State& state) {
    const FaceServer server;
    Pictures pictures;
    int first = 0;
    double longest = 0;
    for (auto _ : state) {
        longest = std::max(longest, pictures.show(server, first, FACES));
        first += FACES;
    }
    state.counters["longest turn, ms"] = longest;
}
BENCHMARK(facesFromRequestToScreen)->Unit(benchmark::kMillisecond)->UseRealTime();

// The same without a service, a cache and a screen: two downloads at a time, each read as it comes.
void bareDownloadAndDecoding(benchmark::State& state) {
    const FaceServer server;
    TestLoop test;
    test.clock->patience = 1;
    const auto http = make<HttpClient>();
    int first = 0;
    for (auto _ : state) {
        int started = 0;
        int read = 0;
        std::vector<Ref<HttpCall>> calls(FACES);
        std::function<void()> next = [&] {
            if (started == FACES) return;
            const int number = started++;
            calls[static_cast<std::size_t>(number)] =
                http->send({.url = server.face(first + number)}, unowned([&](HttpResponse& response) {
                               inBackground<std::shared_ptr<Photo>>(
                                   [bytes = std::move(response.body)] {
                                       return std::make_shared<Photo>(readPhoto(bytes, 1024));
                                   },
                                   unowned([&] { ++read; }));
                               next();
                           }),
                           {});
        };
        next();
        next();
        while (read < FACES)
            test.settle();
        first += FACES;
    }
}
BENCHMARK(bareDownloadAndDecoding)->Unit(benchmark::kMillisecond)->UseRealTime();

void memoryAfterFaces(benchmark::State& state) {
    const FaceServer server;
    for (auto _ : state) {
        Pictures pictures;
        for (int first = 0; first < state.range(0); first += FACES)
            pictures.show(server, first, FACES);
        state.counters["MB"] = static_cast<double>(bytesInUse()) / 1e6;
    }
}
BENCHMARK(memoryAfterFaces)->Arg(100)->Arg(1000)->Iterations(1)->Unit(benchmark::kMillisecond)->UseRealTime();

} // namespace
} // namespace poker::assets
