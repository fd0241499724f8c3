#pragma once

#include "controls/Lists.h"
#include "kit/Rows.h"
#include "mvc/Mediator.h"
#include "popup/frame/BaseView.h"

namespace poker::game {
class PokerGameModel;
struct ReportModel;
} // namespace poker::game

namespace poker::inbox {

using game::ReportModel;

// Who got how much, with which cards: a phrase whose places names and amounts take.
class ReportsViewListItemRenderer final : public RowOf<ReportsViewListItemRenderer, Ref<ReportModel>> {
public:
    ReportsViewListItemRenderer();

protected:
    void commitData() override;
};

// The results of the open table, the newest at the bottom.
class ReportsView final : public popup::BaseView {
public:
    ReportsView();

    void setReports(const std::vector<Ref<ReportModel>>& reports);
    void addReport(const Ref<ReportModel>& report);
    void removeAllMessages() { reports_->removeAll(); }
    std::size_t count() const { return reports_->length(); }

private:
    Ref<controls::CustomList> list_;
    Ref<Items<Ref<ReportModel>>> reports_ = make<Items<Ref<ReportModel>>>();
};

class ReportsViewMediator final : public Mediator {
public:
    void initialize() override;
    void destroy() override { view->removeAllMessages(); }

private:
    void onCreateGame(const Ref<game::PokerGameModel>& game);

    Inject<ReportsView> view;
    Subject game_{this};
};

} // namespace poker::inbox
