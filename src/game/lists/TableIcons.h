#pragma once

#include <map>

#include "controls/ImageContainer.h"

namespace poker {
class Label;
}

namespace poker::game {

// With the number of places that win a prize.
class IconWinningPlaceIcon final : public Styled<IconWinningPlaceIcon, controls::ImageControl> {
public:
    void setPlace(int place);

protected:
    void initialize() override;
    void draw() override;

private:
    int place_ = 1;
    Ref<Label> label_;
};

// Square icons in a row, named after their pictures. Each is made when it is first shown, and kept.
class IconsGroup final : public Styled<IconsGroup, LayoutGroup> {
public:
    explicit IconsGroup(double iconSize);

    // After the others.
    template <class Icon = controls::ImageControl>
    Ref<Icon> showIcon(const std::string& picture, Words toolTip) {
        Ref<controls::ImageControl>& icon = icons_[picture];
        if (!icon) icon = makeIcon(make<Icon>(), picture, std::move(toolTip));
        addChild(icon);
        return icon.template as<Icon>();
    }
    void removeAll() { removeChildren(); }

private:
    Ref<controls::ImageControl> makeIcon(Ref<controls::ImageControl> icon, const std::string& picture,
                                         Words toolTip) const;

    double iconSize_;
    std::map<std::string, Ref<controls::ImageControl>> icons_;
};

} // namespace poker::game
