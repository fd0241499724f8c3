#pragma once

#include "kernel/Record.h"

namespace poker {

namespace detail {
std::string encodeObject(const ValueInfo& type, const void* value);
void decodeObject(std::string_view bytes, const ValueInfo& type, void* value);
} // namespace detail

// The AMF 3 form of one value: a Boolean, a number, a text, or a record. A record is stored as an
// externalizable object under its class's name: its fields in order, big-endian, a text with its length in 16
// bits.
template <detail::Describable T>
std::string encodeObject(const T& value) {
    return detail::encodeObject(detail::ValueInfoOf<T>::info, &value);
}

// Throws an Error on bytes that hold no such value. A record may have a check() that refuses what it read.
template <detail::Describable T>
T decodeObject(std::string_view bytes) {
    T value{};
    detail::decodeObject(bytes, detail::ValueInfoOf<T>::info, &value);
    if constexpr (requires { value.check(); }) value.check();
    return value;
}

} // namespace poker
