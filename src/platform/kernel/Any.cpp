#include "kernel/Any.h"

#include <cmath>

#include "kernel/Error.h"
#include "kernel/Number.h"

namespace poker {

std::string Any::text() const {
    if (isNone()) return "null";
    if (const Text* text = find<Text>()) return *text;
    if (const Json* value = find<Json>(); value && value->isText()) return value->text();
    if (Object* found = object()) {
        const auto* error = dynamic_cast<const Error*>(found);
        return error ? error->text() : "[object " + std::string(classNameOf(typeid(*found))) + "]";
    }
    return operations_->info ? json() : "[" + std::string(type()->name()) + "]";
}

std::string Any::json() const {
    std::string text;
    JsonWriter writer(text);
    if (operations_ && operations_->info) {
        detail::writeValue(writer, *operations_->info, value());
    } else {
        writer.none();
    }
    return text;
}

double Any::number() const {
    if (!operations_ || !operations_->info) return NaN;
    switch (operations_->info->kind) {
        case ValueKind::BOOL: return *static_cast<const bool*>(value()) ? 1 : 0;
        case ValueKind::INT32: return *static_cast<const std::int32_t*>(value());
        case ValueKind::UINT32: return *static_cast<const std::uint32_t*>(value());
        case ValueKind::REAL: return *static_cast<const double*>(value());
        case ValueKind::TEXT: return Json(std::string_view(*static_cast<const Text*>(value()))).number();
        case ValueKind::JSON: return static_cast<const Json*>(value())->number();
        default: return NaN;
    }
}

void Any::throwWrongType(TypeId wanted) const {
    throw Error("A value of type " + std::string(wanted->name()) + " is expected, not " +
                std::string(isNone() ? "none" : type()->name()));
}

} // namespace poker
