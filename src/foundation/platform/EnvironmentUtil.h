#pragma once

#include <string>

#include "kernel/Object.h"

namespace poker::foundation {

// Tells which flavour of the program is running: its release stage and its edition.
class EnvironmentUtil : public Object {
public:
    // "production", "test" or "dev".
    static std::string releaseStage();
    static bool isProductionEnvironment() { return instance()->readIsProductionEnvironment(); }
    static bool isTestEnvironment() { return instance()->readIsTestEnvironment(); }
    // The edition: 2, 3 or 4.
    static int gameVersionCode() { return instance()->readGameVersionCode(); }
    static bool isPoker2() { return gameVersionCode() == 2; }
    static bool isPoker3() { return gameVersionCode() == 3; }
    static bool isRurer4() { return gameVersionCode() == 4; }
    static std::string applicationName();
    // Year to second, 14 digits.
    static std::string buildTime();
    // The address of our project at the error-tracking service.
    static std::string errorTrackerDSN();
    static bool isIPhoneX();

    // Who answers. Replace it to imitate another flavour; none gives back the flavour that was built.
    static const Ref<EnvironmentUtil>& instance();
    static void setInstance(Ref<EnvironmentUtil> instance);

protected:
    virtual bool readIsProductionEnvironment() const;
    virtual bool readIsTestEnvironment() const;
    virtual int readGameVersionCode() const;
};

// A developer's stand-in for the application's version code, in test builds.
class Test {
public:
    static int versionCode() { return versionCode_; }
    static void setVersionCode(int code) {
        versionCode_ = code;
        isChangedVersionCode_ = true;
    }
    static bool isChangedVersionCode() { return isChangedVersionCode_; }

private:
    static inline int versionCode_ = 0;
    static inline bool isChangedVersionCode_ = false;
};

} // namespace poker::foundation
