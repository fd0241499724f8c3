#include "runtime/Folders.h"

#include <pwd.h>
#include <unistd.h>

#include <cstdlib>
#include <fstream>

#include "runtime/Capabilities.h"

namespace poker {

namespace {

using std::filesystem::path;

path homeFolder() {
    if (const char* home = std::getenv("HOME"); home && *home) return home;
    const passwd* user = getpwuid(getuid());
    return user ? user->pw_dir : "/";
}

// Relative paths in these variables are to be ignored.
path folderOf(const char* variable, const path& otherwise) {
    const char* value = std::getenv(variable);
    return value && *value == '/' ? path(value) : otherwise;
}

// The desktop's name depends on the user's language: XDG_DESKTOP_DIR="$HOME/Schreibtisch"
path desktopFolder(const path& home) {
    const std::string entry = "XDG_DESKTOP_DIR=\"";
    const std::string homeVariable = "$HOME/";
    std::ifstream folders(folderOf("XDG_CONFIG_HOME", home / ".config") / "user-dirs.dirs");
    for (std::string line; std::getline(folders, line);) {
        if (!line.starts_with(entry) || !line.ends_with('"')) continue;
        const std::string value = line.substr(entry.size(), line.size() - entry.size() - 1);
        return value.starts_with(homeVariable) ? home / value.substr(homeVariable.size()) : path(value);
    }
    return home / "Desktop";
}

} // namespace

Folders& Folders::current() {
    static Folders folders = [] {
        const path home = homeFolder();
        return Folders{.storage = folderOf("XDG_DATA_HOME", home / ".local/share") /
                                  Capabilities::current().applicationID,
                       .desktop = desktopFolder(home)};
    }();
    return folders;
}

} // namespace poker
