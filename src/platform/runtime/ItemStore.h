#pragma once

#include <filesystem>
#include <string>

#include "kernel/Text.h"

namespace poker {

// Items of bytes under text names that outlive the program. Every call goes to the disk; what fails is thrown
// as an Error.
class ItemStore {
public:
    virtual ~ItemStore() = default;

    // None when nothing is stored under the name.
    virtual Maybe<std::string> getItem(std::string_view name) const = 0;
    virtual void setItem(std::string_view name, std::string_view bytes) = 0;
    virtual void removeItem(std::string_view name) = 0;
};

// A file for each item.
class ItemFolder : public ItemStore {
public:
    explicit ItemFolder(std::filesystem::path folder) : folder_(std::move(folder)) {}

    Maybe<std::string> getItem(std::string_view name) const override;
    void setItem(std::string_view name, std::string_view bytes) override;
    void removeItem(std::string_view name) override;

protected:
    const std::filesystem::path& folder() const { return folder_; }

private:
    std::filesystem::path folder_;
};

// What a browser keeps for a site under one name.
class SharedObject final : public ItemFolder {
public:
    // Throws an Error when there is no place for it.
    explicit SharedObject(std::string_view name);
};

// The application's own store. Its items are encrypted with the key of this installation; one that was
// changed or swapped on the disk is refused. Key and items are kept twice, for a player's account hangs on
// them: what is damaged or lost comes back from its copy.
class EncryptedStore final : public ItemStore {
public:
    EncryptedStore();

    Maybe<std::string> getItem(std::string_view name) const override;
    void setItem(std::string_view name, std::string_view bytes) override;
    void removeItem(std::string_view name) override;

private:
    mutable ItemFolder items_; // reading mends them
    mutable ItemFolder copies_;
};

} // namespace poker
