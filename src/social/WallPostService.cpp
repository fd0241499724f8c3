#include "social/WallPostService.h"

#include "connection/providers/PokerUserProvider.h"
#include "foundation/records/StatusConfigModel.h"
#include "foundation/utils/Random.h"
#include "player/achievements/AchievementType.h"
#include "player/collections/CollectionModel.h"
#include "social/SocialService.h"

namespace poker::social {

Promise<WallpostConfigContract> WallPostService::loadConfigs() {
    return loadCatalogue(
        load_,
        {.ask = ask(&connection::PokerUserProvider::getWallPostConfig),
         .isValid = [](const WallpostConfigContract& answer) { return !answer.posts.empty(); }},
        bind(this, [this](const WallpostConfigContract& answer) { configs_ = answer.posts; }));
}

const WallPostConfig* WallPostService::getWallPostConfigByItemType(const Text& itemType) const {
    for (const WallPostConfig& config : configs_) {
        if (config.itemType == itemType) return &config;
    }
    return nullptr;
}

std::string WallPostService::network() const {
    return social->socialNetType();
}

WallPostModel WallPostService::getWallPostByItemType(const Text& itemType) {
    const WallPostConfig* config = getWallPostConfigByItemType(itemType);
    if (!config) throw Error("Config '" + itemType + "' not found.");
    const std::string signedInWith = network();
    if (signedInWith == "VK") return {itemType, config->VKPostId};
    if (signedInWith == "FB" && itemType == "presentAward") return {itemType, nextVariant(*config, 20)};
    if (signedInWith == "FB" && itemType == "collectionAward") return {itemType, nextVariant(*config, 10)};
    return {itemType, config->postUrl};
}

Text WallPostService::nextVariant(const WallPostConfig& config, int variants) {
    const int variant = posted_[config.itemType]++ % variants;
    std::string url = config.postUrl;
    const std::size_t ending = url.find(".png");
    if (ending != std::string::npos) {
        const std::string fraction = numberText(foundation::Random::getNumber(0, 1));
        url.replace(ending, 4, "_" + std::to_string(variant) + ".png?" + fraction);
    }
    return url;
}

WallPostModel WallPostService::award(const Text& vkUrl, const Text& commonUrl) const {
    return {"wallpostAward", network() == "VK" ? vkUrl : commonUrl};
}
WallPostModel WallPostService::getWallPostModel(const player::AchievementModel& achievement) const {
    return award(achievement.vkWallPostUrl, achievement.commonWallPostUrl);
}
WallPostModel WallPostService::getStatusWallPost(const foundation::StatusConfigModel& status) const {
    return award(status.vkWallPostUrl, status.commonWallPostUrl);
}
WallPostModel WallPostService::getElementCollectionWallPost(const player::CollectionItemModel& item) const {
    return award(item.vkURL, item.commonURL);
}

} // namespace poker::social
