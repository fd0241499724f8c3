#include "chat/ChatUserService.h"

#include "connection/providers/ChatProvider.h"
#include "foundation/locale/ILocaleUtil.h"
#include "foundation/text/StringUtil.h"
#include "foundation/time/CurrentDateTimeUtil.h"
#include "player/user/UserApplicationModel.h"
#include "player/user/UserService.h"
#include "popup/IPromptManager.h"

namespace poker::chat {

Promise<ChatUserContract> ChatUserService::getChatUser(bool fromCache) {
    if (!fromCache && !load_.isLoading()) own_ = nullptr;
    const auto ask = [this] {
        // What others do in the main room interests nobody: it is taken, and dropped.
        provider->userRoomActivityListener().execute();
        return provider->getChatUser();
    };
    return load<ChatUserContract, ChatUserContract>(load_, fromCache,
                                                    {.ask = ask, .triesWithoutConnection = true},
                                                    bind(this, &ChatUserService::onChatUser));
}

void ChatUserService::onChatUser(const ChatUserContract& record) {
    ChatUserContract own = record;
    own.globalUserId = user->globalUserId();
    own.nickName = user->nickName();
    own_ = users->getOrCreateUserChatModelByContract(own);
    if (own_ && !own.banDate.empty()) own_->setBanData(own.banDate, own.banReasonTag, own.banReason);
}

void ChatUserService::addViolationsUserListener() {
    provider->chatViolationsUserListener()
        .addResultHandler(bind(this, &ChatUserService::onUserViolation))
        .execute();
}

void ChatUserService::onUserViolation(const player::UserBannedContract* violation) {
    if (!violation) return logger->error("onUserViolation invalid data: {0}", Any());
    if (!violation->banDate.empty()) {
        if (!own_) return logger->warn("a ban for a player who isn't there: {0}", *violation);
        own_->setBanData(violation->banDate, violation->banReasonTag, violation->banReason);
        return showBan();
    }
    showWarning("view.chat.warningTitle",
                {violation->banReasonTag.empty()
                     ? violation->banReason
                     : locale->getPhrase("view.chat.reasonsViolation." + violation->banReasonTag)});
}

bool ChatUserService::maySend() {
    if (!own_ || !own_->isBanned()) return true;
    if (own_->endBanDate() > foundation::CurrentDateTimeUtil::getServerDateTime()) {
        showBan();
        return false;
    }
    own_->unban();
    return true;
}

Text ChatUserService::messageToSend(const Text& typed) {
    return maySend() ? foundation::StringUtil::trim(typed) : Text();
}

void ChatUserService::showBan() {
    showWarning("view.chat.banTitle", {own_->endBanDateString(), own_->banReason()});
}

void ChatUserService::showWarning(const char* phrase, const std::vector<Any>& arguments) {
    prompts->showPrompt(locale->getPhrase(phrase, arguments), popup::PromptIcon::WARNING);
}

void ChatUserService::empty() {
    load_.drop();
    own_ = nullptr;
}

} // namespace poker::chat
