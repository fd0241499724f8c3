#pragma once

#include "foundation/commands/AsyncCommand.h"
#include "kernel/Promise.h"
#include "mvc/ILogger.h"
#include "mvc/InjectData.h"
#include "notifications/NotificationService.h"
#include "popup/IPromptManager.h"
#include "runtime/HttpClient.h"
#include "social/Posts.h"
#include "social/WallPostEvent.h"

namespace poker::foundation {
class ILocaleUtil;
}

namespace poker::social {

class IPhotoAlbums;
class SocialService;

// Files in the body of a request.
class MultipartData {
public:
    static constexpr const char* BOUNDARY = "----------cH2gL6ei4Ef1gL6GI3Ij5Ef1Ef1Ef1";

    void addFile(const std::string& file, const std::string& name, const std::string& fileName = "name.jpg");
    std::string data() const { return parts_ + "--" + BOUNDARY + "--"; }
    void clear() { parts_.clear(); }

private:
    std::string parts_;
};

// Brings a picture to the game's album in the player's network, and makes the album if need be.
class SavePhotoCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    // Each step hands its answer to the next; whatever goes wrong ends in fail().
    void ask(Promise<Json> question, void (SavePhotoCommand::*onAnswer)(const Json&));
    void tryTo(const std::function<void()>& work);
    IPhotoAlbums& albums() const;

    void onAlbums(const Json& answer);
    void onAlbum(const Json& album);
    void onAddress(const Json& answer);
    void onUploaded(HttpResponse& response);
    void onSaved(const Json& answer);
    void fail(const Ref<Error>& error);

    InjectData<WallPostEvent::SAVE_PHOTO> photo;
    Inject<SocialService> social;
    Inject<notifications::NotificationService> notifications;
    Inject<popup::IPromptManager> prompts;
    Inject<foundation::ILocaleUtil> locale;
    Inject<HttpClient> http;
    Inject<EventDispatcher> bus;
    Inject<ILogger> logger;
    Ref<HttpCall> upload_;
};

} // namespace poker::social
