#pragma once

#include <string>

#include "kernel/Text.h"

namespace poker {
class ILogger;
}

namespace poker::foundation {

class ApplicationProperties;

// The local id that the account settings stored for edition 4; none when there is none.
Text getRurer4LocalId();
void setRurer4LocalId(const Text& id);

// What a desktop signs its player in with. Where nothing names him, this installation has a name of its own:
// it is made once, and two installations don't share one.
void setLocalAccount(ApplicationProperties& properties, ILogger& logger);

} // namespace poker::foundation
