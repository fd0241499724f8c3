#pragma once

#include <map>

#include "connection/messaging/LoadingModel.h"
#include "foundation/models/Watched.h"
#include "player/Belongings.h"
#include "player/user/IUserModel.h"

namespace poker::player {

struct SocialAttributesContract;
class UserAchievements;
struct UserAvatarContract;
struct UserBasicContract;
class UserCollectionsModel;
class UserCurrenciesModel;
class UserGiftsModel;
struct UserProfileContract;
struct UserProfileContractWrapper;
class UserProfileModel;
class UserRespectsModel;
class UserVIPModel;

// All that the client knows of one player: the same model stands behind his seat, his messages and his place
// in every list. UserService hands it out. Events about his profile and collections are raised on it.
class UserBaseModel : public connection::LoadingModel, public IUserModel {
public:
    static constexpr const char* INVALIDATION_FLAG_ALL = "all";
    static constexpr const char* INVALIDATION_FLAG_GIFTS = "gifts";

    void initialize() override;
    void destroy() override;

    // Its parts; each has its own header. Those of the signed-in player are new after a logout.
    UserProfileModel& profile() const { return *profile_; }
    UserAchievements& achievements() const { return *achievements_; }
    UserGiftsModel& gifts() const { return *gifts_; }
    UserCollectionsModel& collections() const { return *collections_; }
    UserCurrenciesModel& currencies() const { return *currencies_; }
    UserRespectsModel& respects() const { return *respects_; }
    UserVIPModel& vip() const { return *vip_; }

    Text globalUserId() const override;
    void setGlobalUserId(const Text& id);
    const Text& nickName() const;
    bool isVIP() const;
    virtual bool isSignedIn() const { return false; }

    // Records of the server. Each throws an Error when it can't be this player's.
    virtual void setBasicModel(const UserBasicContract& record);
    virtual void setAvatarModel(const UserAvatarContract& record);
    virtual void setProfileModel(const UserProfileContract& record);
    void setSocialAttributes(const SocialAttributesContract& record);

    // Loads. The signed-in player's data follows the server's pushes and is never loaded twice.
    virtual Promise<UserAvatarContract> getAvatarModel(bool fromCache = true);
    Promise<UserProfileContractWrapper> getProfileModel(bool fromCache = true);
    Promise<> getFullUserProfile(bool fromCache = true);
    virtual Promise<bool> getOnlineStatus(bool fromCache = true);
    Promise<AchievementsBundles> getAchievements(bool fromCache = true);
    Promise<UserGifts> getGifts(bool fromCache = true);
    Promise<Collections> getCollections(bool fromCache = true);
    Promise<Currencies> getCurrencies(bool fromCache = true);
    Promise<double> getRespects(bool fromCache = true);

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
    virtual void unlockSocial();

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
