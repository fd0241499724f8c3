#pragma once

#include "mvc/Mediator.h"
#include "player/gifts/GiftItemModel.h"
#include "popup/frame/BaseView.h"

namespace poker::notifications {
class NotificationService;
}
namespace poker::player {
class GiftsService;
class LevelAndStatusService;
class UserApplicationModel;
class UserBaseModel;
class UserTopService;
} // namespace poker::player

namespace poker::application {

// A button for each kind of news: it comes with made-up content about real players.
class TestNotificationsView final : public popup::BaseView {
public:
    static constexpr const char* TYPE = "simulate_notification_view";

    TestNotificationsView();
    Signal<std::size_t> triggered; // the place of the button
};

class TestNotificationsViewMediator final : public Mediator {
public:
    struct Test {
        const char* label;
        void (TestNotificationsViewMediator::*add)();
    };
    // The first one adds all others.
    static const std::vector<Test>& tests();

    void initialize() override;

private:
    void addAll();
    void confirmedFriendship();
    void newLevel();
    void askOurFriendship();
    void buyVIP();
    void giftReceived();
    void moreGiftsReceived();
    void knockOutPlayer();
    void newAchievement();
    void obtainCurrency();
    void visitBonus();
    void vipBonus();
    void onCollectionFull();
    void onCollectionItem();
    void onGameTourney();
    void onOpenUserSocial();
    void ourSocialProfileUnlocked();
    void shareImage();
    void privateMessage();
    void respectReceived();

    template <class Use>
    void withSomebody(Use use);
    Ref<player::UserGiftItemModel> makeGift(const player::UserBaseModel& sender, int visibility) const;
    void give(const Ref<player::UserBaseModel>& sender, const Ref<player::UserGiftItemModel>& gift);

    Inject<TestNotificationsView> view;
    Inject<Injector> injector;
    Inject<notifications::NotificationService> notifications;
    Inject<player::GiftsService> gifts;
    Inject<player::LevelAndStatusService> levels;
    Inject<player::UserApplicationModel> user;
    Inject<player::UserTopService> tops;
    bool isAddingAll_ = false;
};

} // namespace poker::application
