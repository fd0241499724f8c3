#pragma once

#include <map>

#include "connection/messaging/LoadingModel.h"

namespace poker::player {

class UserInfoService;
class UserService;
class UserTopModel;
struct UserTopWrapperContract;

// The best first.
using TopUsers = std::vector<Ref<UserTopModel>>;

// The rankings: who has won the most chips, and who has got the most respects. Each is loaded once, with the
// faces of its players, and kept until the logout.
class UserTopService final : public connection::LoadingModel {
public:
    // A ranking's type: what it counts, plus the period.
    static constexpr int CHIPS_DAY = 0;
    static constexpr int CHIPS_WEEK = 1;
    static constexpr int CHIPS_MONTH = 2;
    static constexpr int CHIPS_YEARS = 3;
    static constexpr int RESPECTS_DAY = 6;
    static constexpr int RESPECTS_WEEK = 7;
    static constexpr int RESPECTS_MONTH = 8;
    static constexpr int RESPECTS_YEARS = 9;
    static bool isValidTopType(int type);

    // Both throw an Error for any other type.
    Promise<TopUsers> getTopData(int type);
    // Null until it is loaded.
    const TopUsers* getTopUsersByType(int type) const;

    // For a logout.
    void forget();

private:
    struct TopModel {
        Load<TopUsers> load{foundation::Rejected::FORGOTTEN};
        TopUsers users;
    };
    void loadTop(int type, const Ref<Deferred<TopUsers>>& top);
    void loadFaces(const TopUsers& users, const Ref<Deferred<TopUsers>>& top);
    TopUsers usersOf(const UserTopWrapperContract& answer);

    std::map<int, TopModel> tops_;
    Inject<UserInfoService> info;
    Inject<UserService> registry;
};

} // namespace poker::player
