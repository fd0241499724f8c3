#pragma once

#include "connection/messaging/LoadingModel.h"

namespace poker::player {

class UserBaseModel;

// A part of what is known of a player, made with his model and let go with it.
class UserPart : public connection::LoadingModel {
public:
    explicit UserPart(UserBaseModel& user);
    void destroy() override;

protected:
    // None once the part has been let go: a late answer finds nobody.
    UserBaseModel* user() const noexcept { return user_.get(); }
    Text userId() const;
    // Throws an Error when the id names nobody.
    static const Text& valid(const Text& globalUserId);

private:
    Weak<UserBaseModel> user_;
};

} // namespace poker::player
