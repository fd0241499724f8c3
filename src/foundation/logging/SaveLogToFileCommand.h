#pragma once

#include "foundation/commands/AsyncCommand.h"
#include "mvc/ILogger.h"

namespace poker::connection {
class ServerAuthModel;
}
namespace poker::user {
class ISignedInUser;
}

namespace poker::foundation {

class FileSaver;
class LocaleLogManager;

// Saves the log in memory, with a header that describes the session and the device, to a file for the
// player. While it runs, its event does nothing.
class SaveLogToFileCommand final : public AsyncCommand {
public:
    void execute() override;

private:
    void requestPermission();
    void onPermission(const Text& status);
    void onPermissionTimeOut();

    void save();
    void onSaved();
    void onSaveError(DataEvent& event);
    std::string content(const std::string& stamp) const;

    Inject<ILogger> logger_;
    Inject<EventCommandMap> events_;
    Inject<LocaleLogManager> log_;
    Inject<connection::ServerAuthModel> serverAuth_;
    Inject<user::ISignedInUser> user_;

    bool isPermissionAnswered_ = false;
    Ref<FileSaver> saver_;      // let go of in the end: its listeners keep this command
    std::size_t savedSize_ = 0; // of the log, which grows while it is written
};

} // namespace poker::foundation
