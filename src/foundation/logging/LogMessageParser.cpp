#include "foundation/logging/LogMessageParser.h"

#include "kernel/Event.h"

namespace poker::foundation {

namespace {

std::string textOf(const Any& value) {
    const auto* event = dynamic_cast<const Event*>(value.object());
    if (!event) return value.text();
    std::string text(event->type());
    const auto* withData = dynamic_cast<const DataEvent*>(event);
    if (withData && !withData->data.isNone()) text += ", data: " + textOf(withData->data);
    return text;
}

} // namespace

std::string LogMessageParser::parseMessage(const Any& message, std::span<const Any> params) {
    std::string text = textOf(message);
    for (std::size_t i = 0; i < params.size(); ++i) {
        const std::string place = "{" + std::to_string(i) + "}";
        std::size_t at = text.find(place);
        if (at == std::string::npos) continue;
        const std::string value = textOf(params[i]);
        for (; at != std::string::npos; at = text.find(place, at + value.size()))
            text.replace(at, place.size(), value);
    }
    return text;
}

} // namespace poker::foundation
