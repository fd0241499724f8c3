#pragma once

#include "kernel/Signal.h"
#include "runtime/Stage.h"

namespace poker::foundation {

// Tells where the program runs, and whether it is in front. Every choice between platforms asks here.
class SystemUtil : public Object {
public:
    static bool isWindowsOS() { return instance()->readIsWindowsOS(); }
    static bool isDesktopOS() { return instance()->readIsDesktopOS(); }
    static bool isAppRuntime() { return instance()->readIsAppRuntime(); }
    static bool isLocalPlayer() { return instance()->readIsLocalPlayer(); }
    static bool isAppEmulator() { return instance()->readIsAppEmulator(); }
    static bool isDesktop() { return instance()->readIsDesktop(); }
    static bool isAndroid() { return instance()->readIsAndroid(); }
    static bool isIOS() { return instance()->readIsIOS(); }
    static bool isMobile() { return isAndroid() || isIOS(); }
    static bool webLaunch() { return instance()->readWebLaunch(); }

    // Who answers the flags. Replace it to imitate a platform; none gives back the answers of the runtime.
    static const Ref<SystemUtil>& instance();
    static void setInstance(Ref<SystemUtil> instance);

    // The native stage whose activation is followed.
    static void setStage(Ref<Stage> stage);
    static bool isAppActive();
    // Listeners take the new state, or nothing. One is held once.
    static void addChangeActiveListener(Callback<bool> listener);
    static void removeChangeActiveListener(const Callback<bool>& listener);

    SystemUtil();

protected:
    virtual bool readIsWindowsOS() const { return isWindows_; }
    virtual bool readIsDesktopOS() const { return isDesktopOS_; }
    virtual bool readIsAppRuntime() const { return isAppRuntime_; }
    virtual bool readIsLocalPlayer() const { return isLocalPlayer_; }
    virtual bool readIsAppEmulator() const { return isAppRuntime_ && isWindows_; }
    virtual bool readIsDesktop() const { return readIsDesktopOS() || readIsAppEmulator(); }
    virtual bool readIsAndroid() const { return isRawAndroid_ && !readIsAppEmulator(); }
    virtual bool readIsIOS() const { return isRawIOS_ && !readIsAppEmulator(); }
    virtual bool readWebLaunch() const { return readIsDesktopOS() && !readIsLocalPlayer(); }

private:
    bool isWindows_;
    bool isDesktopOS_;
    bool isRawAndroid_;
    bool isRawIOS_;
    bool isAppRuntime_;
    bool isLocalPlayer_;
};

} // namespace poker::foundation
