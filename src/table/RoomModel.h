#pragma once

#include "foundation/models/LoadOnce.h"
#include "foundation/models/Model.h"
#include "kernel/Signal.h"
#include "table/RoomType.h"
#include "table/TableKinds.h"
#include "table/TableModel.h"

namespace poker::connection {
struct VideoTableStatusContract;
}
namespace poker::player {
class PokerUserService;
class UserApplicationModel;
} // namespace poker::player

namespace poker::table {

class GameProviderService;
class TableFactory;

// Which tables a room shows.
struct RoomKinds {
    const RoomType* type = &RoomType::ALL;
    Text pokerType = PokerType::ANY;
    Text gameType = GameType::REGULAR;
    std::int32_t videoType = VideoType::ANY;
    friend bool operator==(const RoomKinds&, const RoomKinds&) = default;
};

// The tables of one kind, as their lists show them. Whoever shows them follows their changes until he closes
// the list; then the room is emptied.
class RoomModel : public foundation::Model {
public:
    using Tables = std::vector<Ref<TableModel>>;
    using Load = Promise<List<TableContract>>;

    explicit RoomModel(RoomKinds kinds) : kinds(std::move(kinds)) {}

    const RoomKinds kinds;
    double depositAvailable = 0; // the chips that the player can bring

    // The three share one load and its answer. The tables are here before the caller hears of it. A table
    // count of 0 leaves it to the server.
    Load getTables(int tableCount = 0, bool fromCache = true);
    Load getTablesByVideo(int tableCount = 0, bool fromCache = true);
    // Where this many chips are enough.
    Load getBudgetTables(double amount, int tableCount, bool fromCache = true);

    virtual void subscribeOnUpdate();
    virtual void unSubscribeOnUpdate();

    const Tables& tables() const noexcept { return tables_; }
    int tablesCount() const noexcept { return static_cast<int>(tables_.size()); }
    Ref<TableModel> getTableById(int id) const;
    void removeTableById(int id);

    // A table has opened, or friends have come to one or left it.
    Signal<const Ref<TableModel>&> newTableAddedSignal;
    Signal<const Ref<TableModel>&> updateFriendsAtTableSignal;

    // Not before the limits of the rooms are known.
    static bool isValidTableMinBlind(double minBlind) { return minBlind >= RoomType::SMALL.minBet; }

protected:
    // After each load.
    virtual void order(Tables&) const {}
    // False for a table that no room shows.
    bool add(const Ref<TableModel>& table);
    void clear();

    Inject<TableFactory> factory;

private:
    template <class Ask>
    Load load(bool fromCache, Ask ask, bool endsWhenEmpty = false);
    void onTables(const List<TableContract>& contracts);
    void onUpdate(const TableContractWrapper* update);
    // None when it is refused.
    Ref<TableModel> addByContract(const TableContract& contract);
    std::string text() const;

    Inject<GameProviderService, LATE> updates;
    Inject<player::UserApplicationModel> user;
    Tables tables_;
    bool isFollowed_ = false;
    foundation::LoadOnce<List<TableContract>> load_{foundation::Rejected::FORGOTTEN};
};

// The tables that the lobby shows with their web-cams.
class WebCamPokerRoomModel final : public RoomModel {
public:
    // Empty tables are removed only while the room has more tables than this.
    static constexpr int MIN_TABLES_COUNT = 15;

    using RoomModel::RoomModel;

    void subscribeOnUpdate() override;
    void unSubscribeOnUpdate() override;

private:
    // First the tables that the player can pay for, then dearer ones; empty ones come last.
    void order(Tables& tables) const override;
    void onStatus(const connection::VideoTableStatusContract* status);

    Inject<player::PokerUserService, LATE> lobbyTables;
};

} // namespace poker::table
