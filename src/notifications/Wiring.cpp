#include "foundation/Wiring.h"

#include "notifications/NotificationService.h"

namespace poker::notifications {

void wire(foundation::Wiring& to) {
    to.classes.map<NotificationService>().toEagerSingleton(); // it listens
}

} // namespace poker::notifications
