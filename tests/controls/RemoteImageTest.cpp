#include "controls/RemoteImage.h"

#include <gtest/gtest.h>

#include "assets/pictures/IImageService.h"
#include "support/Loading.h"
#include "support/TestWindows.h"

using namespace poker;
using namespace poker::controls;

namespace {

// One listener at a time.
struct OneImage : Object, assets::IImageService {
    void load(const Text& url, assets::ILoadImageListener& asker, const assets::ImageData&,
              int priority) override {
        listener = &asker;
        asked.push_back(url + "/" + std::to_string(priority));
    }
    void cancel(const Text&, const assets::ILoadImageListener&) override { listener = nullptr; }
    void releaseTexture(const Ref<Texture>&) override { ++released; }
    assets::ILoadImageListener* listener = nullptr;
    std::vector<std::string> asked;
    int released = 0;
};

TEST(RemoteImage, showsItsPictureWhileItIsOnTheStage) {
    TestWindows screen;
    const auto images = make<OneImage>();
    screen.injector().map<assets::IImageService>().toValue(images);
    const auto image = make<RemoteImage>("a");
    image->setSize(50, 50);
    const auto isTurning = [&] {
        screen.frame();
        return isLoading(*image);
    };
    screen.stage->addChild(image);
    EXPECT_TRUE(isTurning());
    images->listener->onLoadImageError(make<Error>("no network"), {});
    EXPECT_TRUE(isTurning()) << "there should be one";
    image->setUrl("b");
    EXPECT_TRUE(isTurning());
    images->listener->onLoadImageComplete(Texture::fromBitmap(Bitmap(100, 50)), {});
    EXPECT_FALSE(isTurning());
    EXPECT_EQ(image->texture()->width(), 100);

    screen.stage->removeChildren();
    EXPECT_FALSE(image->texture());
    EXPECT_EQ(images->released, 1);
    screen.stage->addChild(image);
    EXPECT_EQ(images->asked, (std::vector<std::string>{"a/0", "b/0", "b/0"}));
    image->setUrl(nullptr);
    EXPECT_FALSE(images->listener);
    EXPECT_FALSE(isTurning());
    screen.stage->addChild(make<RemoteImage>("c", RemoteImage::Turn::NEXT));
    EXPECT_EQ(images->asked.back(), "c/2147483647");
}

} // namespace
