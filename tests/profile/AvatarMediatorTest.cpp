/*
 * Checks that an avatar on the stage follows the user it was given, and loads, releases or cancels
 * photos as users come and go. A recording image service takes the place of the real one: it loads
 * nothing, and the tests answer for it by calling the listener it has kept. An avatar is filled in
 * when it is on the stage and has data.
 */
#include <gtest/gtest.h>

#include "assets/pictures/IImageService.h"
#include "player/user/UserService.h"
#include "profile/GameAvatar.h"
#include "support/Loading.h"
#include "support/TestWindows.h"

using namespace poker;
using namespace poker::profile;

namespace {

// Writes every call into one log, so a test can compare the order as well as the calls.
struct Photos final : Object, assets::IImageService {
    void load(const Text& url, assets::ILoadImageListener& asker, const assets::ImageData&, int) override {
        log += "load " + url + ", ";
        // Not owned, and replaced by each new load, so it is used only while the asking avatar is
        // still on the stage.
        listener = &asker;
    }
    void cancel(const Text& url, const assets::ILoadImageListener&) override {
        log += "cancel " + url + ", ";
    }
    void releaseTexture(const Ref<Texture>&) override { log += "release, "; }
    assets::ILoadImageListener* listener = nullptr;
    std::string log;
};

struct AvatarMediator : testing::Test, TestWindows {
    AvatarMediator() { injector().map<assets::IImageService>().toValue(photos); }
    // The poker level is left unset, which is why the avatar shows 0 at first.
    Ref<player::UserBaseModel> somebody(const char* id, const char* photo) {
        auto made = get<player::UserService>()->getOrCreateUserBaseModel(id);
        player::UserAvatarContract record;
        record.globalUserId = id;
        record.nickName = id;
        record.photoBig = photo;
        made->setAvatarModel(record);
        return made;
    }

    Ref<Photos> photos = make<Photos>();
};

TEST_F(AvatarMediator, showsWhoeverIsGivenToTheAvatar) {
    const auto anna = somebody("anna", "a.jpg");
    const auto bob = somebody("bob", "b.jpg");
    const auto seat = make<GameAvatar>();
    seat->setData(anna);
    stage->addChild(seat);
    EXPECT_EQ(seat->nickName(), "anna");
    EXPECT_EQ(seat->level(), 0) << "not known yet";
    anna->profile().pokerLevel.set(7.9);
    // The level is cut and not rounded: 7.9 shows as 7.
    EXPECT_EQ(seat->level(), 7);
    const auto face = Texture::fromBitmap(Bitmap(8, 8));
    photos->listener->onLoadImageComplete(face, {});
    EXPECT_EQ(seat->avatarTexture(), face);

    seat->setData(bob);
    // A late change to Anna must no longer reach the avatar, which now belongs to Bob.
    anna->profile().nickName.set("Anna");
    EXPECT_EQ(seat->nickName(), "bob");
    EXPECT_FALSE(seat->avatarTexture());
    stage->removeChildren();
    EXPECT_EQ(seat->nickName(), "");
    // The photo of Anna had arrived, so it is released. Bob's was still on its way when the avatar
    // left the stage, so it is cancelled.
    EXPECT_EQ(photos->log, "load a.jpg, release, load b.jpg, cancel b.jpg, ");
    // Leaving the stage cleared only what was shown. The data stayed, so Bob is back without
    // another setData().
    stage->addChild(seat);
    EXPECT_EQ(seat->nickName(), "bob");
    seat->clearAll();
    EXPECT_EQ(seat->nickName(), "");
}

TEST_F(AvatarMediator, showsTheDefaultPictureWhenThePhotoFails) {
    const auto face = make<Avatar>();
    // One by one at first, so the width of 60 checked at the end proves that the avatar stretched
    // it to its own size.
    const auto standIn = make<Quad>(1, 1);
    face->setBackGroundSkin(standIn);
    face->setSize(60, 60);
    face->setData(somebody("anna", "a.jpg"));
    stage->addChild(face);
    const auto isBarTurning = [&] {
        frame();
        return isLoading(*face);
    };
    EXPECT_TRUE(isBarTurning());
    // The failure must end the loading bar too, and leave the background skin on the stage with no
    // photo over it.
    photos->listener->onLoadImageError(make<Error>("503"), {});
    EXPECT_FALSE(isBarTurning());
    EXPECT_FALSE(face->avatarTexture());
    EXPECT_EQ(standIn->stage(), stage.get());
    EXPECT_EQ(standIn->width(), 60);
}

} // namespace
