#include "social/facebook/FacebookExtension.h"

#include "foundation/errors/Errors.h"
#include "foundation/promises/Promises.h"

namespace poker::social {

namespace {

Ref<Error> missing() {
    return make<foundation::EnvironmentError>("The device has no Facebook");
}

} // namespace

Promise<FacebookAccessToken> FacebookExtension::openSession(const std::vector<Text>&) {
    return foundation::rejected<FacebookAccessToken>(missing());
}
Promise<> FacebookExtension::closeSession() {
    return foundation::fulfilled();
}
Promise<> FacebookExtension::share(const FacebookLink&) {
    return foundation::rejected(missing());
}

} // namespace poker::social
