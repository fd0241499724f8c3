#include "runtime/WebBrowser.h"

#include <SDL.h>

#include "kernel/Error.h"

namespace poker {

std::function<void(const std::string&)> WebBrowser::show = [](const std::string& address) {
    if (SDL_OpenURL(address.c_str()) != 0) throw Error("No browser for " + address + ": " + SDL_GetError());
};

void WebBrowser::open(const std::string& address) {
    if (!address.starts_with("https://") && !address.starts_with("http://"))
        throw Error("No web page: " + address);
    show(address);
}

} // namespace poker
