#pragma once

#include "kernel/Promise.h"
#include "mvc/Injector.h"

namespace poker::player {

class UserInfoService;

// Loads the avatars of a long list page by page, each by one question.
//
//     loader->load(friends, page * 20, 20).then(…)
class AvatarsLoader final : public Object {
public:
    using Ids = std::vector<Text>;

    // Whose avatar is to be loaded. Left out: everybody's.
    std::function<bool(const Text& globalUserId)> isGlobalUserIdGuardCallback;

    // The page's ids, once all of them have their avatars. After the end of the list it fails with an error
    // that has no message.
    Promise<Ids> load(const Ids& globalUserIds, int offset, int limit);

private:
    Inject<UserInfoService> accounts;
};

} // namespace poker::player
