#pragma once

#include <map>
#include <string>
#include <vector>

#include "kernel/Json.h"
#include "kernel/Object.h"

namespace poker {

// The web page around a build that runs inside one.
class HostingPage : public Object {
public:
    // None outside a web page.
    static Ref<HostingPage>& current() {
        static Ref<HostingPage> page;
        return page;
    }

    // What the page passed in at the start. The values hold credentials: never log them.
    using Parameters = std::map<std::string, std::string>;
    Parameters parameters;

    // Calls a function of the page's script. Throws an Error when the page can't be reached.
    virtual Json call(std::string_view function, const std::vector<Json>& arguments) = 0;
};

} // namespace poker
