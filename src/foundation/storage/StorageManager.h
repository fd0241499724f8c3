#pragma once

#include <functional>
#include <memory>

#include "kernel/Error.h"
#include "kernel/Record.h"

namespace poker {
class ItemStore;
}

namespace poker::foundation {

// A stored value can't be read or written.
class StorageError : public ErrorKind<StorageError> {
public:
    using ErrorKind::ErrorKind;
};

// The application's encrypted store, or in a browser the shared object of that name. Throws an Error when it
// can't be opened.
std::unique_ptr<ItemStore> openStore(std::string_view nameInBrowser);

// Values kept as JSON text under a key. In safe mode a failure reads as no value and drops what is written,
// else it is a StorageError.
//
//     StorageManager storage("market");
//     storage.setValue("refused", refused);
//     const auto refused = storage.getValue<std::vector<std::string>>("refused");
//
// On the application runtime all names share one space of keys.
class StorageManager {
public:
    explicit StorageManager(std::string_view name, bool isSafeMode = true)
        : safeMode(isSafeMode), name_(name) {}

    template <detail::Describable T = Json>
    Maybe<T> getValue(std::string_view key) const {
        Maybe<T> value;
        attempt("Get", key, [&] {
            if (const Maybe<std::string> text = read(key)) value = fromJson<T>(*text);
        });
        return value;
    }
    template <detail::Describable T>
    void setValue(std::string_view key, const T& value) {
        attempt("Set", key, [&] { write(key, toJson(value)); });
    }

    bool safeMode;

private:
    void attempt(const char* action, std::string_view key, const std::function<void()>& work) const;
    Maybe<std::string> read(std::string_view key) const;
    void write(std::string_view key, std::string_view text) const;

    std::string name_;
};

} // namespace poker::foundation
