#pragma once

#include "controls/View.h"

namespace poker::game {

// The felt, with the logo of the edition, and what the table is called and costs. Over it a banner, while a
// player waits for others.
class TableInfoView final : public LayoutGroup {
public:
    TableInfoView();

    void setName(const Text& name);
    void setBlinds(int minBlind, int bigBlind);
    void showWaiting(Words promo);
    void hideWaiting();

private:
    Ref<Label> name_;
    Ref<Label> blinds_;
    Ref<LayoutGroup> waiting_;
    Ref<Label> promo_;
};

} // namespace poker::game
