/*
 * Registers the connection and device status services as singletons and binds the device status
 * interface.
 */
#include "foundation/Wiring.h"

#include "connection/ConnectionService.h"
#include "connection/network/DeviceStatusFactory.h"
#include "connection/network/DeviceStatusService.h"

namespace poker::connection {

void wire(foundation::Wiring& to) {
    to.classes.singletons<ConnectionService, DeviceStatusService>();
    // Passes the getter itself, so it isn't called on this line.
    to.classes.map<foundation::IDeviceStatusManager>().toInstance(&DeviceStatusFactory::getManager);
}

} // namespace poker::connection
