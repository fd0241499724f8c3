#include <gtest/gtest.h>

#include "assets/AssetUtil.h"
#include "assets/pictures/IImageService.h"
#include "display/GpuStage.h"
#include "player/user/UserService.h"
#include "profile/GameAvatar.h"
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

TEST(AvatarMediator, showsWhoeverIsGivenToTheAvatar) {
    assets::AssetUtil::getInstance()->addTexture("loading_bar", Texture::fromBitmap(Bitmap(4, 4)));
    TestPlayer test;
    const auto photos = make<Photos>();
    test.injector().map<assets::IImageService>().toValue(photos);
    const auto map = test.get<MediatorMap>();
    const auto stage = make<GpuStage>(683, 384);
    stage->objectAdded.add(bind(map.get(), &MediatorMap::mediate));
    stage->objectRemoved.add(bind(map.get(), &MediatorMap::unmediate));
    const auto user = [&](const char* id, const char* photo) {
        auto made = test.get<player::UserService>()->getOrCreateUserBaseModel(id);
        player::UserAvatarContract record;
        record.globalUserId = id;
        record.nickName = id;
        record.photoBig = photo;
        made->setAvatarModel(record);
        return made;
    };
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
    stage->removeChildren();
}

} // namespace
