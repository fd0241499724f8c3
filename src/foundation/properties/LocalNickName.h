#pragma once

#include <string>

#include "kernel/Text.h"

namespace poker {
class ILogger;
}

namespace poker::foundation {

// The local id that the account settings stored for edition 4; none when there is none.
Text getRurer4LocalId();
void setRurer4LocalId(const Text& id);

// The name by which this installation signs its player in where nothing else names him. It is made at the
// first call and stored; two installations don't share one.
std::string installationNickName(ILogger& logger);

} // namespace poker::foundation
