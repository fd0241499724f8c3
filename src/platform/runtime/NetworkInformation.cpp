#include "runtime/NetworkInformation.h"

#include <ifaddrs.h>
#include <linux/if_packet.h>
#include <linux/netlink.h>
#include <linux/rtnetlink.h>
#include <net/if.h>
#include <poll.h>
#include <sys/socket.h>
#include <unistd.h>

#include <algorithm>

namespace poker {

const Ref<NetworkInformation>& NetworkInformation::current() {
    static const Ref<NetworkInformation> instance = make<NetworkInformation>();
    return instance;
}

NetworkInformation::~NetworkInformation() {
    stopWatching();
}

bool NetworkInformation::isConnected() const {
    ifaddrs* interfaces = nullptr;
    if (getifaddrs(&interfaces) != 0) return false;
    bool isFound = false;
    for (const ifaddrs* each = interfaces; each && !isFound; each = each->ifa_next) {
        if (!each->ifa_addr || each->ifa_addr->sa_family != AF_PACKET || !(each->ifa_flags & IFF_RUNNING))
            continue;
        const auto* hardware = reinterpret_cast<const sockaddr_ll*>(each->ifa_addr);
        isFound = std::any_of(hardware->sll_addr, hardware->sll_addr + std::min<int>(hardware->sll_halen, 8),
                              [](unsigned char byte) { return byte != 0; });
    }
    freeifaddrs(interfaces);
    return isFound;
}

void NetworkInformation::startWatching() {
    if (socket_ >= 0) return;
    socket_ = ::socket(AF_NETLINK, SOCK_RAW | SOCK_NONBLOCK | SOCK_CLOEXEC, NETLINK_ROUTE);
    if (socket_ < 0) return; // without notices the network counts as it is now
    sockaddr_nl address{};
    address.nl_family = AF_NETLINK;
    address.nl_groups = RTMGRP_LINK | RTMGRP_IPV4_IFADDR | RTMGRP_IPV6_IFADDR;
    if (::bind(socket_, reinterpret_cast<const sockaddr*>(&address), sizeof address) != 0)
        return stopWatching();
    watch_ = Loop::current().watch(socket_, POLLIN, poker::bind(this, &NetworkInformation::onNotice));
}

void NetworkInformation::stopWatching() {
    if (watch_) watch_->remove();
    watch_ = nullptr;
    if (socket_ >= 0) ::close(std::exchange(socket_, -1));
}

void NetworkInformation::onNotice() {
    char notice[8192];
    while (::recv(socket_, notice, sizeof notice, 0) >
           0) { // what it says is read from the interfaces themselves
    }
    changed.dispatch();
}

} // namespace poker
