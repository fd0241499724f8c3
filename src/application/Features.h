#pragma once

#include "foundation/Wiring.h"

namespace poker::application {

// Adds the rows of all subsystems, and answers how they dress their controls. Nothing is made yet.
Ref<foundation::Looks> wireFeatures(Context& context);
// Makes what must be there from the first moment.
void startFeatures(Injector& injector);

} // namespace poker::application
