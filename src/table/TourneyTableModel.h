#pragma once

#include "foundation/models/LoadOnce.h"
#include "foundation/time/DateTimer.h"
#include "mvc/Injector.h"
#include "table/ITourneyLoader.h"

namespace poker::table {

// The table of a sit-and-go tourney, or the one that stands for all its tables. It is open for registration,
// then closed, then played, and opens again for the next tourney.
class TourneyTableModel final : public TableModel {
public:
    // Between two raises of the blinds, in minutes.
    static constexpr double TOURNEY_BLINDS_CHANGE_FAST = 2.5;
    static constexpr double TOURNEY_BLINDS_CHANGE_NORMAL = 5;

    // Throws an Error, and changes nothing, when the record describes no tourney.
    void init(const TableContract& contract) override;
    Ref<TableModel> clone() const override;

    bool isTourney() const override { return true; }
    double maxDeposit() const override { return minDeposit(); }
    int tablePlacesCount() const override {
        return isMultiTable() ? contract_.tourneyTablePlaces : placesCount();
    }

    // The player has his place at this table of the tourney.
    void setId(int tableId) { contract_.id = tableId; }
    const Text& status() const noexcept { return contract_.tourneyStatus; }
    void setStatus(const Text& status);
    void setMinBlind(int minBlind);
    const Text& type() const noexcept { return contract_.sngType; }
    int timeLimitMinutes() const noexcept { return contract_.timeLimit; }
    bool isTimeLimit() const noexcept { return timeLimitMinutes() > 0; }
    double blindsChange() const { return fast() ? TOURNEY_BLINDS_CHANGE_FAST : TOURNEY_BLINDS_CHANGE_NORMAL; }
    bool isMultiTable() const noexcept { return contract_.tourneyTablePlaces > 0; }
    int tablesCount() const { return isMultiTable() ? placesCount() / contract_.tourneyTablePlaces : 1; }
    // As the windows count them: once closed, a tourney is full.
    int participantsCount() const;
    // The one that players register for; 0 when this is it.
    int mainTableId() const noexcept { return contract_.mainTable; }

    // By place, in percents of the buy-in.
    const List<Text>& prizes() const noexcept { return prizes_; }
    int prizesCount() const noexcept { return static_cast<int>(prizes_.size()); }
    // All of them, in chips.
    double tourneyPrizes() const;
    // The buy-in, the bounty of a knock-out tourney, and the fee: "500+100+50".
    std::string tourneyDepositToString(int maxDigits) const;

    // When play began; NaN until it is known. The clock then ticks once a second.
    double startDateTime() const noexcept { return startDateTime_; }
    void setStartDateTime(double date);
    using TickListener = Callback<foundation::DateTimer&>;
    void addTickListener(const TickListener& listener) { clock().updated.add(listener); }
    void removeTickListener(const TickListener& listener) { clock().updated.remove(listener); }

    // As loaded last.
    const TourneyPlayers& players() const noexcept { return players_; }
    Promise<TourneyPlayers> getTourneyPlayers(bool fromCache = true);
    void removeTourneyPlayers() { setPlayers(TourneyPlayers({})); }

    // As loaded last. The only table of a tourney stands in its own list.
    TourneyTables tables() const;
    Promise<TourneyTables> getTourneyTables(bool fromCache = true);
    Ref<TableModel> getTableById(int id) const;
    Ref<TableModel> getTableByName(const Text& name) const;

private:
    void reopen();
    void setPlayers(const TourneyPlayers& players);
    foundation::DateTimer& clock();

    Inject<Injector> injector;
    Inject<ITourneyLoader, LATE> loader;
    List<Text> prizes_;
    int startBlind_ = 0; // before the first raise
    double startDateTime_ = NaN;
    Ref<foundation::DateTimer> clock_; // made when it is needed
    TourneyPlayers players_ = TourneyPlayers({});
    TourneyTables tables_;
    foundation::LoadOnce<TourneyPlayers> playersLoad_{foundation::Rejected::FORGOTTEN};
    foundation::LoadOnce<TourneyTables> tablesLoad_{foundation::Rejected::FORGOTTEN};
};

} // namespace poker::table
