#pragma once

#include "foundation/models/Model.h"
#include "kernel/Loop.h"
#include "player/user/records/UserContracts.h"

namespace poker::connection {
class AuthProvider;
}

namespace poker::player {

class UserBaseModel;

// Asks again and again whether the players are online whose profiles are open.
class UserOnlineStatusService final : public foundation::Model {
public:
    static constexpr double DEFAULT_DELAY = 15'000; // milliseconds

    void initialize() override;

    // Throws an Error for one who is watched already.
    void addUser(const Ref<UserBaseModel>& user);
    void removeUser(const Ref<UserBaseModel>& user);

    double delay() const { return timer_->delay(); }
    void setDelay(double milliseconds) {
        if (milliseconds != delay()) timer_->setDelay(milliseconds);
    }

private:
    bool isWatched(const Ref<UserBaseModel>& user) const;
    void ask();
    // The answer says nothing about players whose profiles were opened after the question.
    void onAnswer(const std::vector<Ref<UserBaseModel>>& asked, const UsersListOnlineWrapperContract* answer);

    Inject<connection::AuthProvider, LATE> provider;
    std::vector<Ref<UserBaseModel>> users_;
    Ref<Timer> timer_ = make<Timer>(DEFAULT_DELAY);
};

} // namespace poker::player
