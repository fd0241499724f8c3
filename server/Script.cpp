#include "Script.h"

namespace poker::server {

Script takeFrom(std::vector<Script>& scripts, const std::string& name) {
    for (auto script = scripts.begin(); script != scripts.end(); ++script) {
        const bool isPicture = name.starts_with('/') && script->method.find('/') != std::string::npos;
        if (isPicture ? name.find(script->method) == std::string::npos : name != script->method) continue;
        const Script chosen = *script;
        if (script->times > 0 && --script->times == 0) scripts.erase(script);
        return chosen;
    }
    return {};
}

} // namespace poker::server
