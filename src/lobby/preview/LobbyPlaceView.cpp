#include "lobby/preview/LobbyPlaceView.h"

#include "foundation/events/ApplicationEvent.h"
#include "foundation/platform/SystemUtil.h"
#include "game/view/seats/PlayerMenu.h"

namespace poker::lobby {

using foundation::SystemUtil;
using profile::PopUpMenuItem;

LobbyPlaceView::LobbyPlaceView(int index)
    : index_(index),
      chair_(add(make<Button>("", "theme_style_name_lobby_place"), FILLING)),
      avatar_(add(make<profile::LobbyGameAvatar>(), FILLING)) {
    setSize(WIDTH, HEIGHT);
    avatar_->setVisible(false);
    chair_->listen(ControlEvent::TRIGGERED, this, [this] { raiseBubbling(SIT_BUTTON_TRIGGERED, index_); });
    avatar_->listen(ControlEvent::TRIGGERED, this, [this] {
        if (!SystemUtil::isDesktopOS()) return; // there the tap opens the menu
        menu_->hide();
        raise(AVATAR_TRIGGERED);
    });
    menu_->listen(ControlEvent::TRIGGERED, this, [this](ControlEvent& event) {
        raise(AVATAR_BUTTON_TRIGGERED, event.data.get<PopUpMenuItem>());
    });
}

void LobbyPlaceView::showPlayerView() {
    chair_->setVisible(false);
    avatar_->setVisible(true);
}

void LobbyPlaceView::hidePlayerView() {
    menu_->hide();
    avatar_->clearAll();
    avatar_->setVisible(false);
    chair_->setVisible(true);
}

void LobbyPlaceView::dispose() {
    menu_->dispose();
    LayoutGroup::dispose();
}

void LobbyPlaceViewMediator::initialize() {
    view->listen(LobbyPlaceView::AVATAR_TRIGGERED, this, [this] {
        if (player_) menu->showProfile(player_->userModel());
    });
    view->listen(LobbyPlaceView::AVATAR_BUTTON_TRIGGERED, this, [this](const PopUpMenuItem& item) {
        if (!player_) return;
        if (item.name == game::PlayerMenu::CLAIM_VIDEO)
            return menu->claimVideo(*player_->userModel(), game_->table().id(), view->avatar());
        menu->choose(item, player_->userModel(), view->avatarMenu());
    });
    BasePlaceViewMediator::initialize();
}

void LobbyPlaceViewMediator::addCreatePokerGameListener() {
    rememberedEvents->listen(foundation::ApplicationEvent::CREATE_WEBCAM_POKER_GAME, this,
                             &LobbyPlaceViewMediator::onCreatePokerGameHandler);
}

// Who is still buying in doesn't show yet.
void LobbyPlaceViewMediator::onTakePlace() {
    BasePlaceViewMediator::onTakePlace();
    view->showPlayerView();
}

void LobbyPlaceViewMediator::initPlayer() {
    const auto showAway = [this] { view->avatar().setShowAwayView(player_->isAway()); };
    showAway();
    playerEvents_.listen(*player_, game::PokerPlayerEvent::UPDATE_AWAY_STATUS, showAway);
    const Ref<player::UserBaseModel>& user = player_->userModel();
    // With the answer come his name and photo. Without one, what is known of him has to do.
    const auto showUser = playerEvents_.bind([this] { view->avatar().setData(player_->userModel()); });
    user->getAvatarModel(false).then(showUser, showUser);
    game::PlayerMenu::attach(view->avatarMenu(), menu->itemsFor(*user, game_->table().video()),
                             view->avatar());
}

void LobbyPlaceViewMediator::clearPlayer() {
    if (player_) view->hidePlayerView();
    BasePlaceViewMediator::clearPlayer();
}

void LobbyVideoPlaceViewMediator::addCreatePokerGameListener() {
    rememberedEvents->listen(foundation::ApplicationEvent::CREATE_WEBCAM_POKER_GAME, this,
                             &LobbyVideoPlaceViewMediator::onCreatePokerGameHandler);
}

} // namespace poker::lobby
