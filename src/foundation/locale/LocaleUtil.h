#pragma once

#include <functional>
#include <map>

#include "foundation/locale/ILocaleUtil.h"

namespace poker::foundation {

class LocaleUtil final : public ILocaleUtil {
public:
    // Between a stored phrase and the words that only it uses.
    static constexpr std::string_view DELIMITER_VOLATILE_WORDS = "◄VWD◄";

    static const Ref<LocaleUtil>& getInstance();
    // Whether the text is a locale document at all.
    static bool isReadable(std::string_view xml);
    // One element of a document that holds a section for each language; throws an Error unless there is
    // exactly one.
    static Text sectionOf(std::string_view xml, const std::string& name);

    void addLocaleData(const Text& xml) override;
    void clearLocaleData() override;
    using ILocaleUtil::getPhrase;
    Text getPhrase(std::string_view key, const std::vector<Any>& arguments) const override;
    Text replacementTags(const Text& data, const std::vector<Any>& arguments) const override;
    void setStringByTag(const std::string& key, const Text& value) override;
    void setGlobalVolatileWordsTag(const std::string& prefix) override;
    const LocaleElement& xml() const override { return document_; }

private:
    void parseLocale(const LocaleElement& element, const std::string& prefix);
    std::string wordForm(std::string_view localWords, std::string_view word, std::int32_t count) const;

    LocaleElement document_;
    std::map<std::string, Text, std::less<>> phrases_;
    std::string sharedWords_;
};

} // namespace poker::foundation
