#pragma once

namespace poker {
class ILogger;
}

namespace poker::foundation {

class ApplicationProperties;

// What a desktop signs its player in with. Where nothing names him, this installation has a name of its own:
// it is made once, and two installations don't share one. It stays his account whatever he calls himself.
void setLocalAccount(ApplicationProperties& properties, ILogger& logger);

} // namespace poker::foundation
