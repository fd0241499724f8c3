#pragma once

#include <vector>

#include "kernel/Object.h"

namespace poker::player {

// What a player has, for those who only hand it on.
class AchievementsBundle;
struct CollectionModel;
class Currency;
struct UserGiftItemModel;

using AchievementsBundles = std::vector<Ref<AchievementsBundle>>;
using Collections = std::vector<Ref<CollectionModel>>;
using Currencies = std::vector<Ref<Currency>>;
using UserGifts = std::vector<Ref<UserGiftItemModel>>;

} // namespace poker::player
