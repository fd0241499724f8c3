#include "social/ISocial.h"

#include "foundation/errors/Errors.h"
#include "foundation/promises/Promises.h"

namespace poker::social {

namespace {

[[noreturn]] void refuse() {
    throw foundation::EnvironmentError("Not implemented on this platform");
}

} // namespace

Promise<bool> ISocial::groupIsMember(const Text&) {
    return foundation::fulfilled<bool>(false);
}
Promise<std::vector<Text>> ISocial::getMyFriends() {
    return foundation::fulfilled<std::vector<Text>>(std::vector<Text>());
}
WallPostBuilder& ISocial::wallPostBuilder() {
    refuse();
}
Promise<> ISocial::wallPost(const WallPost&) {
    refuse();
}
void ISocial::wallPostInviteFriend(const WallPost&) {
    refuse();
}

} // namespace poker::social
