/*
 * Passes each report on to a function of the hosting page. The key must be set before install(),
 * which hands it over with the environment and the release; a key set later stays in this object
 * until install() runs again.
 */
#include "foundation/tracking/WebRavenTracker.h"

#include "kernel/Error.h"
#include "runtime/HostingPage.h"

namespace poker::foundation {

WebRavenTracker::WebRavenTracker(std::string environment, std::string release)
    : page_(HostingPage::current()), environment_(std::move(environment)), release_(std::move(release)) {
    if (!page_) throw Error("The page's error tracker can't be reached: no web page hosts the program");
}

void WebRavenTracker::install() {
    page_->call("RavenConfig",
                {apiKey_, Json::object({{"environment", environment_}, {"release", release_}})});
}

void WebRavenTracker::setUserValue(std::string_view field, const Json& value) {
    // A repeated value costs no call to the page.
    if (user_.has(field) && user_[field] == value) return;
    user_.set(field, value);
    // Sends all the fields gathered so far, not just the new one.
    page_->call("RavenSetUserContext", {user_});
}

void WebRavenTracker::log(const std::string& message) {
    page_->call("RavenCaptureException", {message});
}

} // namespace poker::foundation
