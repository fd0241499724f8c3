#include "player/tops/UserTopService.h"

#include "connection/providers/PokerUserProvider.h"
#include "player/tops/UserTopModel.h"
#include "player/tops/records/TopContracts.h"
#include "player/user/UserInfoService.h"
#include "player/user/UserService.h"
#include "player/user/records/UnlockContracts.h"

namespace poker::player {

using foundation::Rejected;

namespace {

constexpr const char* FAILURE = "Fail to load top";

void checkType(int type) {
    if (!UserTopService::isValidTopType(type)) throw ArgumentError("Invalid top type");
}

// The server may name each player twice in a row.
bool isDoubled(const List<UserTopContract>& users) {
    return users.size() > 2 && users[0].globalUserId == users[1].globalUserId;
}

} // namespace

bool UserTopService::isValidTopType(int type) {
    return (type >= CHIPS_DAY && type <= CHIPS_YEARS) || (type >= RESPECTS_DAY && type <= RESPECTS_YEARS);
}

Promise<TopUsers> UserTopService::getTopData(int type) {
    checkType(type);
    TopModel& model = tops_[type];
    return model.load.load(
        true, [this, type](const Ref<Deferred<TopUsers>>& top) { loadTop(type, top); },
        bind(this, [this, type](const TopUsers& users) { tops_[type].users = users; }));
}

const TopUsers* UserTopService::getTopUsersByType(int type) const {
    checkType(type);
    const auto found = tops_.find(type);
    return found != tops_.end() && found->second.load.isLoaded() ? &found->second.users : nullptr;
}

void UserTopService::forget() {
    for (auto& [type, model] : tops_)
        model.load.drop();
    tops_.clear();
}

void UserTopService::loadTop(int type, const Ref<Deferred<TopUsers>>& top) {
    Load<TopUsers> ranking(Rejected::FORGOTTEN);
    load<TopUsers, UserTopWrapperContract>(
        ranking, false,
        {.ask = ask(&connection::PokerUserProvider::getTop, type),
         .isValid = [](const UserTopWrapperContract& answer) { return !answer.listUsers.isNone(); },
         .take = [this](const UserTopWrapperContract& answer) { return usersOf(answer); },
         .failure = FAILURE})
        .then(bind(this, [this, top](const TopUsers& users) { loadFaces(users, top); }),
              bind(this, [top](const Ref<Error>& error) { top->reject(error); }));
}

void UserTopService::loadFaces(const TopUsers& users, const Ref<Deferred<TopUsers>>& top) {
    if (users.empty()) return top->resolve(users);
    std::vector<Text> ids;
    for (const auto& user : users)
        ids.push_back(user->globalUserId());
    info->loadAvatars(ids).then(bind(this, [users, top] { top->resolve(users); }),
                                bind(this, [top] { top->reject(make<Error>(FAILURE)); }));
}

TopUsers UserTopService::usersOf(const UserTopWrapperContract& answer) {
    TopUsers users;
    const std::size_t step = isDoubled(answer.listUsers) ? 2 : 1;
    for (std::size_t i = 0; i < answer.listUsers.size(); i += step) {
        const UserTopContract& record = answer.listUsers[i];
        if (!(record.gain > 0)) continue;
        if (const auto user = registry->getOrCreateUserTopModel(record)) {
            users.push_back(user);
        } else {
            logger->error("cannot create user top model, contract {0}", record);
        }
    }
    return users;
}

} // namespace poker::player
