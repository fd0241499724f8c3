#pragma once

#include "kernel/Json.h"
#include "kernel/Object.h"

namespace poker::foundation {

// The native half of the extension, on the device.
class IAndroidDevice {
public:
    virtual ~IAndroidDevice() = default;
    // None when the device has no answer.
    virtual Json call(const std::string& operation, const Text& argument) = 0;
};

// What only an Android device can tell. Ask SystemUtil::isAndroid() first: elsewhere every call throws an
// EnvironmentError. A text that the device does not give is none.
class AndroidExtension {
public:
    // The API level, one of Android::VERSION_CODES. Asked for once.
    static int sdkInt();

    static Text getAndroidID() { return askText("getAndroidID"); }
    static Text getAccountIdentity() { return askText("getAccountIdentity"); }
    static Text getSerialNumber() { return askText("getSerialNumber"); }
    static Text getDeviceImei() { return askText("getDeviceImei"); }
    static Text getDistributionAppStoreName() { return askText("getDistributionAppStoreName"); }
    // Whether another application plays music.
    static bool isMusicActive() { return askFlag("isMusicActive"); }
    static bool isNetworkConnected() { return askFlag("isNetworkConnected"); }
    // Opens a page of the device's store.
    static void openMarket(const Text& link) { ask("openMarket", link); }

    // Set by the program for Android, and by tests.
    static void setDevice(Ref<IAndroidDevice> device);

private:
    static Json ask(const char* operation, const Text& argument = {});
    static Text askText(const char* operation);
    static bool askFlag(const char* operation);
};

} // namespace poker::foundation
