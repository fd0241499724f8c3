#pragma once

#include "kernel/Loop.h"

namespace poker {

// What the device knows of its network.
class NetworkInformation : public Object {
public:
    static const Ref<NetworkInformation>& current();
    ~NetworkInformation() override;

    // Whether an interface with a hardware address is up: loopback is no network.
    virtual bool isConnected() const;
    // Something about the interfaces or their addresses has changed.
    Signal<> changed;
    void startWatching();
    void stopWatching();

private:
    void onNotice();

    int socket_ = -1;
    Ref<Registration> watch_;
};

} // namespace poker
