#pragma once

#include "connection/ConnectionService.h"
#include "foundation/commands/SequenceMacro.h"
#include "session/KeepAliveService.h"

namespace poker::connection {
class DeviceStatusService;
}

namespace poker::session {

class RemoteService;

// Tells the server that the player leaves. How that goes is only logged.
class LogoutService : public Object {
public:
    void logout();

private:
    Inject<ILogger> logger;
    Inject<connection::ConnectionService> connection;
    Inject<Injector> injector;
};

// Ends the connection; with a logout, unless the payload "isWithoutLogout" is true.
class ServerDisconnectCommand final : public Command {
public:
    void execute() override;

private:
    Inject<RemoteService> remote;
    Inject<LogoutService> logout;
    Inject<ILogger> logger;
    Inject<KeepAliveService> keepAlive;
    InjectValue<bool, OPTIONAL> isWithoutLogout{"isWithoutLogout"};
};

// After the server has ended the session. The player stays disconnected until he starts again.
class DestroySessionCommand final : public foundation::SequenceMacro {
public:
    void prepare() override { add<ServerDisconnectCommand>(); }
    void execute() override;

private:
    Inject<ILogger> logger;
    Inject<EventCommandMap> events;
    Inject<connection::DeviceStatusService> device;
};

class IsServerConnectedGuard : public Object {
public:
    bool approve() const { return connection->isConnected(); }

private:
    Inject<connection::ConnectionService> connection;
};

} // namespace poker::session
