/*
 * Takes players through whole sign-ins to social networks and checks the event each one ends with,
 * the stored session, and the profile, friends and group requests that follow. SocialDevice
 * carries the state the tests share: the loop, the prepared answers, the recorded requests and
 * heard, the event a test compares. Sign-ins run in three surroundings: a network's page in a
 * played web view, a phone whose extensions are swapped for played ones, and a browser page that
 * brings its own key. A test starts a sign-in, gives the outside answer and lets the loop settle
 * before it reads heard.
 */
#include "SocialDevice.h"
#include "display/Touch.h"
#include "foundation/device/GooglePlayServices.h"
#include "foundation/errors/Errors.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/text/Md5.h"
#include "kit/PopUpLayer.h"
#include "social/SignInSteps.h"
#include "social/SocialModel.h"
#include "social/facebook/FacebookExtension.h"
#include "social/google/GoogleIdentityExtension.h"
#include "social/ok/OdnoklassnikiManager.h"
#include "support/PlayedWebView.h"
#include "support/TestStage.h"

namespace poker::social {
namespace {

using testing::HasSubstr;

// Signs in through a web view. The stage and the screen are mapped in the constructor's body,
// after the device is built but before a test starts its first sign-in, which needs both to place
// the page and what stands beside it.
struct SignInByPage : testing::Test {
    SignInByPage() {
        device.injector().map<Stage>("nativeStage").toValue(stage);
        device.injector().map<GpuStage>().toValue(screen);
    }
    // What the network's page does in the end.
    std::string leave(const std::string& result) {
        // The result goes behind the # of the blank page's address, so a case is just a string
        // such as access_token=the-key&user_id=5. The loop has to settle before heard holds the
        // outcome.
        page.view()->land(device.network.url("/blank.html#" + result));
        device.loop.settle();
        EXPECT_FALSE(page.view());
        return device.heard;
    }

