/*
 * Checks how phrases are found by dotted keys in merged XML, how arguments and counted words are
 * put into them, and which locale suits the device. The fixture loads a small set of phrases and
 * names the place of the shared words. Each test of phrases gets a fresh LocaleUtil, whereas the
 * provider tests change global Capabilities and restore them.
 */
#include <gtest/gtest.h>

#include "foundation/locale/LocaleProvider.h"
#include "foundation/locale/LocaleUtil.h"
#include "kernel/Error.h"
#include "support/Platform.h"

using namespace poker;
using namespace poker::foundation;

namespace {

struct Phrases : testing::Test {
    Phrases() {
        locale->addLocaleData(R"(<locale><common><words>
            <chip>фишку,фишки,фишек</chip><pipe>pipe,pipes</pipe></words></common>
            <bet>{0} {@chip=0}</bet><level cup="cup,cups,cups">{ 1 } {@cup=0}, {@pipe=0}, {@chip}</level>
            <greeting>Hello  {0}, {1}</greeting><twice>first</twice><twice>second</twice></locale>)");
        // The tag is a prefix ending in a dot: {@chip=0} looks up common.words.chip and picks its
        // form by argument 0. A word may also come from an attribute of the phrase, as cup does in
        // level.
        locale->setGlobalVolatileWordsTag("common.words.");
    }
    Ref<LocaleUtil> locale = make<LocaleUtil>();
};

// The last digits decide: 21 takes the first form and 22 the second, but 11, 12 and 111 take the
// third, as do 0 and -1.
TEST_F(Phrases, wordsTakeTheFormOfTheirCount) {
    for (const auto& [counts, form] :
         std::vector<std::pair<std::vector<int>, std::string>>{{{1, 21, 101}, "фишку"},
                                                               {{2, 3, 4, 22}, "фишки"},
                                                               {{0, 5, 11, 12, 14, 111, 112, -1}, "фишек"}}) {
        for (const int count : counts)
            EXPECT_EQ(locale->getPhrase("bet", count), std::to_string(count) + " " + form);
    }
    // Text with a separator is not cut at the comma, which would give 1 and the first form.
    EXPECT_EQ(locale->getPhrase("bet", "1,000"), "1,000 фишек");
    // For 5 the third form is wanted; pipe has only two, so its last one is used. {@chip} without
    // an argument also takes the third form.
    EXPECT_EQ(locale->getPhrase("level", 5, "x"), "x cups, pipes, фишек");
}

TEST_F(Phrases, argumentsAreInsertedAsTheyAre) {
    // Inserted text is final: neither "$1" nor the braces inside it are interpreted again. The
    // double space of the phrase shrinks to one.
    EXPECT_EQ(locale->getPhrase("greeting", "$1{1}{@chip=0}", 2.5), "Hello $1{1}{@chip=0}, 2.5");
    EXPECT_EQ(locale->getPhrase("greeting", "a"), "Hello a, {1}");
    EXPECT_EQ(locale->getPhrase("greeting", std::vector<Any>{"a", "b"}), "Hello a, b");
    // A known word whose argument is absent stays as written, but an unknown word becomes
    // Undefined even without arguments.
    EXPECT_EQ(locale->replacementTags("{@chip=12} {@nothing=0} { {}", {}), "{@chip=12} Undefined { {}");
}

TEST_F(Phrases, laterPhrasesCountAndTheRestIsUndefined) {
    EXPECT_EQ(locale->getPhrase("twice"), "second");
    locale->addLocaleData("<locale><twice>third</twice></locale>");
    EXPECT_EQ(locale->getPhrase("twice"), "third");
    EXPECT_EQ(locale->xml().children.back().text, "third");
    const std::size_t count = locale->xml().children.size();
    locale->addLocaleData("<locale><twice>third</twice></locale>");
    EXPECT_EQ(locale->xml().children.size(), count) << "the same again";
    locale->addLocaleData("<locale><broken>one \r\ntwo</broken></locale>");
    EXPECT_EQ(locale->getPhrase("broken"), "one two");
    // The comment is dropped and the text around it is joined with the CDATA, whose angle brackets
    // stay plain text.
    locale->addLocaleData("<locale><parted>one <!-- note -->&amp; <![CDATA[<two>]]></parted></locale>");
    EXPECT_EQ(locale->getPhrase("parted"), "one & <two>");
    locale->addLocaleData("<locale><reasons><spam>spam</spam><other>other</other></reasons></locale>");
    EXPECT_EQ(locale->getPhrase("reasons.spam"), "spam");
    // An unknown key falls back to "other" in the same group. Going below a phrase, as in the next
    // check, has no such fallback.
    EXPECT_EQ(locale->getPhrase("reasons.unheard_of"), "other");
    EXPECT_EQ(locale->getPhrase("reasons.spam.more"), "Undefined");
    EXPECT_THROW(locale->addLocaleData({}), ArgumentError);
    EXPECT_THROW(locale->addLocaleData("<locale><a></locale>"), ArgumentError);
    locale->clearLocaleData();
    EXPECT_EQ(locale->getPhrase("twice"), "Undefined");
}

TEST(LocaleProvider, suitsTheDevice) {
    const auto provider = LocaleProvider::ofApplication();
    const Capabilities real = Capabilities::current();
    // The region is ignored, so es-MX finds es. A direct match further down the list goes before a
    // substitute: uk-UA leads to ru only when the list has no de-DE after it.
    for (const auto& [languages, code] :
         std::vector<std::pair<std::vector<std::string>, std::string>>{{{"uk-UA", "de-DE"}, "de"},
                                                                       {{"uk-UA"}, "ru"},
                                                                       {{"pl", "es-MX"}, "es"},
                                                                       {{"pl", "cs", "sk", "fr"}, ""}}) {
        Capabilities::current().languages = languages;
        const Locale* locale = provider->determinePreferredLocale();
        EXPECT_EQ(locale ? locale->code() : "", code) << languages.front();
    }
    {
        const Platform browser(Platform::BROWSER);
        Capabilities::current().language = "pl";
        Capabilities::current().languages = {"pl", "de"};
        // In the browser the single language counts, so the "de" in the list does not help and
        // there is no locale.
        EXPECT_EQ(provider->determinePreferredLocale(), nullptr);
    }
    Capabilities::current() = real;
    EXPECT_THROW(provider->addLocale(Locale("ru")), ArgumentError);
}

} // namespace
