#include "foundation/Wiring.h"

#include "theme/ApplicationModel.h"

namespace poker::theme {

void wire(foundation::Wiring& to) {
    to.classes.singletons<ApplicationModel>();
}

} // namespace poker::theme
