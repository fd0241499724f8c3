#include "application/Features.h"

#include "player/user/UserApplicationModel.h"
#include "theme/ApplicationModel.h"

// The subsystems of the program, a line each. A view with several mediators gets them in this order.
// clang-format off
#define FEATURES(feature) \
    feature(foundation) \
    feature(connection) \
    feature(assets) \
    feature(controls) \
    feature(popup) \
    feature(theme) \
    feature(notifications) \
    feature(ads) \
    feature(player) \
    feature(social) \
    feature(chat) \
    feature(table) \
    feature(profile) \
    feature(bonus) \
    feature(video) \
    feature(tourney) \
    feature(game) \
    feature(market) \
    feature(lobby) \
    feature(guide) \
    feature(settings) \
    feature(inbox) \
    feature(session) \
    feature(application)
// clang-format on

#define DECLARE(name)                  \
    namespace poker::name {            \
    void wire(foundation::Wiring& to); \
    }
FEATURES(DECLARE)

namespace poker::application {

Ref<foundation::Looks> wireFeatures(Context& context) {
    const auto looks = make<foundation::Looks>();
    context.injector().map<foundation::Looks>().toValue(looks);
    foundation::Wiring to{context.injector(), *context.get<EventCommandMap>(), *context.get<MediatorMap>(),
                          *looks};
#define WIRE(name) name::wire(to);
    FEATURES(WIRE)
    return looks;
}

void startFeatures(Injector& injector) {
    injector.get<theme::ApplicationModel>();
    injector.get<player::UserApplicationModel>();
    injector.makeEagerSingletons();
}

} // namespace poker::application
