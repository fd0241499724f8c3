/*
 * Holds the program's single error tracker and chooses its kind on first use. Only a web launch
 * outside the app runtime gets the one that reports through the page; otherwise calls go to the
 * debug output.
 */
#include "foundation/tracking/ErrorTrackerFactory.h"

#include "foundation/platform/EnvironmentUtil.h"
#include "foundation/platform/SystemUtil.h"
#include "foundation/tracking/NullErrorTracker.h"
#include "foundation/tracking/WebRavenTracker.h"
#include "runtime/Capabilities.h"

namespace poker::foundation {

namespace {

Ref<IErrorTracker> theManager;

Ref<IErrorTracker> makeTracker() {
    if (SystemUtil::isAppRuntime() || !SystemUtil::webLaunch()) return make<NullErrorTracker>();
    const auto tracker = make<WebRavenTracker>(EnvironmentUtil::releaseStage(), EnvironmentUtil::buildTime());
    // The key comes before install(), which passes it to the page.
    tracker->setApiKey(EnvironmentUtil::errorTrackerDSN());
    tracker->install();
    const Capabilities& runtime = Capabilities::current();
    tracker->setUserValue("buildDate", EnvironmentUtil::buildTime());
    tracker->setUserValue("playerType", runtime.playerType);
    tracker->setUserValue("version", runtime.version);
    tracker->setUserValue("os", runtime.os);
    tracker->setUserValue("isDebugger", runtime.isDebugger);
    return tracker;
}

} // namespace

const Ref<IErrorTracker>& ErrorTrackerFactory::getManager() {
    // If making the tracker throws, the variable stays empty and the next call tries again. The
    // result refers to the variable itself, so a kept reference sees a later setManager().
    if (!theManager) theManager = makeTracker();
    return theManager;
}

void ErrorTrackerFactory::setManager(Ref<IErrorTracker> manager) {
    theManager = std::move(manager);
}

} // namespace poker::foundation
