#pragma once

#include "foundation/models/Model.h"
#include "user/ISignedInUser.h"
#include "user/records/UserProfileContract.h"

namespace poker::user {

// The signed-in player. One for the whole run, emptied for the next player.
class UserApplicationModel final : public foundation::Model, public ISignedInUser {
public:
    Text globalUserId() const override { return globalUserId_; }
    void setGlobalUserId(const Text& id) override { globalUserId_ = id; }
    Text nickName() const override { return info_.profile ? info_.profile->nickName : Text(); }

    const GetMyUserInfoContract& info() const noexcept { return info_; }
    void setInfo(const GetMyUserInfoContract& info) { info_ = info; }
    bool isFirstGameSession = false;

    void empty() {
        globalUserId_ = {};
        info_ = {};
        isFirstGameSession = false;
    }

private:
    Text globalUserId_;
    GetMyUserInfoContract info_;
};

} // namespace poker::user
