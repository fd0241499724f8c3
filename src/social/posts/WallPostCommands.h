/*
 * Defines one way to post on the wall and a subclass for each kind of success. The base class
 * holds the services and the order of steps; a subclass supplies picture() and message(), and
 * notification() if an item of the inbox offered the post. Where a post needs data of its own, it
 * comes injected as the payload of the event. A new kind of post needs just these overrides.
 */
#pragma once

#include "foundation/commands/AsyncCommand.h"
#include "mvc/ILogger.h"
#include "mvc/InjectData.h"
#include "player/user/LevelAndStatusService.h"
#include "popup/IPromptManager.h"
#include "social/Posts.h"
#include "social/WallPostEvent.h"
#include "social/WallPostService.h"

namespace poker::connection {
class PokerUserProvider;
}
namespace poker::foundation {
class ApplicationProperties;
class ILocaleUtil;
} // namespace poker::foundation
namespace poker::player {
class UserApplicationModel;
}

namespace poker::social {

// Posts a success of the player on his wall, and claims the award for it. Until it is there, or not, the item
// of the inbox that has offered it shows that it works.
class WallPostCommand : public foundation::AsyncCommand {
public:
    // Final, so that a subclass can't lose the logout listener, the handling of the button or the
    // completion.
    void execute() final;

protected:
    using Notification = notifications::Notification;
    // Empty means that there is no inbox item to update, so the base tests it before each use. The
    // status and loyalty posts leave it so.
    virtual Ref<Notification> notification() const { return {}; }
    // Picks the award as well as the picture: the url is attached to the post, and the itemType is
    // what the server is asked to award.
    virtual WallPostModel picture() const = 0;
    // Called after picture(), and may throw as it may.
    virtual std::string message() const = 0;

    // These two are protected because the subclasses build their pictures and texts with them.
    Inject<WallPostService> pictures;
    Inject<foundation::ILocaleUtil> locale;

private:
    void onPosted();
    void onError(const Ref<Error>& error);

    Inject<SocialService> social;
    Inject<foundation::ApplicationProperties> properties;
    Inject<connection::PokerUserProvider, LATE> server;
    Inject<notifications::NotificationService> notifications;
    Inject<popup::IPromptManager> prompts;
    Inject<EventDispatcher> bus;
    Inject<ILogger> logger;
    // Kept from execute() for onPosted(), which runs when the local picture model is gone.
    Text award_;
};

class WallPostNewLevelCommand final : public WallPostCommand {
    Ref<Notification> notification() const override { return post->notification; }
    WallPostModel picture() const override { return pictures->getWallPostByItemType("levelAward"); }
    std::string message() const override;
    InjectData<WallPostEvent::POST_NEW_LEVEL> post;
};

// The picture and the text both come from prevAchievement, so they agree; it is dereferenced
// untested and must be set in the payload.
class WallPostNewAchievementCommand final : public WallPostCommand {
    Ref<Notification> notification() const override { return post->notification; }
    WallPostModel picture() const override { return pictures->getWallPostModel(*post->prevAchievement); }
    std::string message() const override;
    InjectData<WallPostEvent::POST_NEW_ACHIEVEMENT> post;
};

// The payload is the notification itself, so it is returned whole and not as a field of it.
class WallPostGiftCommand final : public WallPostCommand {
    Ref<Notification> notification() const override { return *post; }
    WallPostModel picture() const override { return pictures->getWallPostByItemType("presentAward"); }
    std::string message() const override;
    InjectData<WallPostEvent::POST_NEW_GIFT> post;
};

// The picture depends on the item, while the text names both the item and its collection.
class WallPostElementCollectionCommand final : public WallPostCommand {
    Ref<Notification> notification() const override { return post->notification; }
    WallPostModel picture() const override {
        return pictures->getElementCollectionWallPost(*post->collectionItemModel);
    }
    std::string message() const override;
    InjectData<WallPostEvent::POST_NEW_ELEMENT_COLLECTION> post;
};

// The picture is the same for any collection; the text alone tells which one is full.
class WallPostFullCollectionCommand final : public WallPostCommand {
    Ref<Notification> notification() const override { return post->notification; }
    WallPostModel picture() const override { return pictures->getWallPostByItemType("collectionAward"); }
    std::string message() const override;
    InjectData<WallPostEvent::POST_FULL_COLLECTION> post;
};

// As with a gift, the payload is the notification itself.
class WallPostVipStatusCommand final : public WallPostCommand {
    Ref<Notification> notification() const override { return *post; }
    WallPostModel picture() const override { return pictures->getWallPostByItemType("vipAward"); }
    std::string message() const override;
    InjectData<WallPostEvent::POST_VIP_STATUS> post;
};

// Takes no payload: the status follows from the player's current reputation, and without one the
// post fails before it is sent.
class WallPostNewStatusCommand final : public WallPostCommand {
    WallPostModel picture() const override { return pictures->getStatusWallPost(status()); }
    std::string message() const override;
    foundation::StatusConfigModel status() const;
    Inject<player::LevelAndStatusService> levels;
    Inject<player::UserApplicationModel> user;
};

// Has neither payload nor inbox item, so its picture and text are fixed.
class WallpostLoyaltyCommand final : public WallPostCommand {
    WallPostModel picture() const override { return pictures->getWallPostByItemType("loyaltyAward"); }
    std::string message() const override;
};

} // namespace poker::social
