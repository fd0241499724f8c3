#include "social/LogoutCommand.h"

#include "connection/session/ServerDisconnectCommand.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/sound/SoundService.h"
#include "popup/ClearPopupsCommand.h"
#include "user/UserApplicationModel.h"

namespace poker::social {

namespace {
class EmptyUserCommand final : public Command {
public:
    void execute() override { user->empty(); }

private:
    Inject<user::UserApplicationModel> user;
};
} // namespace

void LogoutCommand::prepare() {
    add<SocialLogoutCommand>().withGuards<IsSocialAuthGuard>();
    add<connection::ServerDisconnectCommand>();
    add<EmptyUserCommand>();
    add<popup::ClearPopupsCommand>();
}

void LogoutCommand::execute() {
    logger->info("execute");
    foundation::SoundService::getInstance()->stopAll();
    registerCompleteCallback(bind(this, [this](bool isSuccessful) {
        logger->info("complete, status: {0}", isSuccessful);
        bus->raise(foundation::ApplicationEvent::INIT_APPLICATION,
                   Json::object({{"afterLogoutInitialize", true}}));
    }));
    SequenceMacro::execute();
}

} // namespace poker::social
