#include "application/SaveLogToFileCommand.h"

#include "foundation/device/AndroidExtension.h"
#include "foundation/files/Application.h"
#include "foundation/files/FileSaver.h"
#include "foundation/files/FileSystemPermission.h"
#include "foundation/format/DateTimeFormatter.h"
#include "foundation/logging/LocaleLogManager.h"
#include "foundation/logging/Redaction.h"
#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "kernel/Loop.h"
#include "player/user/ISignedInUser.h"
#include "runtime/Capabilities.h"
#include "runtime/Files.h"
#include "runtime/Folders.h"
#include "runtime/Toast.h"
#include "session/ServerAuthModel.h"

namespace poker::application {

namespace {

using foundation::EnvironmentUtil;

// A device that won't ask the player never answers either.
constexpr double PERMISSION_TIME_OUT = 60000;

void showToast(const std::string& text) {
    Toast::current()->show(text);
}

// The day stands before the month: 2019_07_03__14_05_09 is the 7th of March.
std::string localStamp(double date) {
    return foundation::DateTimeFormatter::patternFormat(date, "yyyy_dd_MM__HH_mm_ss");
}

std::string joined(const std::vector<std::string>& items) {
    std::string text;
    for (const std::string& item : items)
        text += (text.empty() ? "" : ",") + item;
    return text;
}

} // namespace

void SaveLogToFileCommand::execute() {
    logger_->debug("execute");
    if (!log_->isSaveEnable()) {
        showToast("Logs isEnable = false");
        dispatchComplete(true);
    } else if (foundation::SystemUtil::isAppRuntime() &&
               !foundation::FileSystemPermission::isPermissionGranted()) {
        requestPermission();
    } else {
        save();
    }
}

void SaveLogToFileCommand::requestPermission() {
    Loop::current().after(PERMISSION_TIME_OUT, bind(this, &SaveLogToFileCommand::onPermissionTimeOut));
    foundation::FileSystemPermission::requestPermission()->addOnce(
        bind(this, &SaveLogToFileCommand::onPermission));
}

void SaveLogToFileCommand::onPermission(const Text& status) {
    isPermissionAnswered_ = true;
    if (status == foundation::PermissionStatus::GRANTED) {
        save();
    } else {
        dispatchComplete(false);
    }
}

void SaveLogToFileCommand::onPermissionTimeOut() {
    if (isPermissionAnswered_) return;
    foundation::FileSystemPermission::removeRequestPermissionListener(
        bind(this, &SaveLogToFileCommand::onPermission));
    dispatchComplete(false);
}

void SaveLogToFileCommand::save() {
    try {
        const std::string stamp = localStamp(foundation::LocaleLogManager::currentDate());
        const std::filesystem::path folder = Folders::current().desktop / "zo-log";
        const std::string name =
            "ZOMobile" + std::to_string(EnvironmentUtil::gameVersionCode()) + "Log_" + stamp + ".txt";
        std::string text = content(stamp);
        savedSize_ = log_->localeCache().size();
        makeFolder(folder);
        saver_ = make<foundation::FileSaver>();
        saver_->listen(foundation::FileSaver::COMPLETE, this, &SaveLogToFileCommand::onSaved);
        saver_->listen(foundation::FileSaver::ERROR, this, &SaveLogToFileCommand::onSaveError);
        saver_->save(folder / name, std::move(text));
    } catch (...) {
        const Ref<Error> error = currentError();
        showToast("Logs save error: " + error->message());
        logger_->error(error);
        dispatchComplete(false);
    }
}

void SaveLogToFileCommand::onSaved() {
    saver_ = nullptr;
    showToast("Logs save complete");
    log_->clearCache(savedSize_);
    logger_->debug("Complete save log to file..");
    dispatchComplete(true);
}

void SaveLogToFileCommand::onSaveError(const Ref<Error>&, DataEvent& event) {
    saver_ = nullptr;
    showToast("Logs save error, type: " + std::string(event.type()));
    logger_->error("Async error save logs: {0}", Ref<Event>(&event));
    dispatchComplete(false);
}

std::string SaveLogToFileCommand::content(const std::string& stamp) const {
    const Capabilities& runtime = Capabilities::current();
    const std::pair<const char*, std::string> header[] = {
        {"logFile", stamp},
        {"UserName", user_->nickName()},
        {"GUID", serverAuth_->globalUserId()},
        {"BuildTimeStamp", EnvironmentUtil::buildTime()},
        {"ReleaseStage", EnvironmentUtil::releaseStage()},
        {"GameVersionCode", std::to_string(EnvironmentUtil::gameVersionCode())},
        {"Capabilities.os", runtime.os},
        {"Capabilities.version", runtime.version},
        {"Capabilities.playerType", runtime.playerType},
        {"Capabilities.isDebugger", runtime.isDebugger ? "true" : "false"},
        {"Capabilities.language", runtime.language},
        {"Capabilities.languages", joined(runtime.languages)},
        {"App version", foundation::Application::versionNumber()},
        {"ApplicationID", foundation::Application::applicationID()},
        {"VersionSDK", foundation::SystemUtil::isAndroid()
                           ? std::to_string(foundation::AndroidExtension::sdkInt())
                           : "none"},
    };
    std::string text;
    for (const auto& [name, value] : header)
        text.append(name).append(": ").append(value).append("\n");
    text.append(43, '-').append("\n");
    // Once more: a secret may have become known after its line was written.
    return foundation::redacted(text + log_->localeCache());
}

} // namespace poker::application
