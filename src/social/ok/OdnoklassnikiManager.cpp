/*
 * Passes calls by name to the native OK extension and raises its status messages as events, the
 * level being the event's name and the code its text. One shared instance lives in slot() until
 * dispose() empties it.
 */
#include "social/ok/OdnoklassnikiManager.h"

#include "foundation/errors/Errors.h"

namespace poker::social {

namespace {

Ref<OdnoklassnikiManager>& slot() {
    static Ref<OdnoklassnikiManager> instance;
    return instance;
}

} // namespace

// Until this is replaced, the manager's constructor throws here and the slot stays empty, so a
// later getInstance() tries again.
std::function<Ref<ExtensionContext>(const std::string&)> ExtensionContext::create =
    [](const std::string& id) -> Ref<ExtensionContext> {
    throw foundation::EnvironmentError("The device has no " + id);
};

const Ref<OdnoklassnikiManager>& OdnoklassnikiManager::getInstance() {
    if (!slot()) slot() = make<OdnoklassnikiManager>();
    return slot();
}

void OdnoklassnikiManager::dispose() {
    slot() = nullptr;
}

OdnoklassnikiManager::OdnoklassnikiManager() {
    // getInstance() passes this test because it fills the slot after the constructor has returned.
    if (slot()) throw foundation::SingletonError("Singleton. Use getInstance()");
    context_ = ExtensionContext::create("com.zintrelpoker.ane.odnoklassniki");
    context_->status.add(bind(this, &OdnoklassnikiManager::onStatus));
}

void OdnoklassnikiManager::login(const Text& scope, const std::string& authType) {
    if (!OKAuthType::isValid(authType)) throw ArgumentError("Invalid auth type: " + authType);
    context_->call("login", {scope, authType});
}

void OdnoklassnikiManager::onStatus(const std::string& level, const std::string& code) {
    raise(OdnoklassnikiEvent::Name(EventType(std::string_view(level))), code);
}

} // namespace poker::social
