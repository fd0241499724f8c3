#pragma once

#include <concepts>
#include <cstdint>
#include <optional>
#include <string>
#include <string_view>
#include <vector>

namespace poker {

// A record or value that may be none.
template <class T>
using Maybe = std::optional<T>;

// Text that may be none. None reads as an empty text everywhere, but does not equal one.
class Text : public std::string {
public:
    Text() noexcept = default;
    Text(std::nullptr_t) noexcept {}
    Text(std::nullopt_t) noexcept {}
    Text(const char* text) : std::string(text ? text : ""), present_(text != nullptr) {}
    Text(std::string text) noexcept : std::string(std::move(text)), present_(true) {}
    Text(std::string_view text) : std::string(text), present_(true) {}

    bool isNone() const noexcept { return !present_ && empty(); }

    friend bool operator==(const Text& a, const Text& b) noexcept {
        return a.isNone() == b.isNone() && std::string_view(a) == std::string_view(b);
    }
    template <class S>
        requires(std::convertible_to<const S&, std::string_view> && !std::same_as<S, Text>)
    friend bool operator==(const Text& a, const S& b) noexcept {
        return !a.isNone() && std::string_view(a) == std::string_view(b);
    }
    friend bool operator==(const Text& a, std::nullptr_t) noexcept { return a.isNone(); }

private:
    bool present_ = false;
};

// A list that may be none: an answer without the list differs from one with an empty list.
template <class T>
class List : public std::vector<T> {
public:
    List() noexcept = default;
    List(std::nullptr_t) noexcept {}
    List(std::initializer_list<T> items) : std::vector<T>(items), present_(true) {}
    List(std::vector<T> items) noexcept : std::vector<T>(std::move(items)), present_(true) {}

    bool isNone() const noexcept { return !present_ && this->empty(); }
    void clear() noexcept {
        std::vector<T>::clear();
        present_ = true;
    }

private:
    bool present_ = false;
};

template <class T>
bool operator==(const List<T>& a, const List<T>& b) {
    return a.isNone() == b.isNone() &&
           static_cast<const std::vector<T>&>(a) == static_cast<const std::vector<T>&>(b);
}

} // namespace poker

template <>
struct std::hash<poker::Text> : std::hash<std::string> {};
