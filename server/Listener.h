#pragma once

#include "kernel/Callback.h"
#include "kernel/Loop.h"

namespace poker::server {

// A port of this machine, where nobody else gets in.
class Listener : public Object {
public:
    // Port 0: any free one. Whoever hears of a connection owns its socket.
    Listener(int port, Callback<int> onConnection);
    ~Listener() override;

    int port() const noexcept { return port_; }
    // Until then, callers wait at the door.
    void open();

private:
    void accept();

    Callback<int> onConnection_;
    int socket_;
    int port_;
    Ref<Registration> watch_;
};

} // namespace poker::server
