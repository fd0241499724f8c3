#pragma once

#include "connection/providers/AuthProvider.h"
#include "connection/records/AuthData.h"
#include "mvc/Injector.h"
#include "player/user/records/AuthContract.h"
#include "player/user/records/UserContracts.h"

namespace poker::session {

// The session's requests. It can be made once the first connection has brought the providers.
class AuthService : public Object {
public:
    void auth(connection::AuthData authData, const connection::Responder<player::AuthContract>& responder,
              double timeOut) {
        authData.version = connection::versionForServer(authData.version);
        provider->authUser(authData.toMessage()).addResponder(responder).timeOut(timeOut).execute();
    }
    void logout(const connection::Responder<>& responder) {
        provider->logout().addResponder(responder).execute();
    }
    void registerSession(const Text& globalUserId, const connection::Responder<>& responder, double timeOut) {
        provider->registerSession(globalUserId, {}).addResponder(responder).timeOut(timeOut).execute();
    }
    void isUserOnline(const Text& globalUserId,
                      const connection::Responder<player::UserOnlineChangeContract>& responder,
                      double timeOut) {
        provider->isUserOnline(globalUserId).addResponder(responder).timeOut(timeOut).execute();
    }
    // Ids joined with ",".
    void getUsersOnlineList(const Text& globalUserIds,
                            const connection::Responder<player::UsersListOnlineWrapperContract>& responder) {
        provider->getUsersOnlineList(globalUserIds).addResponder(responder).execute();
    }

private:
    Inject<connection::AuthProvider> provider;
};

} // namespace poker::session
