#pragma once

#include "kernel/EventDispatcher.h"
#include "table/records/TableContracts.h"

namespace poker::table {

// Something about a table has changed. The open table's model hands these on.
class TableEventType final : public Event {
public:
    using Event::Event;

    static constexpr EventName<TableEventType> UPDATE_USERS_COUNT{"update_users_count"};
    static constexpr EventName<TableEventType> UPDATE_AVERAGE_STACK{"update_average_stack"};
    static constexpr EventName<TableEventType> UPDATE_FRIENDS_AT_TABLE{"friends_at_table"};
    // Of tourneys.
    static constexpr EventName<TableEventType> UPDATE_STATUS{"update_status"};
    static constexpr EventName<TableEventType> UPDATE_BLINDS{"update_blinds"};
    static constexpr EventName<TableEventType> TOURNEY_PLAYERS_UPDATE{"tourney_players_update"};
    static constexpr EventName<TableEventType> TOURNEY_TIME_TICK{"tourney_time_tick"};
};

// A table as lists show it and as the open table knows it: the server's record, and who listens to its
// changes. One of a tourney is a TourneyTableModel.
class TableModel : public EventDispatcher {
public:
    // Throws an Error when the record's poker or game type is no table's.
    virtual void init(const TableContract& contract);
    // Without the listeners and the friends.
    virtual Ref<TableModel> clone() const;

    int id() const noexcept { return contract_.id; }
    const Text& name() const noexcept { return contract_.name; }
    int minBlind() const noexcept { return contract_.minBlind; }
    double minDeposit() const noexcept { return contract_.minDeposit; }
    virtual double maxDeposit() const;
    const Text& pokerType() const noexcept { return contract_.pokerType; }
    const Text& gameType() const noexcept { return contract_.gameType; }
    bool fast() const noexcept { return contract_.fast; }
    bool video() const noexcept { return contract_.video; }
    virtual bool isTourney() const { return false; }
    // Of a tourney, the places of all its tables.
    int placesCount() const noexcept { return contract_.placesCount; }
    virtual int tablePlacesCount() const { return placesCount(); }

    int usersCount() const noexcept { return contract_.usersCount; }
    void setUsersCount(int count);
    double averageStack() const noexcept { return contract_.averageStack; }
    void setAverageStack(double chips);
    bool isFriendSitting() const noexcept { return isFriendSitting_; }
    void setFriendSitting(bool isSitting);

protected:
    TableContract contract_{.id = -1};

private:
    friend class TableFactory;
    bool isFriendSitting_ = false;
};

} // namespace poker::table
