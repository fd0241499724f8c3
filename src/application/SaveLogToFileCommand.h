#pragma once

#include "foundation/commands/AsyncCommand.h"
#include "mvc/ILogger.h"

namespace poker::player {
class ISignedInUser;
}
namespace poker::session {
class ServerAuthModel;
}
namespace poker::foundation {
class FileSaver;
class LocaleLogManager;
} // namespace poker::foundation

namespace poker::application {

// Saves the log in memory, with a header that describes the session and the device, to a file for the
// player.
class SaveLogToFileCommand final : public foundation::AsyncCommand {
public:
    void execute() override;

private:
    void requestPermission();
    void onPermission(const Text& status);
    void onPermissionTimeOut();

    void save();
    void onSaved();
    void onSaveError(const Ref<Error>&, DataEvent& event);
    std::string content(const std::string& stamp) const;

    Inject<ILogger> logger_;
    Inject<foundation::LocaleLogManager> log_;
    Inject<session::ServerAuthModel> serverAuth_;
    Inject<player::ISignedInUser> user_;

    bool isPermissionAnswered_ = false;
    Ref<foundation::FileSaver> saver_; // let go of in the end: its listeners keep this command
    std::size_t savedSize_ = 0;        // of the log, which grows while it is written
};

} // namespace poker::application
