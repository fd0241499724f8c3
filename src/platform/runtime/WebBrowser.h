#pragma once

#include <functional>
#include <string>

namespace poker {

// Shows a web page in the player's own browser. A test replaces it.
struct WebBrowser {
    // Throws an Error for anything but the address of a web page.
    static void open(const std::string& address);
    static std::function<void(const std::string& address)> show;
};

} // namespace poker
