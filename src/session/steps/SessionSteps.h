#pragma once

#include "connection/messaging/RequestCommand.h"
#include "player/user/records/AuthContract.h"

namespace poker::foundation {
class IErrorTracker;
}
namespace poker::connection {
class ConnectionService;
struct AuthData;
} // namespace poker::connection
namespace poker::player {
class ISignedInUser;
}
namespace poker::social {
class IAccountManager;
class ISocialService;
} // namespace poker::social

// The steps that open a server session, in this order. Each carries a ServerError when it fails.
namespace poker::session {

class AuthService;
class RemoteService;
class ServerAuthModel;

// A step that the server may refuse for a while, as when it restarts. With the payload "isPatient" it is then
// asked again until the time-out is over.
class RefusableCommand : public foundation::AsyncCommand {
public:
    void execute() override;

protected:
    virtual void ask() = 0;
    void onRefused(const Ref<Error>& error);
    // The error that the command ends with when the server has refused to the end.
    virtual Any failure(const Error& error) const = 0;
    // Milliseconds for the next try. A patient command begins with short ones, on new connections: on a dead
    // one TCP would retransmit less and less often.
    double nextTimeOut();

    Inject<ILogger> logger;
    Inject<RemoteService> remote;

private:
    InjectValue<bool, OPTIONAL> isPatient{"isPatient"};
    double end_ = 0;
    int questions_ = 0;
};

// Asks for the reply queue.
class PrepareRemoteServiceCommand final : public RefusableCommand {
private:
    void ask() override;
    Any failure(const Error& error) const override;
    Inject<social::ISocialService> social;
};

class ServerConnectCommand final : public RefusableCommand {
public:
    // The attempt ends with it.
    void cancel() override;

private:
    void ask() override;
    Any failure(const Error& error) const override;
};

// Signs in with the social account.
class ServerAuthCommand final : public connection::RequestCommand<player::AuthContract> {
public:
    void executeInternal() override;

private:
    void onResult(const player::AuthContract* answer) override;
    // Only an answer can refuse the account.
    void onError(const connection::OperationError& error) override;
    void onTimeOut() override;
    Any failure() const override;
    void fail(int errorID);
    connection::AuthData signIn() const;

    Inject<social::ISocialService> social;
    Inject<social::IAccountManager, OPTIONAL> accounts;
    Inject<AuthService> auth;
    Inject<ServerAuthModel> model;
    Inject<connection::ConnectionService> connection;
    Inject<foundation::IErrorTracker, OPTIONAL> tracker;
};

class ServerRegisterCommand final : public connection::RequestCommand<> {
public:
    void execute() override;
    void executeInternal() override;

private:
    void onResult(const Json*) override;
    Any failure() const override;

    Inject<AuthService> auth;
    Inject<ServerAuthModel> model;
    Inject<player::ISignedInUser> user;
};

} // namespace poker::session
