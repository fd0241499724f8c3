#pragma once

#include "foundation/models/Watched.h"
#include "player/user/UserPart.h"
#include "player/user/records/UserProfileContract.h"

namespace poker::player {

// Who a player is and how he has played. It stands for one player for ever: a record of another is refused.
class UserProfileModel final : public UserPart {
public:
    using UserPart::UserPart;

    Text globalUserId() const { return globalUserId_; }
    void setGlobalUserId(const Text& id) { globalUserId_ = id; }

    foundation::Watched<Text> nickName;
    foundation::Watched<double> experience{NaN};
    foundation::Watched<double> pokerLevel{NaN};
    foundation::Watched<Text> bestCombo; // as card text
    foundation::Watched<double> gamesPlayed{NaN};
    foundation::Watched<double> gamesWon{NaN};
    foundation::Watched<double> maxWin{NaN};
    double reputation() const { return reputation_; }
    // Throws an Error for what is no number or below 0.
    void setReputation(double value);

    double tourneysPlayed = NaN;
    double tourneysWon = NaN;
    foundation::Watched<bool> allowOpenProfile; // the player is anonymous

    const Text& photoBigUrl() const { return photoBigUrl_; }
    const Text& photoSmallUrl() const { return photoSmallUrl_; }
    bool isMobile() const { return isMobile_; }
    bool groupMember() const { return groupMember_; }
    double visitsInARowCounter() const { return visitsInARowCounter_; }
    // Nicknames by global user id: whose social profile the player has opened, and who has opened his.
    const std::map<std::string, Text>& openedUsers() const { return openedUsers_; }
    const std::map<std::string, Text>& viewers() const { return viewers_; }
    // Known of profiles that the signed-in player has opened.
    const Text& socialId() const { return social_.socialId; }
    const Text& socialType() const { return social_.socialType; }
    const Text& socialLink() const { return social_.link; }

    bool isAvatarModelReady() const { return avatar_.isLoaded(); }
    Promise<UserAvatarContract> getAvatarModel(bool fromCache = true);
    Promise<UserProfileContractWrapper> getProfileModel(bool fromCache = true);
    // All that another player's profile shows: avatar, profile, balances, whether he is online, respects.
    Promise<> getFullUserProfile(bool fromCache = true);
    Promise<UserStatisticsContract> getUserStatistics(bool fromCache = true);

    void addViewer(const Text& globalUserId, const Text& viewer) { viewers_[globalUserId] = viewer; }
    void unlockSocial();
    void onUnlockSocialComplete(const SocialAttributesContract& social);
    void onUnlockSocialError();

private:
    friend class UserBaseModel;
    friend class UserApplicationModel;

    // A record of the server. Each throws an Error when it can't be this player's.
    void setBasicModel(const UserBasicContract& record);
    void setAvatarModel(const UserAvatarContract& record);
    void setProfileModel(const UserProfileContract& record);
    void setSocialAttributes(const SocialAttributesContract& record);
    void addOpenedProfile(const UserBaseModel& user);

    Text globalUserId_;
    double reputation_ = 0;
    Text photoBigUrl_;
    Text photoSmallUrl_;
    bool isMobile_ = false;
    bool groupMember_ = false;
    double visitsInARowCounter_ = NaN;
    std::map<std::string, Text> openedUsers_;
    std::map<std::string, Text> viewers_;
    SocialAttributesContract social_;
    Load<UserAvatarContract> avatar_{foundation::Rejected::FORGOTTEN};
    Load<UserProfileContractWrapper> profile_{foundation::Rejected::FORGOTTEN};
    Load<void> fullProfile_{foundation::Rejected::KEPT};
    Load<UserStatisticsContract> statistics_{foundation::Rejected::KEPT};
};

// What "unlock_social_profile" carries: whose profile, and who is to hear of the outcome.
struct SocialUnlock {
    Ref<UserProfileModel> listener;
    Ref<UserBaseModel> user;
};

} // namespace poker::player
