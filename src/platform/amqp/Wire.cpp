#include "amqp/Wire.h"

#include <bit>
#include <cmath>
#include <limits>

namespace poker::amqp {

namespace {
constexpr int DEEPEST_TABLE = 16;
}

void Writer::shortString(std::string_view text) {
    if (text.size() > 255)
        throw ArgumentError("A short string holds 255 bytes, not " + std::to_string(text.size()));
    octet(static_cast<std::uint8_t>(text.size()));
    out_ += text;
}

void Writer::longString(std::string_view text) {
    longInt(static_cast<std::uint32_t>(text.size()));
    out_ += text;
}

// Tables and arrays say their length first: it is filled in once they are written.
void Writer::withLength(std::size_t start) {
    std::string length;
    Writer(length).longInt(static_cast<std::uint32_t>(out_.size() - start - 4));
    out_.replace(start, 4, length);
}

void Writer::table(const Json& fields) {
    const std::size_t start = out_.size();
    longInt(0);
    for (const auto& [name, value] : fields.members()) {
        shortString(name);
        fieldValue(value);
    }
    withLength(start);
}

void Writer::fieldValue(const Json& value) {
    if (value.isNone()) {
        octet('V');
    } else if (value.isBool()) {
        octet('t');
        octet(value.flag() ? 1 : 0);
    } else if (value.isNumber()) {
        const double number = value.number();
        using Limits = std::numeric_limits<std::int32_t>;
        if (number == std::floor(number) && number >= Limits::min() && number <= Limits::max()) {
            octet('I');
            longInt(static_cast<std::uint32_t>(static_cast<std::int32_t>(number)));
        } else {
            octet('d');
            longLongInt(std::bit_cast<std::uint64_t>(number));
        }
    } else if (value.isArray()) {
        octet('A');
        const std::size_t start = out_.size();
        longInt(0);
        for (const Json& item : value.items())
            fieldValue(item);
        withLength(start);
    } else if (value.isObject()) {
        octet('F');
        table(value);
    } else {
        octet('S');
        longString(value.text());
    }
}

std::string_view Reader::take(std::size_t count) {
    if (count > bytes_.size())
        throw WireError("Expected " + std::to_string(count) + " bytes, but only " +
                        std::to_string(bytes_.size()) + " are there");
    const std::string_view taken = bytes_.substr(0, count);
    bytes_.remove_prefix(count);
    return taken;
}

Json Reader::table(int depth) {
    if (depth > DEEPEST_TABLE) throw WireError("Tables in tables, too deep");
    Reader fields(longString());
    Json::Object members;
    while (!fields.isAtEnd()) {
        std::string name(fields.shortString());
        members.emplace_back(std::move(name), fields.fieldValue(depth));
    }
    return Json(std::move(members));
}

Json Reader::fieldValue(int depth) {
    switch (const std::uint8_t type = octet()) {
        case 't': return octet() != 0;
        case 'b': return static_cast<double>(static_cast<std::int8_t>(octet()));
        case 'B': return static_cast<double>(octet());
        case 's': return static_cast<double>(static_cast<std::int16_t>(shortInt()));
        case 'u': return static_cast<double>(shortInt());
        case 'I': return static_cast<double>(static_cast<std::int32_t>(longInt()));
        case 'i': return static_cast<double>(longInt());
        case 'l': return static_cast<double>(static_cast<std::int64_t>(longLongInt()));
        case 'T': return static_cast<double>(longLongInt());
        case 'f': return static_cast<double>(std::bit_cast<float>(longInt()));
        case 'd': return std::bit_cast<double>(longLongInt());
        case 'D': {
            const int decimals = octet();
            return static_cast<double>(static_cast<std::int32_t>(longInt())) / std::pow(10, decimals);
        }
        case 'S':
        case 'x': return longString();
        case 'V': return {};
        case 'F': return table(depth + 1);
        case 'A': {
            if (depth > DEEPEST_TABLE) throw WireError("Lists in lists, too deep");
            Reader items(longString());
            Json::Array list;
            while (!items.isAtEnd())
                list.push_back(items.fieldValue(depth + 1));
            return Json(std::move(list));
        }
        default: throw WireError("Unknown type of a table's field: " + std::to_string(type));
    }
}

} // namespace poker::amqp
