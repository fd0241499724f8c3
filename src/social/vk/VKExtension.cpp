#include "social/vk/VKExtension.h"

#include "foundation/errors/Errors.h"
#include "foundation/promises/Promises.h"

namespace poker::social {

namespace {

Ref<Error> missing() {
    return make<foundation::EnvironmentError>("The device has no VK");
}

} // namespace

void VKExtension::initialize(const Text&) {
    throw foundation::EnvironmentError("The device has no VK");
}
Promise<VKAccessToken> VKExtension::authorize(const std::vector<Text>&) {
    return foundation::rejected<VKAccessToken>(missing());
}
Promise<Text> VKExtension::share(const VKShare&) {
    return foundation::rejected<Text>(missing());
}

} // namespace poker::social
