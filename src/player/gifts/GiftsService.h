#pragma once

#include "connection/messaging/LoadingModel.h"
#include "player/gifts/GiftItemModel.h"

namespace poker::player {

class CurrencyService;
class UserApplicationModel;

// The gifts that can be bought. Loaded once for the whole run.
class GiftsService final : public connection::LoadingModel {
public:
    Promise<GiftsConfigVectorContract> getGiftsConfig();

    const std::vector<Ref<GiftItemModel>>& gifts() const noexcept { return gifts_; }
    // In ascending order.
    const std::vector<int>& giftsCategory() const noexcept { return categories_; }
    // Those that the shop has a tab for.
    std::vector<int> validGiftsCategory() const;
    std::vector<Ref<GiftItemModel>> getGiftsByCategory(int category) const;
    // None when the catalogue doesn't have it.
    Ref<GiftItemModel> getGiftById(int presentId) const;

    // None for a present that the catalogue doesn't have.
    Ref<UserGiftItemModel> userGiftModelFromContractFactory(const UserGiftItemContract& record) const;
    // From the signed-in player, yet to be sent.
    Ref<UserGiftItemModel> getUserGiftItemModelFactory(const GiftItemModel& item, int visibility,
                                                       const Text& message) const;

private:
    void onConfig(const GiftsConfigVectorContract& config);

    Inject<CurrencyService, LATE> currencies;
    Inject<UserApplicationModel, LATE> user;
    Load<GiftsConfigVectorContract> load_{foundation::Rejected::FORGOTTEN};
    std::vector<Ref<GiftItemModel>> gifts_;
    std::vector<int> categories_;
};

} // namespace poker::player
