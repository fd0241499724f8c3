#pragma once

#include <string>
#include <utility>
#include <vector>

#include "kernel/Any.h"

namespace poker::foundation {

// An element of the merged locale documents, as read: the help pages are structured.
struct LocaleElement {
    std::string name;
    Text text;
    std::vector<std::pair<std::string, std::string>> attributes;
    std::vector<LocaleElement> children;

    const LocaleElement* child(std::string_view childName) const;
};

// The phrases of the player's language.
class ILocaleUtil : public virtual Object {
public:
    static constexpr const char* UNDEFINED = "Undefined";

    // Adds a document to those read before; where a key occurs twice, the later phrase counts.
    virtual void addLocaleData(const Text& xml) = 0;
    virtual void clearLocaleData() = 0;

    // The phrase with its placeholders filled. For one that is missing its group may have an "other": the
    // server names more reasons of a ban than the program knows. Otherwise "Undefined".
    virtual Text getPhrase(std::string_view key, const std::vector<Any>& arguments) const = 0;
    template <class... Arguments>
    Text getPhrase(std::string_view key, const Arguments&... arguments) const {
        return getPhrase(key, std::vector<Any>{Any(arguments)...});
    }
    // Fills "{0}" with an argument and "{@chip=0}" with the word's form for the number in that argument.
    virtual Text replacementTags(const Text& data, const std::vector<Any>& arguments) const = 0;

    virtual void setStringByTag(const std::string& key, const Text& value) = 0;
    // Where the words stand that all phrases may use: "common.words.".
    virtual void setGlobalVolatileWordsTag(const std::string& prefix) = 0;
    virtual const LocaleElement& xml() const = 0;
};

} // namespace poker::foundation
