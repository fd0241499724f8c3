#include "config/startup/StartupFailure.h"

#include "config/startup/StartupErrors.h"
#include "connection/session/ServerAuthModel.h"
#include "connection/session/ServerDisconnectCommand.h"
#include "foundation/events/ApplicationEvent.h"
#include "foundation/locale/ILocaleUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/time/TimeUtil.h"
#include "social/LogoutCommand.h"
#include "user/DisposeUserApplicationCommand.h"

namespace poker::config {

namespace {

struct Row {
    TypeId kind;
    int id;
    bool isSocialLogout;
    bool isDisconnect;
    bool isUserDisposed;
    const char* phrase;
    bool isRestartAvailable;
};

const Row ROWS[] = {
    {typeId<ServerError>(), ServerError::SERVER_CONNECT, false, true, false, "auth", true},
    {typeId<ServerError>(), ServerError::TECHNICAL_WORK, false, true, false, "technicalWorks", false},
    {typeId<ServerError>(), ServerError::USER_GAME_BANNED, true, true, true, "gameBanned", true},
    {typeId<ServerError>(), ServerError::INVALID_SESSION_ID, true, true, true, "sessionError", true},
    {typeId<ServerError>(), ServerError::REGISTER, false, true, false, "auth", true},
    {typeId<ServerError>(), ServerError::KEEP_ALIVE, true, true, true, "auth", true},
    {typeId<ServerError>(), ServerError::TIME_SHIFT, false, false, false, "timeShiftError", false},
    {typeId<ServerError>(), ServerError::VERSION_OUTDATED, false, true, false, "outdated_version", false},
    {typeId<ServerError>(), ServerError::GET_MY_USER_INFO, true, true, true, "auth", true},
    {typeId<ServerError>(), ServerError::GET_CONFIG, false, true, true, "assets_load_error", true},
    {typeId<SocialError>(), SocialError::USER_AUTH, true, true, true, "sessionError", true},
    {typeId<SocialError>(), SocialError::GET_MY_USER_SOCIAL, true, true, true, "sessionError", true},
    {typeId<AssetsError>(), AssetsError::PREPARE_ASSETS_DIR, false, true, true,
     "assets_directory_fatal_error", false},
    {typeId<AssetsError>(), AssetsError::CHECK_SPACE_AVAILABLE, false, false, false,
     "assets_fatal_error_space_available", false},
    {typeId<AssetsError>(), AssetsError::ASSETS_LOAD_ERROR, false, true, false, "assets_load_error", true},
};
// For a step that failed without an error.
const Row DEFAULT{nullptr, 0, true, true, true, "auth", true};

const Row& rowFor(const foundation::DataError* error) {
    if (!error) return DEFAULT;
    const TypeId kind = dynamic_cast<const ServerError*>(error)   ? typeId<ServerError>()
                        : dynamic_cast<const SocialError*>(error) ? typeId<SocialError>()
                        : dynamic_cast<const AssetsError*>(error) ? typeId<AssetsError>()
                                                                  : nullptr;
    for (const Row& row : ROWS) {
        if (row.kind == kind && row.id == error->errorID()) return row;
    }
    throw Error("invalid error id " + error->text() + ", id: " + std::to_string(error->errorID()));
}

} // namespace

std::vector<Any> StartupFailureCommand::phraseArguments(const std::string& key) const {
    if (key == "outdated_version") return {foundation::SystemUtil::isIOS() ? "App Store" : "Google Play"};
    if (key != "gameBanned") return {};
    const auto ban = injector->get<connection::ServerAuthModel>()->banAttributes();
    // A ban without its end is still a ban.
    Text end = "?";
    try {
        if (ban) end = foundation::TimeUtil::formatDateFromISO8601(ban->banDate, "short", "short");
    } catch (const Error& problem) {
        logger->warn("The ban has no end: {0}", problem.text());
    }
    const std::string reason = ban ? std::string(ban->banReasonTag) : "";
    return {end, injector->get<foundation::ILocaleUtil>()->getPhrase("reasonsViolation." + reason)};
}

void StartupFailureCommand::execute() {
    const Row& row = rowFor(error.get());
    logger->warn("start-up failed: {0}", row.phrase);
    StartupFailure failure{row.phrase, row.isRestartAvailable, phraseArguments(row.phrase),
                           row.phrase == std::string_view("outdated_version")};
    if (row.isSocialLogout && injector->create<social::IsSocialAuthGuard>()->approve())
        commands->run<social::SocialLogoutCommand>();
    if (row.isDisconnect && injector->create<connection::IsServerConnectedGuard>()->approve())
        commands->run<connection::ServerDisconnectCommand>();
    if (row.isUserDisposed) commands->run<user::DisposeUserApplicationCommand>();
    bus->raise(foundation::ApplicationEvent::INIT_APPLICATION_ERROR, failure);
}

} // namespace poker::config
