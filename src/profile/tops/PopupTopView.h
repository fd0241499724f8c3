/*
 * Declares a popup of rankings and the mediator that feeds it. The view doesn't know the service:
 * it raises CHANGE_TOP_TYPE, the mediator reads currentTopType(), fetches that ranking and hands
 * the users back through setModel().
 */
#pragma once

#include "controls/Lists.h"
#include "kernel/Subject.h"
#include "player/tops/UserTopService.h"
#include "popup/PopupMediator.h"
#include "popup/Windows.h"
#include "popup/frame/BasePopupView.h"
#include "profile/tops/TopRow.h"

namespace poker::profile {

// The best players: of which kind, the tabs at the side say; of which period, those at the top.
class PopupTopView final : public popup::BasePopupView {
public:
    static constexpr EventName<ControlEvent> CHANGE_TOP_TYPE{"change_top_period"};

    PopupTopView();
    popup::TopPlayersOpening data;

    int currentTopType() const;
    controls::CustomList& list() const noexcept { return *list_; }
    void setModel(const player::TopUsers& users);
    void clearUsersTop();

    void onStop() override;

private:
    // The first type of the chosen tab, whatever the period.
    int currentKind() const;

    Ref<TabBar> periods_ = make<TabBar>();
    Ref<controls::CustomList> list_ = make<controls::CustomList>();
    // The rows follow this collection, so a ranking is changed here and not in the list.
    Ref<Items<TopPlace>> places_ = make<Items<TopPlace>>();
};

class PopupTopViewMediator final : public popup::PopupMediator<PopupTopView> {
public:
    void initialize() override;

private:
    void load();

    Inject<Injector> injector;
    Inject<player::UserTopService> tops;
    Subject ranking_{this};
};

} // namespace poker::profile
