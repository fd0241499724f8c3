#pragma once

#include "notifications/Notification.h"
#include "player/user/UserBaseModel.h"
#include "table/TourneyTableModel.h"

namespace poker::tourney {

// A tourney is about to start; found by the id of its table.
struct NotificationOnGameTourney final : notifications::Notification {
    explicit NotificationOnGameTourney(Ref<table::TourneyTableModel> tourney) : table(std::move(tourney)) {}
    bool compareTo(const Any& tableId) const override { return toInt32(tableId.number()) == table->id(); }
    const Ref<table::TourneyTableModel> table;
};

// The player has knocked somebody out.
struct NotificationKnockOutPlayer final : notifications::Notification {
    NotificationKnockOutPlayer(Ref<player::UserBaseModel> loser, double chips)
        : user(std::move(loser)), bonus(chips) {}
    const Ref<player::UserBaseModel> user;
    const double bonus;
};

} // namespace poker::tourney
