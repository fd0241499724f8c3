#pragma once

#include "GameServer.h"
#include "application/Features.h"
#include "connection/ConnectionService.h"
#include "connection/network/DeviceStatusService.h"
#include "connection/providers/UserProvider.h"
#include "foundation/device/PublicIPAddress.h"
#include "foundation/locale/LocaleUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "foundation/scrambling/Scrambling.h"
#include "foundation/tracking/IErrorTracker.h"
#include "player/user/PokerUserService.h"
#include "player/user/UserApplicationModel.h"
#include "popup/IPopupManager.h"
#include "popup/IPromptManager.h"
#include "runtime/HttpClient.h"
#include "runtime/ProgramFiles.h"
#include "session/AuthService.h"
#include "session/RemoteService.h"
#include "session/ServerAuthModel.h"
#include "session/SessionListeners.h"
#include "session/popups/ISessionPopups.h"
#include "session/steps/ServerDisconnectCommand.h"
#include "session/steps/SessionSteps.h"
#include "social/AccountManagers.h"
#include "social/SocialService.h"
#include "support/RealBroker.h"
#include "support/ServerAddresses.h"
#include "support/SharedClock.h"
#include "support/TestContext.h"
#include "support/TestPrompts.h"
#include "support/TestWindow.h"
#include "table/records/TourneyContracts.h"

namespace poker {

struct TestAccount : Object, social::ISocialService, player::ISignedInUser {
    bool isAuthorized() const override { return true; }
    Text realm() const override { return network; }
    Text userIdSocial() const override { return socialId; }
    connection::AuthData authData() const override {
        return {.realm = realm(), .socialId = socialId, .authKey = "the-auth-key"};
    }
    Text globalUserId() const override { return id; }
    void setGlobalUserId(const Text& newId) override { id = newId; }
    Text nickName() const override { return "Anna"; }

    Text network = "LOCAL_MOBILE";
    Text socialId = "anna";
    Text id;
};

struct TestNetwork : Object, foundation::IDeviceStatusManager {
    bool isNetworkConnected() const override { return isConnected; }
    void subscribeOnNetworkState() override {}
    void unSubscribeOnNetworkState() override {}
    bool isMusicActive() const override { return false; }
    void change(bool state) {
        isConnected = state;
        networkInfoChanged.dispatch(state);
    }
    bool isConnected = true;
};

// A client's session with a game server of its own, over a real broker.
class TestSession : public TestContext {
public:
    TestSession() {
        const RealBroker& broker = RealBroker::instance();
        server = make<server::GameServer>(server::GameServer::Settings{
            .broker = {.port = broker.port(), .login = RealBroker::LOGIN, .password = RealBroker::PASSWORD},
            .httpPort = 0,
            .picturesFolder = programFile("../server/pictures").string(),
            .tables = {.seed = 1}});
        properties->setConfigs(
            Json::object({{"serverPath", "127.0.0.1"},
                          {"serverPort", broker.port()},
                          {"virtualHost", "/poker"},
                          {"mediaSecret", foundation::scramble(server::MediaServer::SECRET)},
                          {"googlePlayLicenseKey", "a key"},
                          {"guestAuthKey", "the-auth-key"},
                          {"login", RealBroker::LOGIN},
                          {"passCode", RealBroker::PASSWORD},
                          {"magicId", "magic-value"},
                          {"localNickName", "anna"},
                          {"localAuthKey", "the-auth-key"},
                          {"connectionTimeOutSeconds", 10},
                          {"keepAliveTimeOutSeconds", 10},
                          {"keepAliveDelaySeconds", 30},
                          {"rewardedVideoAmount", 10000},
                          {"pauseRewardedVideoEveryTime", 5},
                          {"everyTimeRewardedVideoPauseSeconds", 60},
                          {"defaultRewardedVideoPauseSeconds", 10}}));
        useServerAt(*properties, server->httpPort());
        application::wireFeatures(context);
        Injector& to = injector();
        to.map<foundation::ApplicationProperties>().toValue(properties);
        to.unmap<popup::IPopupManager>(); // there is no screen
        to.unmap<session::ISessionPopups>();
        TestWindow<popup::MarketOpening>{*this};
        TestWindow<popup::TourneyInfoOpening>{*this};
        TestWindow<popup::TourneyComingOpening>{*this};
        TestWindow<popup::RegisteredTourneyOpening>{*this};
        TestWindow<table::FinishTourneyContract>{*this};
        to.map<popup::IPromptManager>().toValue(prompts);
        to.map<foundation::ILocaleUtil>().toValue(foundation::LocaleUtil::getInstance());
        to.map<social::ISocialService>().toValue(account);
        to.map<player::ISignedInUser>().toValue(account);
        to.map<foundation::IDeviceStatusManager>().toValue(network);
        if (!loop.waitFor([this] { return server->broker().isConnected(); }))
            throw Error("The game server is not ready");
    }

    // Until all that was sent has arrived and been answered, or the condition holds. No time passes.
    bool settle(const std::function<bool()>& condition = [] { return false; }) {
        bool isMet = condition();
        for (int quietRounds = 0; !isMet && quietRounds < 2; isMet = condition()) {
            const bool isQuiet = areOthersAsleep();
            loop.clock->patience = isQuiet ? 0 : 1;
            loop.settle();
            quietRounds = isQuiet && loop.clock->ready == 0 ? quietRounds + 1 : 0;
        }
        loop.clock->patience = 0;
        return isMet;
    }

    connection::ConnectionService& connection() { return *get<connection::ConnectionService>(); }

    // Runs a step to its end, and answers the id of its error: 0 after a success, -1 without an error.
    template <class Step>
    int run() {
        int result = -2;
        const auto step = injector().create<Step>();
        step->registerCompleteCallback(unowned([&](bool isSuccessful, const Any& data) {
            const auto error = data.object<Error>();
            result = isSuccessful ? 0 : error ? error->errorID() : -1;
        }));
        step->run();
        if (!loop.waitFor([&] { return result != -2; })) throw Error("The step does not end");
        return result;
    }
    // A new player, who has a session in the end.
    void signIn() {
        using namespace connection;
        using namespace session;
        const bool isConnected = run<PrepareRemoteServiceCommand>() == 0 &&
                                 run<ServerConnectCommand>() == 0 && run<ServerAuthCommand>() == 0;
        if (!isConnected) throw Error("No connection to sign in with");
        if (get<ServerAuthModel>()->needCreatedUser()) {
            bool isCreated = false;
            connection()
                .getProvider<UserProvider>()
                ->createUser(Json::object({{"userIdSocial", account->socialId}, {"nickName", "Anna"}}), false)
                .addResultHandler<Json>(unowned([&] { isCreated = true; }))
                .execute();
            loop.waitFor([&] { return isCreated; });
            run<ServerAuthCommand>();
        }
        if (run<ServerRegisterCommand>() != 0 || run<StartSendKeepAliveCommand>() != 0)
            throw Error("The sign-in has failed");
    }

    Ref<foundation::ApplicationProperties> properties = make<foundation::ApplicationProperties>();
    Ref<TestAccount> account = make<TestAccount>();
    Ref<TestNetwork> network = make<TestNetwork>();
    Ref<TestPrompts> prompts = make<TestPrompts>();
    Ref<server::GameServer> server;
};

} // namespace poker
