#pragma once

#include <span>
#include <string>

#include "kernel/Any.h"

namespace poker::foundation {

class LogMessageParser {
public:
    // Puts the parameters into the places that a template has for them: "Setting {0} is {1}". One after the
    // other, so a place that an earlier parameter's text brought along is filled too; places without a
    // parameter stay.
    static std::string parseMessage(const Any& message, std::span<const Any> params);
};

} // namespace poker::foundation
