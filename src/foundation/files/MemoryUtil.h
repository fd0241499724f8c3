#pragma once

#include <string>
#include <vector>

#include "kernel/Loop.h"

namespace poker::foundation {

struct ConsoleLogger {
    // Writes to the debug console.
    static void log(std::string_view message);
};

// A debug aid: tells when the objects end that it was given to track.
class MemoryUtil final : public Object {
public:
    static MemoryUtil& getInstance();

    // Who gets the messages: at first the debug output.
    void setLogger(Callback<std::string_view> logger) { logger_ = std::move(logger); }
    // Without a label, the object's own text stands for it.
    void track(Object* object, std::string label = "");
    void log(std::string_view message) { logger_(message); }
    // Reports at once what the next tick would.
    void collect();

private:
    struct Tracked {
        Weak<Object> object;
        std::string label;
    };

    MemoryUtil();
    friend Ref<MemoryUtil> poker::make<MemoryUtil>();
    void check();
    std::string countText() const;

    std::vector<Tracked> tracked_;
    Callback<std::string_view> logger_;
    Timer timer_{2000};
};

} // namespace poker::foundation
