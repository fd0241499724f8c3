#pragma once

#include "player/user/UserBaseModel.h"

namespace poker::player {

// A player at his place in a ranking.
class UserTopModel final : public Object, public IUserModel {
public:
    UserTopModel(Ref<UserBaseModel> user, double gain) : user_(std::move(user)), gain_(gain) {}

    const Ref<UserBaseModel>& userModel() const noexcept { return user_; }
    double gain() const noexcept { return gain_; }
    Text globalUserId() const override { return user_->globalUserId(); }
    bool isOnline() const override { return user_->isOnline(); }
    void setOnline(bool isOnline) override { user_->setOnline(isOnline); }
    Signal<>& onlineChangeSignal() override { return user_->onlineChangeSignal(); }

private:
    Ref<UserBaseModel> user_;
    double gain_;
};

} // namespace poker::player
