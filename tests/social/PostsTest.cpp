/*
 * Checks that a post on a social network earns its award just once it is really made, and that
 * friends and pictures reach the network by the right requests. A test raises a wall post event or
 * calls the sharing manager; the outgoing call shows up in the page's calls or the network's
 * requests, and the reply decides between claiming the award and giving the share button back. The
 * server's last question, held in asked, shows whether a claim was sent.
 */
#include "SocialDevice.h"
#include "connection/providers/UserProvider.h"
#include "player/user/UserService.h"
#include "runtime/HttpClient.h"
#include "session/sequences/LogoutCommand.h"
#include "social/ISharingManager.h"
#include "social/Posts.h"
#include "social/WallPostEvent.h"
#include "social/WallPostService.h"

namespace poker::social {
namespace {

using testing::HasSubstr;

// The game on a network's page, with an item in the inbox that offers a post.
struct Posts : testing::Test {
    Posts() {
        // The post configs must be loaded before the first post: they tie an item type to its
        // picture and post id. For levelAward that is level.png for FB and -1_2 for VK, which
        // becomes photo-1_2.
        device.get<WallPostService>()->loadConfigs();
        device.server.answer(
            R"({"posts":[{"itemType":"levelAward","postUrl":"level.png","postId":"-1_2"},{"itemType":"callFriend","postUrl":"a.png","postId":"-1_3"}]})");
        device.loop.settle();
        notices->addNotification<NotificationShareImage>(Bitmap(3, 2));
        item = notices->notifications().front().as<NotificationShareImage>();
    }
    void post() { device.bus().raise(WallPostEvent::POST_NEW_LEVEL, LevelPost{item, 6}); }
    void reply(const Json& answer) {
        // The id of the callback is the last argument of the call, so it lies between the last
        // comma and the closing bracket: a call ending in ",12]" is answered through callback12.
        const std::string& call = page->calls.back();
        const std::size_t id = call.rfind(',') + 1;
        page->onCall("callback" + call.substr(id, call.size() - id - 1), answer);
        device.loop.settle();
    }