    // Declared ahead of the device, so it is built earlier and destroyed later than the device
    // that opens views on it.
    PlayedWebView::Screen page;
    SocialDevice device;
    Ref<TestStage> stage = make<TestStage>();
    Ref<GpuStage> screen = make<GpuStage>(683, 384);
};

TEST_F(SignInByPage, TellsWhoThePlayerAndHisFriendsAre) {
    // One row per network: the end of its sign-in page, then its raw answers to the three
    // requests, then what the group question must come to.
    struct Network {
        const char* type;
        const char* result;
        const char* profile;
        const char* friends;
        const char* group;
        const char* isMember;
    };
    // The networks word the same facts differently. VK sends ids as numbers and the other two as
    // text, yet the player must come out as 5 and the friends as 6 and 7. VK's result is the one
    // that names the player; for OK and FB the id first appears in the profile.
    const Network networks[] = {
        {"VK", "access_token=the-key&user_id=5&expires_in=60",
         R"({"response":[{"id":5,"first_name":"Ann","last_name":"Lee","photo_50":"a.png","sex":1}]})",
         R"({"response":[6,7]})", R"({"response":1})", "got true"},
        {"OK", "access_token=the-key&session_secret_key=a-secret",
         R"({"uid":"5","first_name":"Ann","last_name":"Lee","pic_1":"a.png"})", R"({"uids":["6","7"]})",
         R"([{"status":"ACTIVE"}])", "got true"},
        {"FB", "access_token=the-key&expires_in=60",
         R"({"id":"5","first_name":"Ann","last_name":"Lee","picture":{"data":{"url":"a.png"}}})",
         R"({"data":[{"id":"6"},{"id":"7"}]})", "", "got false"}};
    for (const Network& network : networks) {
        SCOPED_TRACE(network.type);
        // Nothing may be heard while the page is still open and the player hasn't decided.
        EXPECT_EQ(device.signIn(network.type), "");
        EXPECT_THAT(page.view()->address, HasSubstr("client_id=7&"));
        EXPECT_EQ(leave(network.result), "on_auth_complete");
        // A web view sign-in has a realm of its own, such as VK_MOBILE, while the test on a
        // network's page below expects plain VK.
        EXPECT_EQ(device.service->realm(), std::string(network.type) + "_MOBILE");

        const auto& social = device.service;
        // The first letters of "friends" and "group" are left out so that their case doesn't
        // matter. The last entry serves the profile request, which the first two don't fit, so it
        // must stay last.
        device.answers = {{"riends", network.friends}, {"roup", network.group}, {"", network.profile}};
        EXPECT_EQ(device.outcome(social->getMyUserModel()), "got 5 Ann Lee a.png");
        EXPECT_EQ(social->authData().socialId, "5");
        // The nickname joins both names without a space: Ann and Lee give AnnLee.
        EXPECT_EQ(social->userSocialModel()->nickName, "AnnLee");
        EXPECT_EQ(device.outcome(social->getMyFriends()), R"(got ["6","7"])");
        EXPECT_EQ(device.outcome(social->groupIsMember("5")), network.isMember);
        // Text that isn't JSON, a null, an object without a profile, and errors in a nested and a
        // flat shape. Each network gets all five and must reject with the same prefix instead of
        // building a model from missing fields.
        for (const char* answer : {"<html>", "null", "{}", R"({"error":{"error_code":5,"message":"no"}})",
                                   R"({"error_code":102})"}) {
            device.answers = {{"", answer}};
            EXPECT_THAT(device.outcome(social->getMyUserModel()), HasSubstr("Get user profile error: "));
        }
        // With no answer prepared the request fails with 404, and that status must reach the
        // caller in the error's text.
        device.answers.clear();
        EXPECT_THAT(device.outcome(social->getMyFriends()), HasSubstr("404"));

        // The failed requests above must not cost the player his stored session. It can be resumed
        // until logout removes it.
        EXPECT_EQ(device.resume(), "on_auth_from_stored_complete");
        social->logout();
        EXPECT_EQ(device.resume(), "on_auth_from_stored_error");
    }
    // Read once after the loop, so the lines of all three networks are covered, including those of
    // failed requests.
    for (const std::string& line : device.log())
        EXPECT_THAT(line, testing::Not(testing::AnyOf(HasSubstr("the-key"), HasSubstr("a-secret"))));
}

TEST_F(SignInByPage, OfOneNetworkIsSignedByASecretThatStaysHere) {
    device.signIn("OK");
    leave("access_token=the-key&session_secret_key=a-secret");
    device.answers = {{"", "{}"}};
    device.outcome(device.service->getMyFriends());
    // What the friends request returns is of no interest here, just the request line that was
    // sent.
    const std::string line = device.network.requests.back().line;
    // The signature is the MD5 of the parameters in alphabetical order, joined as name=value
    // without separators, with the session secret at the end. A parameter added to the request
    // must also enter this sum at its place.
    EXPECT_THAT(line,
                HasSubstr("sig=" +
                          foundation::md5("application_key=7format=jsonmethod=friends.getAppUsersa-secret")));
    EXPECT_THAT(line, testing::Not(HasSubstr("a-secret")));
}

TEST_F(SignInByPage, MayBeGivenUpOrFail) {
    device.signIn("VK");
    EXPECT_EQ(leave("error=access_denied&error_reason=user_denied"), "on_auth_cancel");
    device.signIn("VK");
    // VK has to return both the key and the user id; either one alone is an error. Each pass opens
    // the page that the next one lands on, so one VK page is still open after the loop.
    for (const char* half : {"access_token=the-key", "user_id=5"}) {
        EXPECT_EQ(leave(half), "on_auth_error") << half;
        device.signIn("VK");
    }
    // This sign-in takes the place of the VK one left open above. The refusal that counts as a
    // cancel for VK is an error for FB, as each network has its own wording for it.
    device.signIn("FB");
    EXPECT_EQ(leave("error=access_denied&error_reason=user_denied"), "on_auth_error");
    EXPECT_FALSE(device.service->isAuthorized());

    // The layer holds the control that closes the page, one child per open sign-in.
    DisplayContainer& layer = PopUpLayer::of(*screen).root();
    for (const char* network : {"VK", "FB", "OK"}) {
        // The previous pass left the screen at 512 wide, so the size is set back before the page
        // opens.
        screen->resize(683, 384);
        device.signIn(network);
        // The stage must not turn while the page is open; turning is allowed again once the page
        // is closed.
        EXPECT_FALSE(stage->isTurning);
        ASSERT_EQ(layer.numChildren(), 1) << network;
        // The control stands at nine tenths of the screen's width: 614.7 of 683 here and 460.8 of
        // 512 after the resize.
        EXPECT_NEAR(layer.childAt(0)->x(), 0.9 * 683, 0.01) << "beside the page";
        // Both sizes are 4:3, but the control follows the screen's units: 0.9 of the stage's 960
        // would be 864 and far off.
        stage->resize(960, 720);
        screen->resize(512, 384);
        EXPECT_NEAR(layer.childAt(0)->x(), 0.9 * 512, 0.01);
        // Lifting the finger from the control gives the sign-in up, which removes the control and
        // lets the stage turn.
        layer.childAt(0)->raise(TouchEvent::TOUCH, 0, TouchPhase::ENDED, Point(), Point(), 1);
        device.loop.settle();
        EXPECT_EQ(device.heard, "on_auth_cancel");
        EXPECT_EQ(layer.numChildren(), 0);
        EXPECT_TRUE(stage->isTurning);
    }

    device.signIn("OK");
    // The page and its control go within the call itself, without a turn of the loop.
    device.service->cancelAuth();
    EXPECT_FALSE(page.view());
    EXPECT_EQ(layer.numChildren(), 0);
    // An app id of 0 marks a network the game can't use: the sign-in fails without a page, and the
    // network leaves the offered list.
    device.get<foundation::ApplicationProperties>()->setProperty("vk.appid", "0");
    EXPECT_EQ(device.signIn("VK"), "on_auth_error") << "the game isn't registered there";
    // A new model is created on each call, so the list reflects the properties as they are at that
    // moment. OK is absent from the final list although its sign-in works above.
    const auto offered = [this] { return device.injector().create<SocialModel>()->authTypes(); };
    EXPECT_THAT(offered(), testing::Contains("FB"));
    device.get<foundation::ApplicationProperties>()->setProperty("fb.appid", "0");
    EXPECT_THAT(offered(), testing::ElementsAre("LOCAL"));
}

// The extensions of a phone. Each waits for the test's answer.
struct PlayedVK final : VKExtension {
    void initialize(const Text&) override {}
    Promise<VKAccessToken> authorize(const std::vector<Text>& permissions) override {
        asked = toJson(Json(permissions));
        // Every request gets a promise of its own, and login points to the latest one, which is
        // the one a test answers.
        login = make<Deferred<VKAccessToken>>();
        return login->promise();
    }
    std::string asked;
    Ref<Deferred<VKAccessToken>> login;
};
struct PlayedFacebook final : FacebookExtension {
    bool initialize() override { return isSupported; }
    Promise<FacebookAccessToken> openSession(const std::vector<Text>&) override {
        login = make<Deferred<FacebookAccessToken>>();
        return login->promise();
    }
    // Turned off, it makes initialize() report failure, so a sign-in ends before a session is
    // asked for.
    bool isSupported = true;
    Ref<Deferred<FacebookAccessToken>> login;
};
// Records the order of calls as words with a space after each, such as "asked silent asked ".
// Signing out has its own promise, so a test can let it finish after the next sign-in has begun.
struct PlayedGoogle final : GoogleIdentityExtension {
    bool initialize() override { return true; }
    Promise<GoogleUser> signIn(bool isSilent) override {
        calls += isSilent ? "silent " : "asked ";
        login = make<Deferred<GoogleUser>>();
        return login->promise();
    }
    Promise<> signOut() override {
        leaving = make<Deferred<>>();
        return leaving->promise();
    }
    void dispose() override { calls += "end "; }
    std::string calls;
    Ref<Deferred<GoogleUser>> login;
    Ref<Deferred<>> leaving;
};
struct PlayedServices final : foundation::GooglePlayServices {
    int isAvailable() const override { return SUCCESS; }
};
// Answers by status events, not by promises. The init call is answered from inside call(), before
// it returns; a login waits until the test dispatches its event.
struct PlayedOK final : ExtensionContext {
    void call(const std::string& operation, const std::vector<Text>& arguments) override {
        calls.push_back(operation + toJson(Json(arguments)));
        if (operation == "init") status.dispatch("init_success", "");
    }
    std::vector<std::string> calls;
};

// Puts the played extensions into the process-wide slots. This happens after the device is built,
// so the extensions must be looked up at sign-in.
struct SignInOnAPhone : testing::Test {
    SignInOnAPhone() {
        VKExtension::instance() = vk;
        FacebookExtension::instance() = facebook;
        GoogleIdentityExtension::instance() = google;
        foundation::GooglePlayServices::instance() = make<PlayedServices>();
        ExtensionContext::create = [this](const std::string&) { return Ref<ExtensionContext>(ok); };
    }
    // The slots outlive the fixture, so plain instances go back in for the tests that follow. The
    // body runs before the members are destroyed, so the device is still alive here.
    ~SignInOnAPhone() override {
        VKExtension::instance() = make<VKExtension>();
        FacebookExtension::instance() = make<FacebookExtension>();
        GoogleIdentityExtension::instance() = make<GoogleIdentityExtension>();
        foundation::GooglePlayServices::instance() = make<foundation::GooglePlayServices>();
        ExtensionContext::create = before;
        OdnoklassnikiManager::dispose();
    }
    // Settles an extension's promise and returns the event heard afterwards. A value that converts
    // to an error reference rejects, and others resolve: a CancelError rejects, a VKAccessToken
    // resolves. The choice is made at compile time because the branch that doesn't fit the value's
    // type wouldn't compile.
    template <class T, class Value>
    std::string answer(const Ref<Deferred<T>>& login, const Value& value) {
        if constexpr (std::is_convertible_v<Value, Ref<Error>>) {
            login->reject(value);
        } else {
            login->resolve(value);
        }
        device.loop.settle();
        return device.heard;
    }

