#include "foundation/scrambling/Scrambling.h"

#include <sodium.h>

#include "kernel/Trace.h"

namespace poker::foundation {

namespace {
const CodeList& defaultCodes() {
    static const CodeList codes{7, 133, 97, 118, 133}; // "~Zo~"
    return codes;
}
} // namespace

std::string CharCodeUtil::fromCharCode(const CodeList& codes) {
    std::string text;
    for (std::size_t i = 1; i < codes.size(); ++i)
        text += static_cast<char>(codes[i] - codes[0]);
    return text;
}

Text initialize(const std::string& value, const CodeList* codes) {
    const std::string marker = CharCodeUtil::fromCharCode(codes ? *codes : defaultCodes());
    const std::size_t place = value.find(marker);
    if (marker.empty() || place == std::string::npos) return value;
    const std::string stored = value.substr(0, place) + value.substr(place + marker.size());
    const Text plain = fromBase64(stored);
    if (plain.isNone()) trace("...");
    return plain;
}

Text fromBase64(std::string_view text) {
    std::string bytes(text.size(), '\0');
    std::size_t size = 0;
    const char* end = nullptr;
    if (sodium_base642bin(reinterpret_cast<unsigned char*>(bytes.data()), bytes.size(), text.data(),
                          text.size(), nullptr, &size, &end, sodium_base64_VARIANT_ORIGINAL) != 0 ||
        end != text.data() + text.size())
        return {};
    bytes.resize(size);
    return bytes;
}

std::string toBase64(std::string_view bytes) {
    std::string text(sodium_base64_encoded_len(bytes.size(), sodium_base64_VARIANT_ORIGINAL), '\0');
    sodium_bin2base64(text.data(), text.size(), reinterpret_cast<const unsigned char*>(bytes.data()),
                      bytes.size(), sodium_base64_VARIANT_ORIGINAL);
    text.pop_back();
    return text;
}

std::string scramble(std::string_view plain, const CodeList* codes) {
    std::string stored = toBase64(plain);
    return stored.insert(stored.size() / 2, CharCodeUtil::fromCharCode(codes ? *codes : defaultCodes()));
}

} // namespace poker::foundation