    // Must precede the device, which is built for the platform and the page set here.
    const Platform browser{Platform::BROWSER};
    Ref<TestPage> page = make<TestPage>(NETWORK_PAGE);
    SocialDevice device{page};
    Ref<notifications::NotificationService> notices = device.get<notifications::NotificationService>();
    Ref<NotificationShareImage> item;
};

TEST_F(Posts, BringTheirAwardOnceTheyAreOnTheWall) {
    device.signIn("VK");
    post();
    EXPECT_FALSE(item->isShareButtonEnabled());
    EXPECT_THAT(page->calls.back(), HasSubstr(R"(apiRequest ["wall.post",{"owner_id":5,)"));
    EXPECT_THAT(page->calls.back(), HasSubstr(R"("attachments":"photo-1_2"})"));
    // Error 10007 gives the button back without a word, while the unreadable reply below also
    // shows a prompt.
    reply(Json::object({{"error", Json::object({{"error_code", 10007}, {"error_msg", "refused"}})}}));
    EXPECT_TRUE(item->isShareButtonEnabled());
    EXPECT_TRUE(device.prompts->shown.empty());
    post();
    reply("x");
    EXPECT_TRUE(item->isShareButtonEnabled());
    EXPECT_EQ(device.prompts->shown.size(), 1);
    // The question from the setup is still the last one, so no award was claimed.
    EXPECT_THAT(device.server.asked, HasSubstr("getWallPostConfig"));

    device.signIn("FB");
    post();
    EXPECT_THAT(page->calls.back(), HasSubstr(R"(callFBUI [{"method":"share",)"));
    EXPECT_THAT(page->calls.back(), HasSubstr(R"("href":"level.png"})"));
    // A post id in the reply is the proof of the post. It claims the award by the item's type and
    // takes the item out of the inbox.
    reply(Json::object({{"post_id", "9"}}));
    EXPECT_EQ(device.server.asked, R"(obtainWallPostAward {"type":"levelAward"})");
    EXPECT_TRUE(notices->notifications().empty());
}

TEST_F(Posts, ThatCannotStartOrComeTooLateClaimNothing) {
    device.signIn("VK");
    device.bus().raise(WallPostEvent::POST_NEW_GIFT, item); // without a picture
    EXPECT_TRUE(item->isShareButtonEnabled());
    EXPECT_EQ(device.prompts->shown.size(), 1);
    // Keeps the logout event from running the whole session logout; the test needs just its effect
    // on the post under way.
    device.events().unmap(SocialEvent::ON_USER_LOGOUT).fromCommand<session::LogoutCommand>();
    post();
    device.bus().raise(SocialEvent::ON_USER_LOGOUT);
    // A successful reply that comes after the logout must not claim the award.
    reply(Json::object({{"response", Json::object({{"post_id", 9}})}}));
    EXPECT_THAT(device.server.asked, HasSubstr("getWallPostConfig"));
}

TEST_F(Posts, AskFriendsWhoAreAwayToCome) {
    const auto person =
        make<player::UserFriendModel>(device.get<player::UserService>()->getOrCreateUserBaseModel("anna"));
    const auto invite = [&] { device.bus().raise(WallPostEvent::INVITE_FRIEND, person); };
    // The account server is played apart from the game's: it turns the friend's global id into his
    // id on the network.
    PlayedServer<connection::UserProvider> accounts(device);
    device.signIn("FB");
    invite();
    EXPECT_EQ(accounts.questions, 0) << "no friend of this network";
    person->isSocial = true;
    invite();
    EXPECT_EQ(accounts.asked, R"(getFriendUserInfo {"friendGlobalId":"anna"})");
    // The invitation waits for this answer, as it is addressed to the social id 8.
    accounts.answer(R"({"socialId":"8"})");
    EXPECT_THAT(device.server.asked, HasSubstr(R"(sendFriendInvitation {"version":)"));
    EXPECT_THAT(device.server.asked, HasSubstr(R"("userId":"8")"));
    const int questions = device.server.questions;
    invite();
    EXPECT_EQ(device.server.questions, questions) << "once is enough";
    EXPECT_TRUE(person->isInvited);
    // The friend has come and gone since the first invitation, and now he can be invited again. On
    // VK this is a post on his own wall, under the id learnt before.
    person->setOnline(true);
    person->setOnline(false);
    device.signIn("VK");
    invite();
    EXPECT_THAT(page->calls.back(), HasSubstr(R"(apiRequest ["wall.post",{"owner_id":8,)"));
    const std::size_t calls = page->calls.size();
    // Neither a friend who is online nor a player signed in as LOCAL may cause a call.
    person->setOnline(true);
    invite();
    device.signIn("LOCAL");
    person->setOnline(false);
    invite();
    EXPECT_EQ(page->calls.size(), calls);
    EXPECT_TRUE(device.loop.uncaught.empty());
}

TEST_F(Posts, PicturesGoToTheFirstAlbumWithRoom) {
    const auto locale = foundation::LocaleUtil::getInstance();
    locale->setStringByTag("social.nameAlbum", "Poker");
    // The first album is full with 500 pictures, so the choice must fall on the second, whose
    // title continues the name with a number.
    const std::string albums =
        R"({"response":{"items":[{"id":1,"title":"Poker","size":500},{"id":2,"title":"Poker 2"}]}})";
    const std::string address = R"({"response":{"upload_url":")" + device.network.url("/upload") + "\"}}";
    const std::string saved = R"({"response":[{"id":4}]})";
    // The chain in its order, each step using what the one before returned: album 2 gives the
    // upload address, and the upload's server, list and hash go into the save request, with []
    // escaped as %5b%5d.
    const std::vector<std::pair<std::string, std::string>> answers{
        {"photos.getAlbums", albums},
        {"photos.getUploadServer?album_id=2", address},
        {"POST /upload", R"({"aid":2,"server":3,"photos_list":"[]","hash":"x"})"},
        {"photos.save?album_id=2&server=3&photos_list=%5b%5d&hash=x&caption=", saved}};
    device.signIn("VK");
    // Both a success and a failure end in a prompt, so waiting for one covers either.
    const auto share = [&] {
        device.prompts->shown.clear();
        item->setShareButtonEnabled(false);
        device.get<ISharingManager>()->share(item);
        EXPECT_TRUE(device.loop.waitFor([&] { return !device.prompts->shown.empty(); }));
    };
    // Breaks one step of the chain at a time, with text that isn't JSON and with an empty list.
    // Wherever it breaks, the player must get the button back to try again.
    for (std::size_t broken = 0; broken < answers.size(); ++broken) {
        SCOPED_TRACE(answers[broken].first);
        for (const char* answer : {"<html>", R"({"response":[]})"}) {
            if (broken == 0 && answer[0] == '{') continue; // no album yet: one is made
            device.answers = answers;
            device.answers[broken].second = answer;
            share();
            EXPECT_TRUE(item->isShareButtonEnabled());
        }
    }
    // The picture is taken out to make packing fail before a request is sent, then put back for
    // the full run. The button is the sign of the end here.
    const Bitmap taken = std::exchange(item->picture, {}); // can't be packed
    item->setShareButtonEnabled(false);
    device.get<ISharingManager>()->share(item);
    EXPECT_TRUE(device.loop.waitFor([&] { return item->isShareButtonEnabled(); }));
    item->picture = taken;
    device.answers = answers;
    share();
    EXPECT_TRUE(notices->notifications().empty());
    const auto& requests = device.network.requests;
    // Saving is the last request, so the upload is the one before it.
    const std::string& body = requests[requests.size() - 2].body;
    EXPECT_TRUE(
        body.starts_with("------------cH2gL6ei4Ef1gL6GI3Ij5Ef1Ef1Ef1\r\nContent-Disposition: "
                         "form-data; name=file; filename=name.jpg\r\n"));
    // The body holds PNG data although the form names a .jpg file.
    EXPECT_THAT(body, HasSubstr("\r\n\r\n\x89PNG"));
    EXPECT_TRUE(body.ends_with("\r\n------------cH2gL6ei4Ef1gL6GI3Ij5Ef1Ef1Ef1--"));
    // The locale is shared by the whole process, so the album's name must not stay behind for
    // other tests.
    locale->setStringByTag("social.nameAlbum", Text());
}

} // namespace
} // namespace poker::social
