#include "hands/SimulatedScene.h"

#include "GalleryTheme.h"
#include "application/Features.h"
#include "connection/ConnectionService.h"
#include "connection/providers/BillingProvider.h"
#include "connection/providers/ChatProvider.h"
#include "connection/providers/GameProvider.h"
#include "connection/providers/MediaProvider.h"
#include "connection/providers/PokerUserProvider.h"
#include "connection/providers/UserProvider.h"
#include "display/GpuStage.h"
#include "foundation/events/ExtendedEventDispatcher.h"
#include "foundation/logging/NullLogger.h"
#include "foundation/utils/Random.h"
#include "game/screen/GameDrawers.h"
#include "game/view/IGameObjectDescriptor.h"
#include "popup/CloseViewManager.h"
#include "support/TestStage.h"

namespace poker::gallery {

namespace {

constexpr int MOST_ROUNDS = 1000; // of the loop

// A server that nobody hears of.
struct SilentServer final : Object, connection::IProviderClient {
    void send(const Ref<connection::Request>&) override {}
    // Completes within the call, so that whoever waits for the subscription goes on, though no
    // message follows.
    void subscribe(const Ref<connection::TopicOperation>& topic) override { topic->onComplete(); }
    void unSubscribe(const Ref<connection::TopicOperation>& topic) override { topic->onComplete(); }
    void close() override {}
    bool isConnected() const override { return true; }
    connection::SendHeaders sendHeaders() const override { return {}; }
};

} // namespace

SimulatedScene::SimulatedScene(const application::SimulateGameVO& game, std::uint64_t seed)
    : context_(make<foundation::ExtendedEventDispatcher>()), game_(game), seed_(seed) {
    using namespace connection;
    Injector& to = context_.injector();
    to.map<ILogger>().toValue(foundation::NullLogger::instance());
    to.map<foundation::IZOEventDispatcher>().toValue(
        Ref(&context_.bus()).as<foundation::ExtendedEventDispatcher>());
    application::wireFeatures(context_);
    to.map<Stage>("nativeStage").toValue(make<TestStage>());
    to.map<popup::CloseViewManager>().toValue(backKey());
    const auto server = to.get<ConnectionService>();
    server->client = make<SilentServer>();
    server->addProvider(make<BillingProvider>());
    server->addProvider(make<ChatProvider>());
    server->addProvider(make<GameProvider>());
    server->addProvider(make<MediaProvider>());
    server->addProvider(make<PokerUserProvider>());
    server->addProvider(make<UserProvider>());
}

// Needs a current Loop. The mediator map follows the stage before the drawers are added, so that
// it is in place when they arrive.
void SimulatedScene::onAddedToStage() {
    context_.get<game::IGameObjectDescriptor>()->init();
    context_.get<MediatorMap>()->follow(*stage());
    addChild(make<game::GameDrawers>());
    // Seeded directly before opening: numbers drawn during the wiring don't shift the hand.
    foundation::Random::seed(seed_);
    context_.get<application::SimulatedTable>()->open(game_).then(bind(this, [this] { isOpen_ = true; }));
    for (int round = 0; !isOpen_; ++round) {
        // Gives up after 1000 steps instead of hanging when the opening never completes.
        if (round == MOST_ROUNDS) throw Error("The simulated table doesn't open");
        Loop::current().step();
    }
}

// The children go while context_ still lives: members are destroyed after this body, and the base
// class only after them.
SimulatedScene::~SimulatedScene() {
    removeChildren();
}

} // namespace poker::gallery
