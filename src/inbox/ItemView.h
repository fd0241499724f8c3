#pragma once

#include "controls/View.h"
#include "inbox/InboxItems.h"
#include "kit/Tap.h"

namespace poker::controls {
class LoadingBar;
class RemoteImage;
} // namespace poker::controls
namespace poker::profile {
class Avatar;
class CurrencyContainer;
} // namespace poker::profile

namespace poker::inbox {

// An item of the inbox: its picture, its texts, and what can be done about it. One view shows item after
// item, as wide as it is set and as high as that needs.
class ItemView final : public Styled<ItemView, Control> {
public:
    static constexpr EventName<ControlEvent> ICON_TAPPED{"iconTapped"};
    static constexpr EventName<ControlEvent> CLOSE_TAPPED{"notification_close"};
    static constexpr EventName<ControlEvent> SHARE_TAPPED{"share"};
    static constexpr EventName<ControlEvent, int> ANSWERED{"answer"}; // with the number of the answer

    ItemView();

    void show(const ItemContent& content, bool isShareEnabled);
    // Lets go of whom it shows.
    void clear();

protected:
    void draw() override;

private:
    void showIcon(const ItemContent& content);
    void showExtras(const ItemContent& content);
    void showShare(const ItemContent& content, bool isEnabled);
    double layOutIcon();

    Ref<Quad> ground_ = make<Quad>(1, 1, 0);
    Ref<LayoutGroup> icon_ = make<LayoutGroup>();
    Ref<Tap> iconTap_ = make<Tap>(*icon_);
    // One of them shows.
    Ref<profile::Avatar> avatar_;
    Ref<controls::RemoteImage> photo_;
    Ref<Image> picture_;
    bool isEmblem_ = false;

    Ref<Label> header_;
    Ref<Label> description_;
    Ref<Button> close_;
    Ref<LayoutGroup> extras_; // amounts, or answers
    std::vector<Ref<profile::CurrencyContainer>> amounts_;
    std::vector<Ref<Button>> answers_;
    Ref<Button> share_;
    Ref<controls::LoadingBar> sharing_;
};

} // namespace poker::inbox
