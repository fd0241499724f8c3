#include <gtest/gtest.h>

#include "assets/AssetUtil.h"
#include "assets/pictures/IImageService.h"
#include "display/GpuStage.h"
#include "player/user/UserService.h"
#include "profile/GameAvatar.h"
#include "support/Seen.h"
#include "support/TestPlayer.h"

using namespace poker;
using namespace poker::profile;

namespace {

struct Photos final : Object, assets::IImageService {
    void load(const Text& url, assets::ILoadImageListener& asker, const assets::ImageData&, int) override {
        log += "load " + url + ", ";
        listener = &asker;
    }
    void cancel(const Text& url, const assets::ILoadImageListener&) override {
        log += "cancel " + url + ", ";
    }
    void releaseTexture(const Ref<Texture>&) override { log += "release, "; }
    assets::ILoadImageListener* listener = nullptr;
    std::string log;
};

struct AvatarMediator : testing::Test {
    AvatarMediator() {
        assets::AssetUtil::getInstance()->addTexture("loading_bar", Texture::fromBitmap(Bitmap(4, 4)));
        test.injector().map<assets::IImageService>().toValue(photos);
        const auto map = test.get<MediatorMap>();
        stage->objectAdded.add(bind(map.get(), &MediatorMap::mediate));
        stage->objectRemoved.add(bind(map.get(), &MediatorMap::unmediate));
    }
    ~AvatarMediator() override { stage->removeChildren(); }
    Ref<player::UserBaseModel> user(const char* id, const char* photo) {
        auto made = test.get<player::UserService>()->getOrCreateUserBaseModel(id);
        player::UserAvatarContract record;
        record.globalUserId = id;
        record.nickName = id;
        record.photoBig = photo;
        made->setAvatarModel(record);
        return made;
    }

    TestPlayer test;
    Ref<Photos> photos = make<Photos>();
    Ref<GpuStage> stage = make<GpuStage>(683, 384);
};

TEST_F(AvatarMediator, showsWhoeverIsGivenToTheAvatar) {
    const auto anna = user("anna", "a.jpg");
    const auto bob = user("bob", "b.jpg");
    const auto seat = make<GameAvatar>();
    seat->setData(anna);
    stage->addChild(seat);
    EXPECT_EQ(seat->nickName(), "anna");
    EXPECT_EQ(seat->level(), 0) << "not known yet";
    anna->profile().pokerLevel.set(7.9);
    EXPECT_EQ(seat->level(), 7);
    const auto face = Texture::fromBitmap(Bitmap(8, 8));
    photos->listener->onLoadImageComplete(face, {});
    EXPECT_EQ(seat->avatarTexture(), face);

    seat->setData(bob);
    anna->profile().nickName.set("Anna");
    EXPECT_EQ(seat->nickName(), "bob");
    EXPECT_FALSE(seat->avatarTexture());
    stage->removeChildren();
    EXPECT_EQ(seat->nickName(), "");
    EXPECT_EQ(photos->log, "load a.jpg, release, load b.jpg, cancel b.jpg, ");
    stage->addChild(seat);
    EXPECT_EQ(seat->nickName(), "bob");
    seat->clearAll();
    EXPECT_EQ(seat->nickName(), "");
}

TEST_F(AvatarMediator, showsTheDefaultPictureWhenThePhotoFails) {
    const auto face = make<Avatar>();
    const auto standIn = make<Quad>(1, 1);
    face->setBackGroundSkin(standIn);
    face->setSize(60, 60);
    face->setData(user("anna", "a.jpg"));
    stage->addChild(face);
    const auto isBarTurning = [&] {
        ValidationQueue::get().validateAll();
        return std::ranges::any_of(seen<controls::LoadingBar>(*face),
                                   [](const auto& bar) { return bar->isShowing(); });
    };
    EXPECT_TRUE(isBarTurning());
    photos->listener->onLoadImageError(make<Error>("503"), {});
    EXPECT_FALSE(isBarTurning());
    EXPECT_FALSE(face->avatarTexture());
    EXPECT_EQ(standIn->stage(), stage.get());
    EXPECT_EQ(standIn->width(), 60);
}

} // namespace
