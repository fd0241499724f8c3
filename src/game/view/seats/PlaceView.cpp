#include "game/view/seats/PlaceView.h"

#include "controls/View.h"
#include "foundation/platform/SystemUtil.h"
#include "game/view/seats/PlayerMenu.h"

namespace poker::game {

using foundation::SystemUtil;
using profile::PopUpMenuItem;

namespace {
constexpr const char* RESERVED = "theme_style_name_button_table_sit_reserved";
constexpr double DOT = 500; // milliseconds
constexpr std::size_t MAX_DOTS = 3;
constexpr double NAME = 12;
constexpr double CHIPS = 16; // with the frame of the cards below them
} // namespace

PlaceView::PlaceView(int index, const MetaTable& layout, Layers layers, Ref<profile::GameAvatar> avatar)
    : index_(index),
      place_(layout.getPlaceMetaByIndex(index)),
      face_{-layout.avatarWidth / 2, CHIPS - layout.avatarHeight / 2, layout.avatarWidth,
            layout.avatarHeight - CHIPS - NAME},
      dealerChipSize_(layout.measures.dealerChipSize),
      layers_(std::move(layers)),
      player_(make<PokerPlayerView>(std::move(avatar), layout.avatarWidth, layout.avatarHeight)),
      pocket_(make<PocketView>(layers_.pocketCards, layers_.cards)) {
    moveTo(place_.position.x, place_.position.y);
    player_->moveTo(-layout.avatarWidth / 2, -layout.avatarHeight / 2);
    player_->listen(ControlEvent::TRIGGERED, this, &PlaceView::onAvatar);
    menu_->listen(ControlEvent::TRIGGERED, this, [this](ControlEvent& event) {
        raise(PlaceViewEvent::AVATAR_BUTTON_TRIGGERED, event.data.get<PopUpMenuItem>());
    });
}

void PlaceView::init(int cardsAmount) {
    pocket_->init(place_.cards, face_, place_.position, cardsAmount);
}

void PlaceView::initSitButton() {
    if (sitButton_) return;
    sitButton_ = make<Button>("", "theme_style_name_button_table_sit");
    sitButton_->moveTo(place_.chair.x - place_.position.x, place_.chair.y - place_.position.y);
    sitButton_->setVisible(false);
    sitButton_->listen(ControlEvent::TRIGGERED, this,
                       [this] { raise(PlaceViewEvent::ON_SIT_BUTTON_TRIGGERED); });
    addChildAt(sitButton_, 0);
}

void PlaceView::initAvatarMenuButtons(const std::vector<PopUpMenuItem>& items) {
    PlayerMenu::attach(*menu_, items, avatar());
}

void PlaceView::onAvatar() {
    if (SystemUtil::isDesktopOS()) menu_->hide();
    raise(PlaceViewEvent::ON_AVATAR_TRIGGERED);
}

void PlaceView::showFree() {
    showSitButton(true);
    hidePlayer();
}

void PlaceView::showReserved() {
    showSitButton(true, true);
}

void PlaceView::showNormal() {
    showSitButton(false);
    hidePlayer();
}

void PlaceView::showPlayer() {
    showSitButton(false);
    if (!player_->parent()) addChild(player_);
    addChild(pocket_);
}

void PlaceView::hidePlayer() {
    menu_->hide();
    player_->clear(); // also of who has only reserved it
    player_->removeFromParent();
}

void PlaceView::showSitButton(bool isShown, bool isReserved) {
    dots_ = nullptr;
    if (!sitButton_) return;
    sitButton_->setVisible(isShown);
    sitButton_->setTouchable(isShown && !isReserved);
    dotsText_ = isReserved ? "." : "";
    sitButton_->setLabel(dotsText_);
    if (!isReserved) return sitButton_->removeStyleName(RESERVED);
    sitButton_->addStyleName(RESERVED);
    dots_ = make<Timer>(DOT);
    dots_->ticked.add(bind(this, [this] {
        dotsText_ = dotsText_.size() < MAX_DOTS ? dotsText_ + "." : ".";
        sitButton_->setLabel(dotsText_);
    }));
    dots_->start();
}

void PlaceView::showAsDealer() {
    if (!dealerChip_) {
        dealerChip_ = picture("dealerChip", dealerChipSize_);
        dealerChip_->centerPivot();
        dealerChip_->moveTo(place_.dealer.x, place_.dealer.y);
    }
    layers_.dealerChips->addChild(dealerChip_);
}

void PlaceView::showAsNoDealer() {
    if (dealerChip_) dealerChip_->removeFromParent();
}

void PlaceView::dispose() {
    dots_ = nullptr;
    showAsNoDealer();
    menu_->dispose();
    player_->dispose();
    pocket_->dispose();
    DisplayContainer::dispose();
}

} // namespace poker::game
