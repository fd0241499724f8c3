// Damages what comes from a media server, or the pictures that it brings.
//     build/check/tests/media_fuzzer reader|decoder [SECONDS] [FIRST-SEED]
// A crash, a find of the sanitizers, another error than those that are meant, or growing memory ends the run
// and names the seed.
#include <sanitizer/common_interface_defs.h>

#include <chrono>
#include <cstdio>
#include <cstring>
#include <random>

#include "camera/H264.h"
#include "camera/TestCamera.h"
#include "kernel/BigEndian.h"
#include "rtmp/Session.h"
#include "support/TestLoop.h"

extern "C" std::size_t __sanitizer_get_current_allocated_bytes(); // in no header of g++

using namespace poker;

namespace {

std::uint32_t seed = 0;

[[noreturn]] void fail(const std::string& reason) {
    std::printf("seed %u: %s\n", seed, reason.c_str());
    std::fflush(stdout);
    std::_Exit(1);
}

class Random {
public:
    explicit Random(std::uint32_t start) : engine_(start) {}
    std::uint32_t operator()() { return static_cast<std::uint32_t>(engine_()); }

private:
    std::mt19937 engine_;
};

void damage(std::string& bytes, Random& random) {
    for (std::uint32_t count = 1 + random() % 8; count > 0 && !bytes.empty(); --count) {
        // Headers are at the start, and do the greatest harm.
        const std::size_t at =
            random() % (random() % 2 ? std::min<std::size_t>(bytes.size(), 40) : bytes.size());
        switch (random() % 5) {
            case 0: bytes[at] = static_cast<char>(random()); break;
            case 1: bytes[at] = static_cast<char>(bytes[at] ^ (1 << random() % 8)); break;
            case 2: bytes.erase(at, 1 + random() % 30); break;
            case 3: bytes.insert(at, 1 + random() % 8, static_cast<char>(random())); break;
            default: bytes[at] = "\0\xFF\x7F\x80\x01\x03\x09\x0A"[random() % 8]; break;
        }
    }
}

// All that a media server says, a piece after the other.
struct ReaderFuzz {
    ReaderFuzz() {
        rtmp::Session server(rtmp::Session::Side::SERVER), client(rtmp::Session::Side::CLIENT);
        for (int i = 0; i < 2; ++i) {
            server.receive(client.takeOutput());
            const std::string answer = server.takeOutput();
            greeting += answer;
            client.receive(answer);
        }
    }
    void run(Random& random) {
        rtmp::Session session(rtmp::Session::Side::CLIENT);
        std::string bytes = greeting;
        rtmp::Session server(rtmp::Session::Side::CLIENT);
        server.takeOutput();
        for (std::uint32_t count = random() % 12; count > 0; --count) {
            std::string body = rtmp::writeValues(
                {"onStatus", static_cast<double>(random()), nullptr,
                 Json::object({{"code", "NetStream.Play.Start"}, {"list", Json::array({1, "2", true})}})});
            if (random() % 2)
                body = rtmp::writeVideo({true, random() % 2 == 0, std::string(random() % 40'000, 'v')});
            if (random() % 2) damage(body, random);
            for (std::uint32_t pings = random() % 8 ? 0 : random() % 2000; pings > 0; --pings)
                server.write({.type = rtmp::MessageType::CONTROL, .body = std::string("\0\6ping", 6)});
            server.write({.type = static_cast<rtmp::MessageType>(random() % 24),
                          .stream = random() % 3,
                          .time = random() % 4 ? 1000u : 0x1000000u,
                          .body = body});
        }
        std::string rest = server.takeOutput();
        if (random() % 3) damage(rest, random);
        bytes += rest;
        if (random() % 20 == 0) damage(bytes, random);
        std::size_t answered = 0;
        try {
            for (std::string_view all = bytes; !all.empty();) {
                const std::size_t part = std::min<std::size_t>(all.size(), 1 + random() % 20'000);
                for (const rtmp::Message& message : session.receive(all.substr(0, part))) {
                    ++good;
                    rtmp::readVideo(message.body);
                    readValues(message); // an odd one is left out
                }
                answered += session.takeOutput().size();
                all.remove_prefix(part);
            }
        } catch (const rtmp::WireError&) {
            ++refused;
        }
        if (answered > 10'000 + 4 * bytes.size())
            fail(std::to_string(bytes.size()) + " bytes are answered with " + std::to_string(answered));
    }
    void readValues(const rtmp::Message& message) {
        try {
            rtmp::readValues(message.body);
        } catch (const rtmp::WireError&) {
            ++refused;
        }
    }
    std::string greeting;
    long good = 0;
    long refused = 0;
};

// Two seconds of a camera. A decoder lives through several of them, as one does when streams change.
struct DecoderFuzz {
    DecoderFuzz() {
        TestLoop test;
        const auto camera = make<TestCamera>();
        H264Encoder encoder({Camera::WIDTH, Camera::HEIGHT, Camera::FPS, Camera::BANDWIDTH, 10});
        double time = 0;
        camera->filmed.add(unowned([&](const SharedFrame& frame) {
            sent.push_back(encoder.encode(*frame, time += 1000.0 / Camera::FPS));
        }));
        const Ref<Object> filming = camera->film();
        test.advance(2000);

        constexpr int WIDTH = 1920, HEIGHT = 1088;
        const Frame grey(WIDTH, HEIGHT);
        const EncodedFrame large = H264Encoder({WIDTH, HEIGHT, 15, 1'000'000, 15}).encode(grey, 0);
        const std::string_view sequence = std::string_view(large.parameters).substr(6);
        huge =
            std::string("\0\0\1", 3) + std::string(sequence.substr(2, fromBigEndian(sequence.substr(0, 2))));
    }
    void run(Random& random) {
        if (!decoder || random() % 20 == 0) decoder = std::make_unique<H264Decoder>();
        std::string parameters = sent.front().parameters;
        if (random() % 4 == 0) damage(parameters, random);
        decoder->configure(parameters);
        const std::uint32_t rate = 1 + random() % 10;
        for (std::size_t i = 10 * (random() % 2); i < sent.size(); ++i) {
            std::string units = sent[i].units;
            if (random() % rate == 0) {
                // The lengths stay whole more often than not, so that the damage reaches the decoder.
                std::string inner = units.substr(std::min<std::size_t>(4, units.size()));
                const std::size_t size = inner.size();
                damage(inner, random);
                if (random() % 4) inner.resize(size);
                if (random() % 8 == 0) { // a sequence beyond the limit, hidden in another unit
                    inner.insert(random() % (inner.size() + 1), huge);
                    units.replace(0, 4, toBigEndian(inner.size(), 4));
                }
                units.replace(std::min<std::size_t>(4, units.size()), std::string::npos, inner);
            }
            const auto frame = decoder->decode(units);
            if (frame) toBitmap(*frame);
            if (frame && frame->width * frame->height > 1280 * 720)
                fail("a picture of " + std::to_string(frame->width) + " x " + std::to_string(frame->height));
            frame ? ++good : ++refused;
        }
    }
    std::vector<EncodedFrame> sent;
    std::string huge;
    std::unique_ptr<H264Decoder> decoder;
    long good = 0;
    long refused = 0;
};

template <class Fuzz>
int play(double seconds) {
    using Time = std::chrono::steady_clock;
    const auto end = Time::now() + std::chrono::duration<double>(seconds);
    constexpr std::size_t ALLOWED_GROWTH = 16 << 20;
    Fuzz fuzz;
    std::size_t memory = 0;
    for (std::uint32_t played = 1; Time::now() < end; ++played, ++seed) {
        Random random(seed);
        fuzz.run(random);
        if (played % 500 != 0) continue;
        const std::size_t now = __sanitizer_get_current_allocated_bytes();
        if (memory == 0) memory = now;
        if (now <= memory + ALLOWED_GROWTH) continue;
        fail("memory has grown from " + std::to_string(memory) + " to " + std::to_string(now));
    }
    std::printf("up to seed %u: %ld were read, %ld refused; %zu KB in use, at first %zu KB\n", seed,
                fuzz.good, fuzz.refused, __sanitizer_get_current_allocated_bytes() / 1024, memory / 1024);
    return 0;
}

} // namespace

int main(int count, char** arguments) {
    const std::string what = count > 1 ? arguments[1] : "";
    if (what != "reader" && what != "decoder") {
        std::fprintf(stderr, "reader or decoder?\n");
        return 2;
    }
    const double seconds = count > 2 ? std::atof(arguments[2]) : 600;
    seed = count > 3 ? static_cast<std::uint32_t>(std::atol(arguments[3])) : 1;
    __sanitizer_set_death_callback([] { std::fprintf(stderr, "media_fuzzer: the seed was %u\n", seed); });
    return what == "reader" ? play<ReaderFuzz>(seconds) : play<DecoderFuzz>(seconds);
}
