#include "runtime/ItemStore.h"

#include <sodium.h>

#include "kernel/Error.h"
#include "runtime/Files.h"
#include "runtime/Folders.h"

namespace poker {

namespace {

using std::filesystem::path;

constexpr std::size_t KEY_SIZE = crypto_aead_xchacha20poly1305_ietf_KEYBYTES;
constexpr std::size_t NONCE_SIZE = crypto_aead_xchacha20poly1305_ietf_NPUBBYTES;
constexpr std::size_t TAG_SIZE = crypto_aead_xchacha20poly1305_ietf_ABYTES;

// Names are the callers' business, and may hold anything.
std::string fileName(std::string_view name) {
    static constexpr char HEX[] = "0123456789ABCDEF";
    std::string result;
    for (const unsigned char c : name) {
        if (std::isalnum(c) || c == '_' || c == '-') {
            result += static_cast<char>(c);
        } else {
            result += {'%', HEX[c >> 4], HEX[c & 15]};
        }
    }
    return result;
}

const unsigned char* bytesOf(std::string_view text) {
    return reinterpret_cast<const unsigned char*>(text.data());
}
unsigned char* bytesOf(std::string& text) {
    return reinterpret_cast<unsigned char*>(text.data());
}

// Made once for the installation.
std::string installationKey() {
    if (sodium_init() < 0) throw Error("The encryption library does not start");
    const path file = Folders::current().storage / "store.key";
    const auto isKey = [](const Maybe<std::string>& key) { return key && key->size() == KEY_SIZE; };
    Maybe<std::string> key = readFile(file);
    if (!isKey(key)) {
        std::string made(KEY_SIZE, '\0');
        crypto_aead_xchacha20poly1305_ietf_keygen(bytesOf(made));
        FileWriter writer(file, Readable::BY_OWNER);
        writer.write(made);
        // Of two programs that start together, the first makes the key. A damaged one opens nothing any more.
        key ? writer.finish() : writer.finishUnlessThere();
        key = readFile(file);
    }
    if (!isKey(key)) throw Error("The key of the store can't be kept in " + file.string());
    return *key;
}

} // namespace

Maybe<std::string> ItemFolder::getItem(std::string_view name) const {
    return readFile(folder_ / fileName(name));
}
void ItemFolder::setItem(std::string_view name, std::string_view bytes) {
    writeFile(folder_ / fileName(name), bytes, Readable::BY_OWNER);
}
void ItemFolder::removeItem(std::string_view name) {
    removeFile(folder_ / fileName(name));
}

SharedObject::SharedObject(std::string_view name)
    : ItemFolder(Folders::current().storage / "shared" / fileName(name)) {
    makeFolder(folder());
}

EncryptedStore::EncryptedStore() : items_(Folders::current().storage / "store") {}

Maybe<std::string> EncryptedStore::getItem(std::string_view name) const {
    const Maybe<std::string> stored = items_.getItem(name);
    if (!stored) return std::nullopt;
    if (stored->size() >= NONCE_SIZE + TAG_SIZE) {
        std::string bytes(stored->size() - NONCE_SIZE - TAG_SIZE, '\0');
        const std::string key = installationKey();
        if (crypto_aead_xchacha20poly1305_ietf_decrypt(
                bytesOf(bytes), nullptr, nullptr, bytesOf(*stored) + NONCE_SIZE, stored->size() - NONCE_SIZE,
                bytesOf(name), name.size(), bytesOf(*stored), bytesOf(key)) == 0)
            return bytes;
    }
    throw Error("The stored item " + std::string(name) + " is damaged");
}

void EncryptedStore::setItem(std::string_view name, std::string_view bytes) {
    const std::string key = installationKey();
    std::string stored(NONCE_SIZE + bytes.size() + TAG_SIZE, '\0');
    randombytes_buf(stored.data(), NONCE_SIZE);
    crypto_aead_xchacha20poly1305_ietf_encrypt(bytesOf(stored) + NONCE_SIZE, nullptr, bytesOf(bytes),
                                               bytes.size(), bytesOf(name), name.size(), nullptr,
                                               bytesOf(stored), bytesOf(key));
    items_.setItem(name, stored);
}

void EncryptedStore::removeItem(std::string_view name) {
    items_.removeItem(name);
}

} // namespace poker