    Ref<PlayedVK> vk = make<PlayedVK>();
    Ref<PlayedFacebook> facebook = make<PlayedFacebook>();
    Ref<PlayedGoogle> google = make<PlayedGoogle>();
    Ref<PlayedOK> ok = make<PlayedOK>();
    // Saved by the member's initializer, which runs before the constructor's body replaces the
    // function.
    std::function<Ref<ExtensionContext>(const std::string&)> before = ExtensionContext::create;
    // Declared before the device, so the platform is already Android while the device is being
    // built.
    const Platform phone{Platform::ANDROID};
    SocialDevice device;
};

TEST_F(SignInOnAPhone, GoesThroughItsExtensions) {
    EXPECT_EQ(device.signIn("VK"), "");
    EXPECT_EQ(vk->asked, R"(["friends","wall"])");
    // VK's extension has no error type for a refusal: the text tells it from other failures, as
    // the next case shows.
    EXPECT_EQ(answer(vk->login, make<Error>("The User denied access to it")), "on_auth_cancel");
    device.signIn("VK");
    EXPECT_EQ(answer(vk->login, make<Error>("no network")), "on_auth_error");
    device.signIn("VK");
    EXPECT_EQ(answer(vk->login, VKAccessToken{"5", "the-key", 60}), "on_auth_complete");
    // The stored key is enough here; the extension's promise isn't answered again.
    EXPECT_EQ(device.resume(), "on_auth_from_stored_complete");

    device.signIn("FB");
    // Facebook's extension marks a cancel by the error's type, not by its text.
    EXPECT_EQ(answer(facebook->login, make<foundation::CancelError>()), "on_auth_cancel");
    device.signIn("FB");
    // A user id without a key is no sign-in, even though the promise was resolved.
    EXPECT_EQ(answer(facebook->login, FacebookAccessToken{"5", ""}), "on_auth_error");
    device.signIn("FB");
    EXPECT_EQ(answer(facebook->login, FacebookAccessToken{"5", "the-key"}), "on_auth_complete");
    EXPECT_EQ(device.resume(), "on_auth_from_stored_complete");
    // The session of the last success is still stored at this point, and the refusal has to remove
    // it.
    facebook->isSupported = false;
    EXPECT_EQ(device.signIn("FB"), "on_auth_error");
    EXPECT_EQ(device.resume(), "on_auth_from_stored_error");
    facebook->isSupported = true;
    EXPECT_EQ(device.resume(), "on_auth_from_stored_error") << "a refused sign-in is forgotten";

    // Starts an OK sign-in and plays the event that ends it, with the text the event carries.
    const auto tell = [this](const char* event, const char* text) {
        device.signIn("OK");
        ok->status.dispatch(event, text);
        device.loop.settle();
        return device.heard;
    };
    EXPECT_EQ(tell("on_login_canceled", ""), "on_auth_cancel");
    EXPECT_EQ(tell("on_login_error", ""), "on_auth_error");
    // The success event alone isn't enough: its text must be JSON with the keys in it.
    EXPECT_EQ(tell("on_login_success", "access_token"), "on_auth_error");
    EXPECT_EQ(tell("on_login_success", R"({"access_token":"the-key","session_secret_key":"a-secret"})"),
              "on_auth_complete");
    EXPECT_EQ(ok->calls.back(), R"(login["friends,wall","ANY"])");
    // Resuming ends with init as the latest call, so the player sees no login.
    EXPECT_EQ(device.resume(), "on_auth_from_stored_complete");
    EXPECT_EQ(ok->calls.back(), R"(init["7","7"])");
}

TEST_F(SignInOnAPhone, WithGoogleOutlivesItsSlipsAndALateSignOut) {
    const GoogleUser anna{.userId = "5", .displayName = "Anna", .idToken = "the-key"};
    const auto error = [](int code) { return make<Error>("", code); };
    device.signIn("GOOGLE_PLAY");
    EXPECT_EQ(answer(google->login, error(12501)), "on_auth_cancel");
    device.signIn("GOOGLE_PLAY");
    EXPECT_EQ(answer(google->login, error(12500)), "on_auth_error");
    google->calls.clear();
    device.signIn("GOOGLE_PLAY");
    // The first request fails with 8, which leads to a silent one; that fails with 4, which leads
    // to asking the player again. Nothing ends in between, so the same sign-in can still succeed.
    answer(google->login, error(8));
    answer(google->login, error(4));
    EXPECT_EQ(google->calls, "asked silent asked ");
    EXPECT_EQ(answer(google->login, anna), "on_auth_complete");
    // Name and id come from the GoogleUser of the sign-in, as no answer is prepared for a profile
    // request. There is no picture, so the line ends in a space.
    EXPECT_EQ(device.outcome(device.service->getMyUserModel()), "got 5 Anna ");

    // Resuming waits for the extension here, so it is started by hand and answered. Clearing heard
    // keeps the earlier event from passing for the new one.
    device.heard.clear();
    device.service->authFromStoredData();
    device.loop.settle();
    EXPECT_EQ(answer(google->login, GoogleUser{.userId = "5", .idToken = "next-key"}),
              "on_auth_from_stored_complete");
    // Resuming must replace the stored key with the one just received.
    EXPECT_EQ(device.service->authData().authKey, "next-key");
    google->calls.clear();
    // The first sign-out is still under way when the next sign-in starts. If its late end disposed
    // of the extension, "end " would show in calls and the new sign-in would lose it. The second
    // sign-out has no successor, so it does dispose.
    device.service->logout();
    const auto leaving = google->leaving;
    device.signIn("GOOGLE_PLAY");
    leaving->resolve();
    device.loop.settle();
    EXPECT_EQ(google->calls, "asked ") << "the service is the next sign-in's";
    EXPECT_EQ(answer(google->login, anna), "on_auth_complete");
    device.service->logout();
    google->leaving->resolve();
    device.loop.settle();
    EXPECT_EQ(google->calls, "asked end ");

    // Takes over from the fixture's Android for the rest of the test. The offer of Google depends
    // on the google.serverKey property.
    const Platform iPhone(Platform::IOS);
    const auto offered = [this] { return device.injector().create<SocialModel>()->authTypes(); };
    EXPECT_THAT(offered(), testing::Contains("GOOGLE_PLAY"));
    device.get<foundation::ApplicationProperties>()->setProperty("google.serverKey", "");
    EXPECT_THAT(offered(), testing::Not(testing::Contains("GOOGLE_PLAY")));
}

TEST(SignInOnAWebPage, NeedsNoChoiceAndKeepsNothing) {
    const Platform browser(Platform::BROWSER);
    // The platform is set first, so the device starts as a game inside a network's page.
    SocialDevice device(make<TestPage>(NETWORK_PAGE));
    EXPECT_EQ(device.signIn("VK"), "on_auth_complete");
    EXPECT_EQ(device.service->realm(), "VK");
    EXPECT_EQ(device.service->authData().authKey, "the-key");
    // Requests to the network carry the key "api", not the authKey checked above: the two serve
    // different ends and must not be mixed up.
    device.answers = {{"access_token=api", R"({"response":[8]})"}};
    EXPECT_EQ(device.outcome(device.service->getMyFriends()), R"(got ["8"])");
    EXPECT_EQ(device.resume(), "on_auth_from_stored_error");

    // Counts requests for the panel of networks. The page's socialNetType already names the
    // network, so the startup command must sign in directly.
    int panels = 0;
    device.bus().listen(foundation::ApplicationEvent::SHOW_SOCIAL_AUTH_PANEL, unowned([&] { ++panels; }));
    device.get<foundation::ApplicationProperties>()->setProperty("socialNetType", "FB");
    device.commands().run<BootstrapSocialAuthCommand>();
    device.loop.settle();
    EXPECT_EQ(panels, 0);
    EXPECT_EQ(device.heard, "on_auth_complete");
    EXPECT_EQ(device.service->authData().authKey, "fb");
    EXPECT_EQ(device.signIn("OK"), "on_auth_error");
    // The sign-in lives on the parameters of the page; without them the same VK sign-in that
    // worked above fails.
    HostingPage::current()->parameters.clear();
    EXPECT_EQ(device.signIn("VK"), "on_auth_error");
}

TEST(GroupCheck, TellsTheServerOnceThePlayerIsAMember) {
    const Platform browser(Platform::BROWSER);
    SocialDevice device(make<TestPage>(NETWORK_PAGE));
    // The guard is created anew for each question. It approves with VK and a group id set, but not
    // before a sign-in, not with FB, and not when the id is blank.
    const auto isAsked = [&] { return device.injector().create<CheckGroupIsMemberGuard>()->approve(); };
    EXPECT_FALSE(isAsked());
    device.signIn("FB");
    EXPECT_FALSE(isAsked());
    device.signIn("VK");
    EXPECT_TRUE(isAsked());
    // Loads the player first, since the group request needs his id: the prepared answer fits just
    // group 7 and user 5. The step must complete on a broken answer as well, or the sequence it
    // belongs to would hang.
    const auto check = [&](const char* answer) {
        device.answers = {{"users.get", R"({"response":[{"id":5,"first_name":"Anna"}]})"},
                          {"groups.isMember?group_id=7&user_id=5", answer}};
        device.outcome(device.service->getMyUserModel());
        bool isOver = false;
        const auto step = device.injector().create<CheckGroupIsMemberCommand>();
        // Registered before run(), as the step may complete inside it.
        step->registerCompleteCallback(unowned([&] { isOver = true; }));
        step->run();
        EXPECT_TRUE(device.loop.waitFor([&] { return isOver; }));
    };
    check("<html>");
    check(R"({"response":0})");
    // Neither an unreadable answer nor a 0 may be reported to the server.
    EXPECT_EQ(device.server.questions, 0);
    check(R"({"response":1})");
    EXPECT_EQ(device.server.asked, "joinSocialGroup {}");
    device.get<foundation::ApplicationProperties>()->setProperty("vk.groupId", " ");
    EXPECT_FALSE(isAsked());
}

} // namespace
} // namespace poker::social
