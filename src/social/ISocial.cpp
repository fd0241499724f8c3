#include "social/ISocial.h"

#include "foundation/errors/Errors.h"

namespace poker::social {

namespace {

template <class T>
Promise<T> answer(T value) {
    const auto end = make<Deferred<T>>();
    end->resolve(std::move(value));
    return end->promise();
}

[[noreturn]] void refuse() {
    throw foundation::EnvironmentError("Not implemented on this platform");
}

} // namespace

Promise<bool> ISocial::groupIsMember(const Text&) {
    return answer(false);
}
Promise<std::vector<Text>> ISocial::getMyFriends() {
    return answer(std::vector<Text>());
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
