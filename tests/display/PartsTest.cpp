#include <gtest/gtest.h>

#include <random>

#include "display/Glow.h"
#include "display/GpuContext.h"
#include "display/GpuStage.h"
#include "display/Image.h"
#include "display/Mask.h"
#include "display/text/Fonts.h"
#include "display/text/TextField.h"
#include "support/PicturesInParts.h"

namespace poker {
namespace {

struct LivePixels final : PixelSource {
    const Bitmap& load() override { return bitmap; }
    Bitmap bitmap{16, 16};
};

// All that can show, and all that can happen to it.
class Scene {
public:
    Scene() {
        Fonts::get().add("parts", "/usr/share/fonts/truetype/open-sans/OpenSans-Semibold.ttf");
        Bitmap colors(64, 64);
        for (int i = 0; i < 64 * 64; ++i) {
            std::uint8_t* pixel = colors.at(i % 64, i / 64);
            pixel[3] = static_cast<std::uint8_t>(i % 64 < 32 ? 255 : below(256));
            for (int color = 0; color < 3; ++color)
                pixel[color] = static_cast<std::uint8_t>(below(pixel[3] + 1));
        }
        sheet_ = Texture::fromBitmap(std::move(colors), 2);
        sheet_->pixels()->setCopies(GpuPixels::Copies::SHEET);
        video_ = Texture::fromSource(16, 16, live_);
        for (int i = 0; i < 40; ++i)
            add();
    }
    ~Scene() { stage->removeChildren(); }

    void change() {
        for (int count = 1 + below(3); count > 0; --count)
            changeOne();
    }

    Ref<GpuStage> stage = make<GpuStage>(213, 120);

private:
    int below(int end) { return static_cast<int>(random_() % static_cast<unsigned>(end)); }
    std::uint32_t color() { return static_cast<std::uint32_t>(random_()) & 0xFFFFFF; }

    Ref<DisplayObject> makeOne() {
        const auto piece = [&] {
            const double x = below(4) * 8;
            return make<Image>(sheet_->part({x, x, 8.0, 8.0}));
        };
        switch (below(7)) {
            case 0: return make<Quad>(1 + below(60), 1 + below(60), color());
            case 1: {
                const auto text = make<TextField>();
                text->setFormat({.font = "parts", .size = 6.0 + below(14)});
                text->setText("Seat " + std::to_string(below(100)));
                return text;
            }
            case 2: return make<Image>(video_);
            case 3: {
                const auto panel = piece();
                panel->setScale9Grid({3, 3, 2, 2});
                panel->setWidth(10 + below(60));
                return panel;
            }
            case 4: {
                const auto window = make<DisplayContainer>();
                window->addChild(piece());
                window->addChild(make<Quad>(30, 20, color()));
                window->setMask(make<Mask>(Rectangle{2, 2, 20, 10}, below(2) ? sheet_ : Ref<Texture>()));
                return window;
            }
            case 5: {
                const auto blur = make<Blur>(2);
                blur->addChild(make<Image>(video_));
                return blur;
            }
            default: return piece();
        }
    }
    void add() {
        const Ref<DisplayObject> one = makeOne();
        one->moveTo(below(220) - 10, below(130) - 10);
        if (below(3) == 0) one->setRotation(below(60) / 10.0);
        if (below(4) == 0) one->setAlpha(below(11) / 10.0);
        stage->addChildAt(one, below(stage->numChildren() + 1));
    }
    void changeOne() {
        const Ref<DisplayObject> one(stage->childAt(below(stage->numChildren())));
        switch (below(9)) {
            case 0: return one->moveTo(one->x() + below(7) / 3.0 - 1, one->y() + below(7) / 3.0 - 1);
            case 1: return one->setRotation(one->rotation() + 0.1);
            case 2: return one->setVisible(!one->visible());
            case 3: return one->setAlpha(below(11) / 10.0);
            case 4: return one->setScale(0.3 + below(20) / 10.0);
            case 5: return stage->addChild(one); // in front of all
            case 6: stage->removeChild(*one); return add();
            case 7:
                if (one->mask()) one->mask()->setThreshold(below(11) / 10.0);
                return;
            default:
                for (std::uint8_t& byte : live_->bitmap.pixels)
                    byte = static_cast<std::uint8_t>(below(256));
                video_->pixels()->reloadRows(0, 16);
                stage->requestDrawing();
        }
    }

    std::minstd_rand random_{1};
    Ref<LivePixels> live_ = make<LivePixels>();
    Ref<Texture> sheet_;
    Ref<Texture> video_;
};

TEST(Parts, DrawnOneByOneMakeTheWholePicture) {
    constexpr int WIDTH = 320;
    constexpr int HEIGHT = 180;
    constexpr int STEPS = 1000;
    const HiddenGpu gpu;
    Scene scene;
    PicturesInParts pictures(WIDTH, HEIGHT);
    for (int step = 0; step < STEPS; ++step) {
        const auto [inParts, whole] = pictures.draw(*scene.stage);
        ASSERT_TRUE(inParts.pixels == whole.pixels) << "step " << step;
        scene.change();
    }
    EXPECT_LT(pictures.drawnPixels, STEPS * WIDTH * HEIGHT / 2) << "it has drawn everything each time";
}

} // namespace
} // namespace poker
