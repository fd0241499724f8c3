#include "player/user/AvatarsLoader.h"

#include <algorithm>

#include "player/user/UserInfoService.h"

namespace poker::player {

Promise<AvatarsLoader::Ids> AvatarsLoader::load(const Ids& globalUserIds, int offset, int limit) {
    const auto end = make<Deferred<Ids>>();
    limit = std::min(limit, static_cast<int>(globalUserIds.size()) - offset);
    if (limit <= 0) {
        end->reject(nullptr);
        return end->promise();
    }
    const auto first = globalUserIds.begin() + offset;
    const Ids page(first, first + limit);
    Ids needed;
    for (const Text& id : page) {
        const bool isNeeded = isGlobalUserIdGuardCallback ? isGlobalUserIdGuardCallback(id) : !id.isNone();
        if (isNeeded && std::ranges::count(needed, id) == 0) needed.push_back(id);
    }
    if (needed.empty()) {
        end->resolve(page);
    } else {
        accounts->loadAvatars(needed).then(unowned([end, page] { end->resolve(page); }),
                                           unowned([end](const Ref<Error>& error) { end->reject(error); }));
    }
    return end->promise();
}

} // namespace poker::player
