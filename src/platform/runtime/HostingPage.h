#pragma once

#include <map>
#include <string>
#include <vector>

#include "kernel/Callback.h"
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
    // None also where there is no page.
    static Text parameter(const std::string& name) {
        if (!current()) return {};
        const auto found = current()->parameters.find(name);
        return found == current()->parameters.end() ? Text() : Text(found->second);
    }

    // Calls a function of the page's script. Throws an Error when the page can't be reached.
    virtual Json call(std::string_view function, const std::vector<Json>& arguments) = 0;

    // What the page's script can call by this name.
    void addCallback(const std::string& name, Callback<const Json&> function) {
        callbacks_[name] = std::move(function);
    }
    void removeCallback(const std::string& name) { callbacks_.erase(name); }
    // The script has called it. Names that nobody has added are ignored.
    void onCall(const std::string& name, const Json& value) {
        const auto found = callbacks_.find(name);
        if (found == callbacks_.end()) return;
        const Callback<const Json&> function = found->second;
        function(value);
    }

private:
    std::map<std::string, Callback<const Json&>> callbacks_;
};

} // namespace poker
