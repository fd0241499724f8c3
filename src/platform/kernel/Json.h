#pragma once

#include <map>
#include <string>
#include <string_view>
#include <utility>
#include <variant>
#include <vector>

#include "kernel/Text.h"

namespace poker {

// A value of no particular class, as JSON knows them. Members keep their order.
class Json {
public:
    using Array = std::vector<Json>;
    using Member = std::pair<std::string, Json>;
    using Object = std::vector<Member>;

    Json() noexcept = default;
    Json(std::nullptr_t) noexcept {}
    Json(bool value) noexcept : value_(value) {}
    Json(int value) noexcept : value_(static_cast<double>(value)) {}
    Json(unsigned value) noexcept : value_(static_cast<double>(value)) {}
    Json(double value) noexcept : value_(value) {}
    Json(const char* text) : value_(std::string(text)) {}
    Json(std::string_view text) : value_(std::string(text)) {}
    Json(std::string text) noexcept : value_(std::move(text)) {}
    Json(const Text& text) {
        if (!text.isNone()) value_ = std::string(text);
    }
    Json(Array items) noexcept : value_(std::move(items)) {}
    template <class T>
        requires std::is_constructible_v<Json, const T&> && (!std::is_same_v<T, Json>) &&
                 (!std::is_same_v<T, Member>)
    Json(const std::vector<T>& list) : value_(Array(list.begin(), list.end())) {}
    Json(Object members) noexcept : value_(std::move(members)) {}
    static Json object(std::initializer_list<Member> members = {}) { return Json(Object(members)); }
    static Json array(std::initializer_list<Json> items = {}) { return Json(Array(items)); }

    bool isNone() const noexcept { return std::holds_alternative<std::monostate>(value_); }
    bool isBool() const noexcept { return std::holds_alternative<bool>(value_); }
    bool isNumber() const noexcept { return std::holds_alternative<double>(value_); }
    bool isText() const noexcept { return std::holds_alternative<std::string>(value_); }
    bool isArray() const noexcept { return std::holds_alternative<Array>(value_); }
    bool isObject() const noexcept { return std::holds_alternative<Object>(value_); }

    // Conversions by the rules of the wire: a text is read as a number, none is 0, a number has a text.
    double number() const;
    bool flag() const;
    Text text() const;

    // Empty for anything else.
    const Array& items() const noexcept;
    const Object& members() const noexcept;

    // None for a member that is missing.
    const Json& operator[](std::string_view name) const noexcept;
    bool has(std::string_view name) const noexcept;
    void set(std::string_view name, Json value);
    bool remove(std::string_view name);
    void append(Json item);

    friend bool operator==(const Json&, const Json&) = default;

private:
    std::variant<std::monostate, bool, double, std::string, Array, Object> value_;
};

// Writes compact JSON text piece by piece.
class JsonWriter {
public:
    explicit JsonWriter(std::string& out) noexcept : out_(out) {}

    void beginObject() { open('{'); }
    void endObject() { close('}'); }
    void beginArray() { open('['); }
    void endArray() { close(']'); }
    void key(std::string_view name);

    void none() { token("null"); }
    void value(bool value) { token(value ? "true" : "false"); }
    void value(double value);
    void value(std::string_view text);
    void value(const Json& json);

private:
    void open(char bracket);
    void close(char bracket);
    void token(std::string_view text);
    void separate();
    void quote(std::string_view text);

    std::string& out_;
    bool first_ = true;
};

// Throws an Error that says where and why the text is no JSON.
Json parseJson(std::string_view text);
std::string toJson(const Json& json);

} // namespace poker
