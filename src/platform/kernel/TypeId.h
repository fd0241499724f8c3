#pragma once

#include <string_view>

namespace poker {

struct TypeInfo {
    std::string_view qualifiedName;

    // Without namespaces, as log lines show it.
    constexpr std::string_view name() const {
        std::size_t depth = 0;
        for (std::size_t i = qualifiedName.size(); i > 0; --i) {
            const char c = qualifiedName[i - 1];
            if (c == '>') ++depth;
            if (c == '<') --depth;
            if (c == ':' && depth == 0) return qualifiedName.substr(i);
        }
        return qualifiedName;
    }
};

// Identifies a type at run time; works for types that are only declared.
using TypeId = const TypeInfo*;

namespace detail {
template <class T>
constexpr std::string_view qualifiedNameOf() {
    const std::string_view text = __PRETTY_FUNCTION__;
    const std::size_t start = text.find("T = ") + 4;
    return text.substr(start, text.find_first_of(";]", start) - start);
}
template <class T>
inline constexpr TypeInfo typeInfo{qualifiedNameOf<T>()};
} // namespace detail

template <class T>
constexpr TypeId typeId() {
    return &detail::typeInfo<T>;
}

// The same for the run-time class of an object: without namespaces, and with them.
std::string_view classNameOf(const std::type_info& type);
std::string_view qualifiedNameOf(const std::type_info& type);

} // namespace poker
