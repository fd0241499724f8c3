#include "runtime/ObjectEncoding.h"

#include <bit>

#include "kernel/BigEndian.h"
#include "kernel/Error.h"

namespace poker::detail {

namespace {

enum Marker : char { FALSE = 2, TRUE = 3, INTEGER = 4, DOUBLE = 5, STRING = 6, OBJECT = 10 };
constexpr std::uint32_t INLINE_TEXT = 1;        // else a reference to an earlier one
constexpr std::uint32_t EXTERNALIZABLE = 0b111; // a new object of a new class that writes itself

class Writer {
public:
    void marker(Marker marker) { bytes += marker; }
    template <class T>
    void number(T value) {
        bytes += toBigEndian(static_cast<std::uint64_t>(value), sizeof(T));
    }
    void real(double value) { number(std::bit_cast<std::uint64_t>(value)); }
    // Seven bits a byte; the fourth has all eight.
    void packed(std::uint32_t value) {
        if (value >= 1 << 29) throw Error("The text is too long to be stored");
        if (value >= 1 << 21) {
            bytes += static_cast<char>(value >> 22 | 0x80);
            bytes += static_cast<char>(value >> 15 | 0x80);
            bytes += static_cast<char>(value >> 8 | 0x80);
            bytes += static_cast<char>(value);
            return;
        }
        if (value >= 1 << 14) bytes += static_cast<char>(value >> 14 | 0x80);
        if (value >= 1 << 7) bytes += static_cast<char>(value >> 7 | 0x80);
        bytes += static_cast<char>(value & 0x7F);
    }
    void text(std::string_view text) {
        packed(static_cast<std::uint32_t>(text.size()) << 1 | INLINE_TEXT);
        bytes += text;
    }
    void shortText(std::string_view text) {
        if (text.size() > 0xFFFF) throw Error("The text is too long to be stored");
        number(static_cast<std::uint16_t>(text.size()));
        bytes += text;
    }

    std::string bytes;
};

class Reader {
public:
    explicit Reader(std::string_view bytes) : rest(bytes) {}

    std::string_view take(std::size_t count) {
        if (count > rest.size()) throw Error("The stored value ends early");
        const std::string_view taken = rest.substr(0, count);
        rest.remove_prefix(count);
        return taken;
    }
    template <class T>
    T number() {
        return static_cast<T>(fromBigEndian(take(sizeof(T))));
    }
    double real() { return std::bit_cast<double>(number<std::uint64_t>()); }
    std::uint32_t packed() {
        std::uint32_t value = 0;
        for (int i = 0; i < 3; ++i) {
            const auto byte = number<std::uint8_t>();
            value = value << 7 | (byte & 0x7F);
            if (byte < 0x80) return value;
        }
        return value << 8 | number<std::uint8_t>();
    }
    std::string_view text() {
        const std::uint32_t head = packed();
        if (!(head & INLINE_TEXT)) throw Error("The stored value refers to a text that is not there");
        return take(head >> 1);
    }
    std::string_view shortText() { return take(number<std::uint16_t>()); }

    std::string_view rest;
};

[[noreturn]] void refuse(const FieldInfo& field) {
    throw Error("The field " + std::string(field.name) + " is of a type that is not stored");
}

void writeExternal(Writer& writer, const RecordInfo& record, const char* value) {
    for (const FieldInfo& field : record.fields) {
        const void* member = value + field.offset;
        switch (field.type->kind) {
            case ValueKind::REAL: writer.real(*static_cast<const double*>(member)); break;
            case ValueKind::INT32: writer.number(*static_cast<const std::int32_t*>(member)); break;
            case ValueKind::TEXT: writer.shortText(*static_cast<const Text*>(member)); break;
            default: refuse(field);
        }
    }
}

void readExternal(Reader& reader, const RecordInfo& record, char* value) {
    for (const FieldInfo& field : record.fields) {
        void* member = value + field.offset;
        switch (field.type->kind) {
            case ValueKind::REAL: *static_cast<double*>(member) = reader.real(); break;
            case ValueKind::INT32:
                *static_cast<std::int32_t*>(member) =
                    static_cast<std::int32_t>(reader.number<std::uint32_t>());
                break;
            case ValueKind::TEXT: *static_cast<Text*>(member) = reader.shortText(); break;
            default: refuse(field);
        }
    }
}

} // namespace

std::string encodeObject(const ValueInfo& type, const void* value) {
    Writer writer;
    switch (type.kind) {
        case ValueKind::BOOL: writer.marker(*static_cast<const bool*>(value) ? TRUE : FALSE); break;
        case ValueKind::REAL:
            writer.marker(DOUBLE);
            writer.real(*static_cast<const double*>(value));
            break;
        case ValueKind::TEXT:
            writer.marker(STRING);
            writer.text(*static_cast<const Text*>(value));
            break;
        case ValueKind::RECORD:
            writer.marker(OBJECT);
            writer.packed(EXTERNALIZABLE);
            writer.text(type.record().type->qualifiedName);
            writeExternal(writer, type.record(), static_cast<const char*>(value));
            break;
        default: throw Error("Values of this type are not stored");
    }
    return std::move(writer.bytes);
}

void decodeObject(std::string_view bytes, const ValueInfo& type, void* value) {
    Reader reader(bytes);
    const char marker = reader.take(1).front();
    if (type.kind == ValueKind::BOOL && (marker == FALSE || marker == TRUE)) {
        *static_cast<bool*>(value) = marker == TRUE;
    } else if (type.kind == ValueKind::REAL && marker == DOUBLE) {
        *static_cast<double*>(value) = reader.real();
    } else if (type.kind == ValueKind::REAL && marker == INTEGER) {
        *static_cast<double*>(value) =
            static_cast<std::int32_t>(reader.packed() << 3) >> 3; // 29 bits, signed
    } else if (type.kind == ValueKind::TEXT && marker == STRING) {
        *static_cast<Text*>(value) = reader.text();
    } else if (type.kind == ValueKind::RECORD && marker == OBJECT && reader.packed() == EXTERNALIZABLE &&
               reader.text() == type.record().type->qualifiedName) {
        readExternal(reader, type.record(), static_cast<char*>(value));
    } else {
        throw Error("The stored value is of another type");
    }
    if (!reader.rest.empty()) throw Error("More is stored than the value");
}

} // namespace poker::detail
