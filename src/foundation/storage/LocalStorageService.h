#pragma once

#include "kernel/Record.h"
#include "runtime/ItemStore.h"

namespace poker::foundation {

// The application's encrypted store for those who deal with its failures: whatever fails is thrown.
class LocalStorageService final : public Object {
public:
    // None when nothing is stored. Without a type, the plain value.
    template <detail::Describable T = Json>
    Maybe<T> getData(std::string_view name) const {
        const Maybe<std::string> text = getItem(name);
        return text ? Maybe<T>(fromJson<T>(*text)) : std::nullopt;
    }
    template <detail::Describable T>
    void setData(std::string_view name, const T& data) {
        setItem(name, toJson(data));
    }
    void removeData(std::string_view name) { store_.removeItem(name); }

    Maybe<std::string> getItem(std::string_view name) const { return store_.getItem(name); }
    void setItem(std::string_view name, std::string_view bytes) { store_.setItem(name, bytes); }

private:
    EncryptedStore store_;
};

} // namespace poker::foundation
