#pragma once

#include <map>

#include "connection/messaging/LoadingModel.h"
#include "kernel/Number.h"

namespace poker::social {
class SocialService;
}

namespace poker::foundation {
struct StatusConfigModel;
}
namespace poker::player {
struct AchievementModel;
struct CollectionItemModel;
} // namespace poker::player

namespace poker::social {

// The picture and the award of one kind of post.
struct WallPostConfig {
    Text itemType; // "levelAward", "presentAward", "collectionAward", "vipAward", "loyaltyAward"
    Text postUrl;
    Text VKPostId; // what VK knows the picture by
    double amount = NaN;
    std::uint32_t currencyId = 0;
    RECORD_FIELDS(WallPostConfig, itemType, postUrl, named("postId", VKPostId), amount, currencyId)
};
// The answer of "getWallPostConfig".
struct WallpostConfigContract {
    List<WallPostConfig> posts;
    RECORD_FIELDS(WallpostConfigContract, posts)
};

// The picture chosen for one post, and the award that is claimed for it.
struct WallPostModel {
    Text itemType;
    Text url;
};

// The pictures of posts, for the network that the player has signed in with.
class WallPostService final : public connection::LoadingModel {
public:
    Promise<WallpostConfigContract> loadConfigs();
    // None when there is no such kind.
    const WallPostConfig* getWallPostConfigByItemType(const Text& itemType) const;
    // Throws an Error when there is no such kind.
    WallPostModel getWallPostByItemType(const Text& itemType);
    WallPostModel getWallPostModel(const player::AchievementModel& achievement) const;
    WallPostModel getStatusWallPost(const foundation::StatusConfigModel& status) const;
    WallPostModel getElementCollectionWallPost(const player::CollectionItemModel& item) const;

private:
    std::string network() const;
    WallPostModel award(const Text& vkUrl, const Text& commonUrl) const;
    // One network shows a picture once only: it gets numbered variants in turn.
    Text nextVariant(const WallPostConfig& config, int variants);

    Inject<SocialService, LATE> social;
    Load<WallpostConfigContract> load_{foundation::Rejected::FORGOTTEN};
    List<WallPostConfig> configs_;
    std::map<std::string, int> posted_; // by kind
};

} // namespace poker::social
