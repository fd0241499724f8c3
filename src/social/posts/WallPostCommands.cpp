/*
 * Posts a player's success on his wall and then claims the award for it. execute() is the common
 * path: it takes the picture and the text from the subclass, builds the post and waits for the
 * network. onPosted() and onError() are its two ends, and both end the subscriptions, settle the
 * inbox item and complete the command. The rest are the texts of the single kinds of post.
 */
#include "social/posts/WallPostCommands.h"

#include "connection/providers/PokerUserProvider.h"
#include "foundation/errors/Errors.h"
#include "foundation/format/NumberFormatter.h"
#include "foundation/locale/ILocaleUtil.h"
#include "foundation/properties/ApplicationProperties.h"
#include "foundation/records/StatusConfigModel.h"
#include "foundation/text/StringUtil.h"
#include "notifications/NotificationService.h"
#include "player/achievements/AchievementService.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserProfileModel.h"
#include "social/SocialService.h"

namespace poker::social {

void WallPostCommand::execute() {
    // Another player's award must not follow.
    bus->listen(SocialEvent::ON_USER_LOGOUT, this, [this] { cancel(); });
    // Disabled before the post is built, so the same item can't start a second one meanwhile.
    // onError() enables it again, and onPosted() removes the item.
    if (notification()) notification()->setShareButtonEnabled(false);
    // picture() and message() may throw, for instance when the player has no status; inside the
    // try this ends in onError() like a refusal by the network.
    try {
        const WallPostModel shown = picture();
        award_ = shown.itemType;
        WallPostBuilder& post = social->wallPostBuilder();
        post.setMessage(message())
            .setTags(properties->getProperty("socialTags").text())
            .addAttachment({Attachment::TYPE_PHOTO, shown.url});
        social->wallPost(*post.build())
            .then(bind(this, &WallPostCommand::onPosted), bind(this, &WallPostCommand::onError));
    } catch (...) {
        onError(currentError());
    }
}

void WallPostCommand::onPosted() {
    endSubscriptions();
    logger->debug("complete");
    // The award is claimed once the post is on the wall, and the command completes without waiting
    // for the server's answer.
    server->obtainWallPostAward(award_).execute();
    if (notification()) notifications->removeNotification(notification());
    dispatchComplete(true);
}

void WallPostCommand::onError(const Ref<Error>& error) {
    endSubscriptions();
    if (notification()) notification()->setShareButtonEnabled(true);
    // A player who changes his mind is no failure: it is logged as a warning and no prompt is
    // shown. The command still completes as unsuccessful, and no award is claimed.
    if (dynamic_cast<const foundation::CancelError*>(error.get())) {
        logger->warn("cancel wall post: {0}", error->text());
    } else {
        logger->error("error wall post: {0}, error.errorID: {1}", error->text(), error->errorID());
        prompts->showPrompt(locale->getPhrase("social.errorPost"), popup::PromptIcon::ERROR);
    }
    dispatchComplete(false);
}

std::string WallPostNewLevelCommand::message() const {
    return locale->getPhrase("social.levelUp", post->level);
}
// The name is looked up first, with its level as a Roman numeral, and then put into the sentence:
// a progressId of 3 gives "III". The trim removes the space that an empty numeral would leave at
// the end.
std::string WallPostNewAchievementCommand::message() const {
    const player::AchievementModel& level = *post->prevAchievement;
    const std::string caption =
        player::AchievementService::getCaptionTag(std::string(level.captionTag), level.progressId);
    const Text number = foundation::NumberFormatter::arabicToRoman(static_cast<unsigned>(level.progressId));
    const Text name = foundation::StringUtil::trim(locale->getPhrase(caption, number)); // some have no number
    return locale->getPhrase("social.newAchievement", name);
}
std::string WallPostGiftCommand::message() const {
    return locale->getPhrase("social.newGiftReceived");
}
std::string WallPostElementCollectionCommand::message() const {
    return locale->getPhrase("social.newCollectionItem",
                             locale->getPhrase(post->collectionItemModel->nameLocaleId),
                             locale->getPhrase(post->collectionModel->nameLocaleId));
}
std::string WallPostFullCollectionCommand::message() const {
    return locale->getPhrase("social.newCollectionFull",
                             locale->getPhrase(post->collectionModel->nameLocaleId));
}
std::string WallPostVipStatusCommand::message() const {
    return locale->getPhrase("social.buyVip");
}

// Worked out anew for the picture and for the text, both from the reputation the player has at
// that moment.
foundation::StatusConfigModel WallPostNewStatusCommand::status() const {
    const auto status = levels->getStatusByReputation(user->profile().reputation());
    if (!status) throw Error("The player has no status");
    return *status;
}
std::string WallPostNewStatusCommand::message() const {
    // The caption is the last part of the key: "novice" would be looked up as
    // "common.userStatuses.novice".
    return locale->getPhrase("social.newStatus",
                             locale->getPhrase("common.userStatuses." + status().caption));
}

std::string WallpostLoyaltyCommand::message() const {
    return locale->getPhrase("popups.loyaltyWallpostPopup.description_ok");
}

} // namespace poker::social
