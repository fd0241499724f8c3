#pragma once

#include "controls/Lists.h"
#include "controls/View.h"
#include "kit/Rows.h"
#include "tourney/popups/PopupTourneyInfo.h"

namespace poker::tourney {

// A caption, titles over columns, and a list.
class TourneyListPage : public TourneyPage {
public:
    controls::CustomList& list() const noexcept { return *list_; }

protected:
    // The caption and the titles are phrases below "popups.tourneyInfo.".
    TourneyListPage(const std::string& caption, const std::vector<std::string>& titles, double gap);

private:
    Ref<controls::CustomList> list_ = make<controls::CustomList>();
};

// A row of such a list, with a line beneath. Its columns stand under the titles.
template <class Self, class T>
class TourneyRow : public RowOf<Self, T> {
protected:
    void initialize() override {
        this->setHeight(1.5 * MEDIUM_INDENT);
        this->add(picture("separationLine_white"), {.left = 0, .right = 0, .bottom = 0, .height = 1});
        columns_ = this->add(Row{}, {.left = TINY_INDENT, .right = 0, .top = 0, .bottom = 0});
    }
    // Shares of the row's width.
    template <class Cell>
    Ref<Cell> addColumn(Ref<Cell> cell, double percentWidth) {
        return columns_->add(std::move(cell), {.percentWidth = percentWidth});
    }

private:
    Ref<LayoutGroup> columns_;
};

} // namespace poker::tourney
