#pragma once

#include "connection/providers/AuthProvider.h"
#include "connection/session/AuthData.h"
#include "mvc/Injector.h"
#include "user/records/AuthContract.h"
#include "user/records/UserContracts.h"

namespace poker::connection {

// The session's requests. It can be made once the first connection has brought the providers.
class AuthService : public Object {
public:
    void auth(AuthData authData, const Responder<user::AuthContract>& responder, double timeOut) {
        authData.version = versionForServer(authData.version);
        provider->authUser(authData.toMessage()).addResponder(responder).timeOut(timeOut).execute();
    }
    void logout(const Responder<>& responder) { provider->logout().addResponder(responder).execute(); }
    void registerSession(const Text& globalUserId, const Responder<>& responder, double timeOut) {
        provider->registerSession(globalUserId, {}).addResponder(responder).timeOut(timeOut).execute();
    }
    void isUserOnline(const Text& globalUserId, const Responder<user::UserOnlineChangeContract>& responder,
                      double timeOut) {
        provider->isUserOnline(globalUserId).addResponder(responder).timeOut(timeOut).execute();
    }
    // Ids joined with ",".
    void getUsersOnlineList(const Text& globalUserIds,
                            const Responder<user::UsersListOnlineWrapperContract>& responder) {
        provider->getUsersOnlineList(globalUserIds).addResponder(responder).execute();
    }

private:
    Inject<AuthProvider> provider;
};

} // namespace poker::connection
