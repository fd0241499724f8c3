/*
 * Builds a single page from seven parts, each made by its own function with fixed words, pictures
 * and places. Nothing lays the parts out together: each one moves itself to its spot on the page,
 * so a part that grows may run into its neighbour. The rings and the distance picture are drawn
 * here pixel by pixel, to show how pictures behave when they are scaled down or up.
 */
#include "GalleryTheme.h"
#include "Pages.h"
#include "controls/DigitalLabel.h"
#include "controls/GroupLabel.h"
#include "controls/ImageContainer.h"
#include "controls/Lists.h"
#include "controls/PlayerStatus.h"
#include "display/Mask.h"

// The controls that the subsystems share, with something in them.
namespace poker::gallery {

namespace {

using namespace controls;
using foundation::ScaleMode;

class FriendRow final : public Styled<FriendRow, ExtendedLayoutGroupListItemRenderer> {
    void initialize() override {
        auto column = make<VerticalLayout>();
        column->setPadding(6);
        column->setGap(2);
        setLayout(column);
        setMaxColumnCount(2);
        const auto hover = make<Quad>(1, 1, 0x2E9372);
        setBackgroundHoverSkin(hover);
        addChild(name_);
        status_->setColor(0x1EE39C);
        status_->setWidth(110);
        addChild(status_);
    }
    void commitData() override {
        name_->setText(data().text());
        status_->setText("online");
    }
    Ref<Label> name_ = make<Label>();
    Ref<PlayerStatus> status_ = make<PlayerStatus>();
};

Ref<DisplayObject> friends() {
    auto list = make<CustomList>();
    list->setRowFactory([] { return make<FriendRow>(); });
    list->setArrangement({.columns = 2});
    std::vector<Any> names;
    for (const char* name : {"Ann", "Борис", "Çağla", "Dmitri", "Émile", "Фёдор", "Gül"})
        names.emplace_back(name);
    list->setDataProvider(make<ListCollection>(names));
    list->setSize(260, 130);
    list->moveTo(16, 40);
    return list;
}

Ref<DisplayObject> titles() {
    auto titles = make<HeaderList>();
    titles->setDataProvider(make<ListCollection>(std::vector<Any>{"Name", "Place", "Chips"}));
    titles->setSize(260, 20);
    titles->moveTo(16, 16);
    return titles;
}

Ref<DisplayObject> chat() {
    struct Smiles final : Object, ISmiles {
        Maybe<Match> find(std::string_view text) const override {
            // Reports the first smile alone, by its place and its length of 2; in the text below
            // that place is 10. Without a smile the result is an empty Maybe.
            const std::size_t place = text.find(":)");
            return place == std::string_view::npos ? Maybe<Match>() : Match{place, 2, "loading_bar"};
        }
    };
    auto all = make<DisplayContainer>();
    for (const HorizontalAlign align : {HorizontalAlign::LEFT, HorizontalAlign::RIGHT}) {
        auto text = make<GroupLabel>(make<Smiles>());
        text->setWidth(200);
        text->setAlign(align);
        text->setText("Nice hand :) Хорошая раздача, играем дальше :)");
        // The second text goes below the first by 1.2 times its height: at a height of 40 it moves
        // from 16 to 64.
        text->moveTo(310, 16 + all->height() * 1.2);
        all->addChild(text);
    }
    return all;
}

Ref<DisplayObject> boxes() {
    auto all = make<DisplayContainer>();
    double x = 16;
    for (const ScaleMode mode :
         {ScaleMode::PROPORTIONAL_INSIDE, ScaleMode::PROPORTIONAL_OUTSIDE, ScaleMode::NONE}) {
        auto box = make<ImageContainer>();
        box->setBackgroundSkin(make<Quad>(1, 1, 0x0B241B));
        box->setPadding(4);
        box->setScaleMode(mode);
        if (mode != ScaleMode::NONE) // the last one waits
            box->setTexture(disc(60, 3)->part({0, 20, 120, 80}));
        box->setSize(60, 60);
        box->moveTo(x, 190);
        all->addChild(box);
        // 60 for the box and 10 between: 16, 86, 156, and avatar() takes the next place, 226.
        x += 70;
    }
    return all;
}

// Fine rings: what isn't scaled down smoothly shows other ones.
Ref<DisplayObject> avatar() {
    Bitmap rings(900, 600);
    for (int y = 0; y < rings.height; ++y) {
        for (int x = 0; x < rings.width; ++x) {
            // Rings lie 2 * pi * 3, about 19 pixels, apart. The box shows the picture at a tenth,
            // since 600 becomes 60, which leaves about 2 pixels for a ring.
            const double ring = std::sin(std::hypot(x - 450, y - 300) / 3);
            // The sine runs from -1 to 1, so the first channel stays between 1 and 255 and can't
            // overflow its byte.
            const std::uint8_t color[] = {static_cast<std::uint8_t>(128 + 127 * ring), 160, 90, 255};
            std::copy_n(color, 4, rings.at(x, y));
        }
    }
    auto box = make<ImageContainer>();
    box->setScaleMode(ScaleMode::PROPORTIONAL_OUTSIDE);
    box->setTexture(Texture::fromBitmap(rings));
    box->setSize(60, 60);
    box->setMask(make<Mask>(Rectangle{0, 0, 60, 60}, disc(60, 3)));
    box->moveTo(226, 190);
    return box;
}

Ref<DisplayObject> digits() {
    auto all = make<DisplayContainer>();
    for (const HorizontalAlign align : {HorizontalAlign::LEFT, HorizontalAlign::RIGHT}) {
        auto digits = make<DigitalLabel>();
        digits->setText("1250");
        digits->setHorizontalAlign(align);
        digits->setWidth(160);
        // Lays the label out now, because its height sets the place of the next one.
        digits->validate();
        digits->moveTo(310, 130 + all->height() * 1.2);
        all->addChild(digits);
    }
    return all;
}

// Small pictures of distances stay sharp at any size.
Ref<DisplayObject> distances() {
    constexpr int SIZE = 24;
    Bitmap bitmap(SIZE, SIZE);
    for (int y = 0; y < SIZE; ++y) {
        for (int x = 0; x < SIZE; ++x) {
            // The distance from the edge of a circle of radius 8, positive inside. Adding 0.5
            // measures from the middle of the pixel.
            const double inside = 8 - std::hypot(x + 0.5 - SIZE / 2, y + 0.5 - SIZE / 2);
            // The edge gets one half, 127. At 2 inside, 0.5 + 2 / 8 = 0.75 gives 191; 4 or more
            // inside gives 255, and 4 or more outside gives 0. All four channels hold the same
            // value.
            std::fill_n(bitmap.at(x, y), 4,
                        static_cast<std::uint8_t>(std::clamp(0.5 + inside / 8, 0.0, 1.0) * 255));
        }
    }
    const auto texture = Texture::fromBitmap(bitmap);
    auto all = make<DisplayContainer>();
    double x = 310;
    for (const double scale : {1, 2, 5}) {
        auto chip = make<Image>(texture);
        chip->setInk(Ink::DISTANCE_FIELD);
        chip->setColor(0xF6C737);
        chip->setScale(scale);
        chip->moveTo(x, 220);
        // Read after setScale(), so that each chip starts where the one before it ends: 310, 334,
        // 382.
        x += chip->width();
        all->addChild(chip);
    }
    return all;
}

} // namespace

Page sharedPage() {
    return {
        "shared", [](GpuStage&) {
            auto all = make<DisplayContainer>();
            for (const auto& part : {titles(), friends(), chat(), boxes(), avatar(), digits(), distances()})
                all->addChild(part);
            return all;
        }};
}

} // namespace poker::gallery
