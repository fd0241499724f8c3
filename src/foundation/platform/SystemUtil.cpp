#include "foundation/platform/SystemUtil.h"

#include <algorithm>

#include "runtime/Capabilities.h"

namespace poker::foundation {

namespace {

bool names(std::string text, std::string_view upperCase) {
    std::transform(text.begin(), text.end(), text.begin(), [](unsigned char c) { return std::toupper(c); });
    return text.find(upperCase) != std::string::npos;
}

Ref<SystemUtil> theInstance;

// Follows the native stage.
class Activity : public Object {
public:
    static Activity& get() {
        static const Ref<Activity> activity = make<Activity>();
        return *activity;
    }

    void follow(Ref<Stage> stage) {
        if (const Ref<Stage> old = stage_.lock()) {
            old->unlisten(StageEvent::ACTIVATE, this, &Activity::onActivate);
            old->unlisten(StageEvent::DEACTIVATE, this, &Activity::onDeactivate);
        }
        stage_ = stage;
        if (!stage) return;
        stage->listen(StageEvent::ACTIVATE, this, &Activity::onActivate);
        stage->listen(StageEvent::DEACTIVATE, this, &Activity::onDeactivate);
    }

    Signal<bool> changed;
    bool isActive = true;

private:
    void onActivate() { set(true); }
    void onDeactivate() { set(false); }
    void set(bool active) {
        if (isActive == active) return;
        isActive = active;
        changed.dispatch(active);
    }

    Weak<Stage> stage_;
};

} // namespace

SystemUtil::SystemUtil() {
    const Capabilities& runtime = Capabilities::current();
    isWindows_ = names(runtime.os, "WINDOWS");
    isDesktopOS_ =
        names(runtime.version, "WIN") || names(runtime.version, "MAC") || names(runtime.version, "LNX");
    isRawAndroid_ = names(runtime.version, "AND");
    isRawIOS_ = names(runtime.version, "IOS");
    isAppRuntime_ = runtime.hasNativeApplication;
    isLocalPlayer_ = isDesktopOS_ && runtime.playerType != "PlugIn" && runtime.playerType != "ActiveX";
}

const Ref<SystemUtil>& SystemUtil::instance() {
    if (!theInstance) theInstance = make<SystemUtil>();
    return theInstance;
}

void SystemUtil::setInstance(Ref<SystemUtil> instance) {
    theInstance = std::move(instance);
}
void SystemUtil::setStage(Ref<Stage> stage) {
    Activity::get().follow(std::move(stage));
}
bool SystemUtil::isAppActive() {
    return Activity::get().isActive;
}

void SystemUtil::addChangeActiveListener(Callback<bool> listener) {
    if (listener) Activity::get().changed.add(std::move(listener));
}
void SystemUtil::removeChangeActiveListener(const Callback<bool>& listener) {
    Activity::get().changed.remove(listener);
}

} // namespace poker::foundation
