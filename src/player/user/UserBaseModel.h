#pragma once

#include <map>

#include "player/achievements/UserAchievements.h"
#include "player/collections/UserCollectionsModel.h"
#include "player/currencies/UserCurrenciesModel.h"
#include "player/gifts/UserGiftsModel.h"
#include "player/respects/UserRespectsModel.h"
#include "player/user/IUserModel.h"
#include "player/user/UserProfileModel.h"
#include "player/user/UserVIPModel.h"

namespace poker::player {

// All that the client knows of one player: the same model stands behind his seat, his messages and his place
// in every list. UserService hands it out. Events about his profile and collections are raised on it.
class UserBaseModel : public connection::LoadingModel, public IUserModel {
public:
    static constexpr const char* INVALIDATION_FLAG_ALL = "all";
    static constexpr const char* INVALIDATION_FLAG_GIFTS = "gifts";

    void initialize() override;
    void destroy() override;

    // Its parts. Those of the signed-in player are new after a logout.
    UserProfileModel& profile() const { return *profile_; }
    UserAchievements& achievements() const { return *achievements_; }
    UserGiftsModel& gifts() const { return *gifts_; }
    UserCollectionsModel& collections() const { return *collections_; }
    UserCurrenciesModel& currencies() const { return *currencies_; }
    UserRespectsModel& respects() const { return *respects_; }
    UserVIPModel& vip() const { return *vip_; }

    Text globalUserId() const override { return profile_->globalUserId(); }
    void setGlobalUserId(const Text& id) { profile_->setGlobalUserId(id); }
    const Text& nickName() const { return profile_->nickName; }
    bool isVIP() const { return vip_->isVIP; }
    virtual bool isSignedIn() const { return false; }

    // Records of the server. Each throws an Error when it can't be this player's.
    virtual void setBasicModel(const UserBasicContract& record) { profile_->setBasicModel(record); }
    virtual void setAvatarModel(const UserAvatarContract& record) { profile_->setAvatarModel(record); }
    void setProfileModel(const UserProfileContract& record) { profile_->setProfileModel(record); }
    void setSocialAttributes(const SocialAttributesContract& record) {
        profile_->setSocialAttributes(record);
    }

    // Loads. The signed-in player's data follows the server's pushes and is never loaded twice.
    virtual Promise<UserAvatarContract> getAvatarModel(bool fromCache = true);
    Promise<UserProfileContractWrapper> getProfileModel(bool fromCache = true) {
        return profile_->getProfileModel(fromCache || isSignedIn());
    }
    Promise<> getFullUserProfile(bool fromCache = true) {
        return profile_->getFullUserProfile(fromCache || isSignedIn());
    }
    virtual Promise<bool> getOnlineStatus(bool fromCache = true);
    Promise<AchievementsBundles> getAchievements(bool fromCache = true) {
        return loadAchievements(fromCache || isSignedIn());
    }
    Promise<UserGifts> getGifts(bool fromCache = true) { return gifts_->getGifts(fromCache || isSignedIn()); }
    Promise<Collections> getCollections(bool fromCache = true) {
        return collections_->getCollections(fromCache || isSignedIn());
    }
    Promise<Currencies> getCurrencies(bool fromCache = true) {
        return currencies_->getCurrencies(fromCache || isSignedIn());
    }
    Promise<double> getRespects(bool fromCache = true) {
        return respects_->getRespects(fromCache || isSignedIn());
    }

    bool isOnline() const override { return isOnline_; }
    void setOnline(bool isOnline) override { isOnline_.set(isOnline); }
    Signal<>& onlineChangeSignal() override { return isOnline_.changed; }

    // Throws an Error when the player holds no such currency.
    double getCurrencyAmountById(int id) const;
    // What the server tells of a balance or count; nonsense is logged and changes nothing.
    void updateCurrency(int id, double amount);
    void updateRespects(double amount);
    void updateAvailableRespectsAmount(double amount);

    void sendRespect();
    virtual void unlockSocial() { profile_->unlockSocial(); }

    // Views mark what they want loaded anew the next time.
    void invalidate(const std::string& flag = INVALIDATION_FLAG_ALL) { setFlag(flag, true); }
    void validate(const std::string& flag = INVALIDATION_FLAG_ALL) { setFlag(flag, false); }
    bool isInvalid(const std::string& flag) const;

protected:
    Promise<AchievementsBundles> loadAchievements(bool fromCache);
    // Runs what a record or a view asks for; what it throws is logged by this text, with the error first.
    template <class Work, class... Params>
    void guarded(const char* message, Work work, const Params&... params) {
        try {
            work();
        } catch (...) {
            logger->error(message, currentError()->text(), params...);
        }
    }

private:
    template <class Part>
    void makePart(Ref<Part>& part) {
        part = injector->create<Part>(*this);
    }
    template <class Part>
    static void drop(Ref<Part>& part) {
        if (part) part->preDestroy();
    }
    void setFlag(const std::string& flag, bool isInvalid);

    Ref<UserProfileModel> profile_;
    Ref<UserAchievements> achievements_;
    Ref<UserGiftsModel> gifts_;
    Ref<UserCollectionsModel> collections_;
    Ref<UserCurrenciesModel> currencies_;
    Ref<UserRespectsModel> respects_;
    Ref<UserVIPModel> vip_;
    foundation::Watched<bool> isOnline_;
    Load<bool> onlineStatus_{foundation::Rejected::FORGOTTEN};
    std::map<std::string, bool> invalidationFlags_;
};

} // namespace poker::player
