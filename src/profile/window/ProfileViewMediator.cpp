#include "cards/CardsFactory.h"
#include "cards/Combination.h"
#include "foundation/time/TimeUtil.h"
#include "kernel/Number.h"
#include "mvc/ILogger.h"
#include "player/UserEvent.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/respects/UserRespectsModel.h"
#include "player/user/LevelAndStatusService.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserFriendsModel.h"
#include "player/user/UserOnlineStatusService.h"
#include "player/user/UserProfileModel.h"
#include "player/user/UserVIPModel.h"
#include "popup/PopupManager.h"
#include "profile/window/FriendshipPopups.h"
#include "profile/window/PopupUnlockUserSocialView.h"
#include "profile/window/ProfileView.h"
#include "profile/window/StatisticsView.h"
#include "runtime/WebBrowser.h"

namespace poker::profile {

using player::CurrencyType;
using player::UserFriendModel;

void ProfileViewMediator::initialize() {
    view->setShowLoadingBar(true);
    user_ = view->data.user;
    view->listen(ProfileView::BUTTON_SOCIAL, this, &ProfileViewMediator::openSocial);
    view->listen(ProfileView::BUTTON_SHOW_GIFTS_SHOP, this, [this] { actions->give(user_); });
    view->listen(ProfileView::BUTTON_MESSAGE, this, [this] { actions->write(user_); });
    view->listen(ProfileView::BUTTON_FRIEND_ADD_REMOVE, this, &ProfileViewMediator::changeFriendship);
    view->listen(ProfileView::BUTTON_FRIEND_TO_TABLE, this, [this] {
        if (friend_) actions->goToTable(friend_, {.user = user_});
    });
    view->listen(ProfileView::BUTTON_RESPECT, this, [this] { actions->respect(user_); });

    isMe() ? followMe() : followAnother();
    user_->respects().amountChangeSignal().add(
        bind(this, [this] { view->statistics().updatePopularity(user_->respects().amount()); }));
    user_->currencies().updateSignal.add(
        bind(this, [this](const Ref<player::Currency>& changed) { showBalance(*changed); }));
    user_->getFullUserProfile(false).then(bind(this, &ProfileViewMediator::onLoaded),
                                          bind(this, [this] { showLoadError(*view); }));
}

void ProfileViewMediator::destroy() {
    if (!isMe()) online->removeUser(user_);
}

void ProfileViewMediator::followMe() {
    showStatus();
    player::UserProfileModel& profile = user_->profile();
    profile.experience.changed.add(bind(this, &ProfileViewMediator::showLevel));
    profile.gamesPlayed.changed.add(bind(this, &ProfileViewMediator::showGamesPlayed));
    profile.gamesWon.changed.add(bind(this, &ProfileViewMediator::showGamesPlayed));
    profile.bestCombo.changed.add(bind(this, &ProfileViewMediator::showBestCombo));
    profile.maxWin.changed.add(
        bind(this, [this] { view->statistics().updateMaxWin(user_->profile().maxWin); }));
    user_->vip().isVIP.changed.add(bind(this, &ProfileViewMediator::showVip));
    user_->respects().availableAmountChangeSignal().add(
        bind(this, &ProfileViewMediator::showAvailableRespects));
}

void ProfileViewMediator::followAnother() {
    me->friends().addedNewFriendSignal.add(bind(this, &ProfileViewMediator::onFriendAdded));
    me->friends().onDeleteFriendSignal.add(bind(this, &ProfileViewMediator::onFriendDeleted));
    user_->listen(player::UserEvent::ON_UNLOCK_SOCIAL_RESULT, this, &ProfileViewMediator::showSocialButton);
    user_->onlineChangeSignal().add(bind(this, &ProfileViewMediator::showStatus));
    online->addUser(user_);
}

void ProfileViewMediator::onLoaded() {
    view->setUserAvatar(user_);
    showButtons();
    showVip();
    showReputation();
    view->statistics().updatePopularity(user_->respects().amount());
    showLevel();
    showGamesPlayed();
    showBestCombo();
    view->statistics().updateMaxWin(user_->profile().maxWin);
    view->setChipsAmount(user_->currencies().amountOf(CurrencyType::CHIPS));
    view->setCoinsAmount(user_->currencies().amountOf(CurrencyType::COINS));
    if (isMe()) {
        showAvailableRespects();
        view->setMessagesAmount(user_->currencies().amountOf(CurrencyType::SMS));
    }
    follow(me->friends().getFriendByGlobalUserId(user_->globalUserId()));
    showStatus();
    view->setShowLoadingBar(false);
}

void ProfileViewMediator::showButtons() {
    using View = ProfileView;
    if (isMe()) return view->initButtons({View::BUTTON_SHOW_GIFTS_SHOP});
    view->initButtons({View::BUTTON_SOCIAL, View::BUTTON_SHOW_GIFTS_SHOP, View::BUTTON_MESSAGE,
                       View::BUTTON_FRIEND_ADD_REMOVE, View::BUTTON_FRIEND_TO_TABLE, View::BUTTON_RESPECT});
    const auto person = me->friends().getFriendByGlobalUserId(user_->globalUserId());
    view->setButtonFriendToTableShown(static_cast<bool>(person));
    if (person) {
        view->setButtonFriendStateRemove();
        view->setButtonEnabled(View::BUTTON_FRIEND_ADD_REMOVE, !person->isSocial);
    } else {
        view->setButtonFriendStateAdd();
    }
    showSocialButton();
}

bool ProfileViewMediator::knowsSocial() const {
    return me->isOpenedSocial(*user_) || me->friends().isUserSocialFriend(user_->globalUserId());
}

void ProfileViewMediator::showSocialButton() {
    view->setSocialLinkButton(knowsSocial() ? user_->profile().socialType() : Text());
}

void ProfileViewMediator::onFriendAdded(const Ref<UserFriendModel>& person) {
    if (person->globalUserId() != user_->globalUserId()) return;
    view->setButtonFriendStateRemove();
    view->setButtonEnabled(ProfileView::BUTTON_FRIEND_ADD_REMOVE, true);
    view->setButtonFriendToTableShown(true);
    follow(person);
    showStatus();
}

void ProfileViewMediator::onFriendDeleted(const Ref<UserFriendModel>& person) {
    if (person->globalUserId() != user_->globalUserId()) return;
    view->setButtonFriendStateAdd();
    view->setButtonFriendToTableShown(false);
    follow(nullptr);
    showStatus();
}

void ProfileViewMediator::follow(const Ref<UserFriendModel>& person) {
    friendship_.renew();
    friend_ = person;
    if (!friend_) return;
    friendship_.listen(friend_->tableChangeSignal, [this] { showStatus(); });
    friendship_.listen(friend_->confirmed.changed, [this] { showStatus(); });
}

void ProfileViewMediator::showStatus() {
    if (isMe()) return view->setOnlineStatus();
    if (friend_) {
        const bool isSitting = friend_->confirmed && friend_->isSittingOnTable();
        view->setButtonEnabled(ProfileView::BUTTON_FRIEND_TO_TABLE, isSitting);
        if (!friend_->confirmed) return view->setNotFriendStatus();
        if (isSitting)
            return view->setSitsBoardStatus(friend_->table()->tableName, friend_->table()->minBlind);
    }
    user_->isOnline() ? view->setOnlineStatus() : view->setOfflineStatus();
}

void ProfileViewMediator::showVip() {
    const std::string phrases = "popups.userProfilePopup.profile.statistic.";
    if (!user_->isVIP()) return view->statistics().removeVipStatus();
    const Text& date = user_->vip().endDate();
    if (!isMe() || date.empty())
        return view->statistics().addOrUpdateVipStatus(phrase(phrases + "vipActive"));
    using foundation::TimeUtil;
    const double end = TimeUtil::parseDateFromISO8601(date);
    view->statistics().addOrUpdateVipStatus(
        phrase(phrases + "vipExpirationTime", TimeUtil::formatDateTimeStamp(end)));
}

void ProfileViewMediator::showReputation() {
    const double reputation = user_->profile().reputation();
    if (const auto status = levels->getStatusByReputation(reputation)) {
        view->statistics().updateStatusGifts(phrase("common.userStatuses." + status->caption));
    } else {
        logger->fatal("Status is wrong, {0}", reputation);
        view->statistics().updateStatusGifts("-");
    }
}

void ProfileViewMediator::showLevel() {
    const auto level = levels->getUserLevelProgress(user_->profile().experience);
    view->setLevelProgress(level.progress, level.required);
}

void ProfileViewMediator::showGamesPlayed() {
    const player::UserProfileModel& profile = user_->profile();
    const double played = profile.gamesPlayed;
    view->statistics().updateGamesPlayed(played);
    view->statistics().updateWinPercent(played > 0 ? toInt32(profile.gamesWon / played * 100) : 0);
}

void ProfileViewMediator::showBestCombo() {
    const Text& best = user_->profile().bestCombo;
    const auto combination =
        best.empty() ? cards::Combination()
                     : cards::getCombination(cards::CardsFactory::createCombinationCardsFromString(best));
    const Text& name = combination.comboNameTag;
    view->statistics().updateBestCombo(name.empty() ? Words("-") : phrase(std::string(name)));
}

void ProfileViewMediator::showAvailableRespects() {
    view->setAvailableRespects(me->respects().availableAmount());
}

void ProfileViewMediator::showBalance(const player::Currency& currency) {
    if (currency.id == CurrencyType::CHIPS) view->setChipsAmount(currency.amount);
    if (currency.id == CurrencyType::COINS) view->setCoinsAmount(currency.amount);
}

void ProfileViewMediator::openSocial() {
    if (!knowsSocial()) return popups->showPopup<PopupUnlockUserSocialView>(user_);
    const Text& link = user_->profile().socialLink();
    if (link.empty()) return logger->error("User social link is null: {0}", user_->globalUserId());
    WebBrowser::open(std::string(link));
}

void ProfileViewMediator::changeFriendship() {
    if (const auto person = me->friends().getFriendByGlobalUserId(user_->globalUserId())) {
        actions->endFriendship(person);
    } else {
        popups->showPopup<PopupAddFriendView>(user_);
    }
}

} // namespace poker::profile
