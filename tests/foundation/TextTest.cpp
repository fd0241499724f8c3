/*
 * Pins the exact results of the helpers for numbers, money, dates, strings, names, cards, lists
 * and scrambled values. Expectations stand in tables of input and result or in single checks, and
 * the larger tables print the input of a row that fails. The formatters keep their locale in
 * static state, so a test sets it before it formats and puts a plain one back after trying others.
 * No test uses a value that an earlier one computed.
 */
#include <gtest/gtest.h>

#include "cards/CardsUtil.h"
#include "foundation/format/CurrencyFormatter.h"
#include "foundation/format/DateTimeFormatter.h"
#include "foundation/format/NumberFormatter.h"
#include "foundation/scrambling/Scrambling.h"
#include "foundation/text/OneLine.h"
#include "foundation/text/StringUtil.h"
#include "foundation/utils/MathUtil.h"
#include "foundation/utils/Random.h"
#include "foundation/utils/VectorUtil.h"
#include "kernel/Number.h"
#include "player/user/records/UserContracts.h"
#include "runtime/Globalization.h"

using namespace poker;
using namespace poker::foundation;

namespace {

// The second argument is a budget of digits: 1234 fits into 4 and stays whole, 12300 doesn't and
// becomes 12.3K, and 123456789 with 5 is rounded to 123.46M. The unit follows from the unrounded
// value, so 999999 gives 1,000K and not 1M. -5 and NaN come out as 0, and a budget of 2 is
// refused.
TEST(NumberFormatter, shortensToItsBudget) {
    struct Case {
        double value;
        int digits;
        const char* text;
    };
    NumberFormatter::setLocaleID("en");
    for (const auto& [value, digits, text] :
         {Case{1234, 15, "1,234"}, Case{1234, 4, "1,234"}, Case{12300, 4, "12.3K"}, Case{1000, 3, "1K"},
          Case{1500000, 4, "1.5M"}, Case{123456789, 5, "123.46M"}, Case{25000000, 6, "25M"}, Case{0, 3, "0"},
          Case{-5, 3, "0"}, Case{NaN, 3, "0"}, Case{999999, 4, "1,000K"}, Case{999999.7, 3, "1,000K"}})
        EXPECT_EQ(NumberFormatter::format(value, digits), text) << value;
    EXPECT_THROW(NumberFormatter::format(1, 2), ArgumentError);
    for (const auto& [locale, text] : std::vector<std::pair<std::string, std::string>>{
             {"ru", "1 234 567"}, {"fr", "1 234 567"}, {"en-US-posix", "1,234,567"}}) {
        NumberFormatter::setLocaleID(locale);
        EXPECT_EQ(NumberFormatter::format(1234567), text) << locale;
    }
    // The locale outlives the loop, so without this line whatever formats next would still do so
    // in en-US-posix.
    NumberFormatter::setLocaleID("en");
    // Halves round up, 1499 to 1K but 1500 to 2K. 999500 is still below a million when its unit is
    // chosen, so it ends as 1000K.
    for (const auto& [value, text] : std::vector<std::pair<double, std::string>>{
             {NaN, "NaN"}, {999, "999"}, {1499, "1K"}, {1500, "2K"}, {999500, "1000K"}, {1000000, "1M"}})
        EXPECT_EQ(NumberFormatter::formatWithoutSeparators(value), text);
    // Zero has no Roman numeral and gives an empty text, not an error.
    for (const auto& [value, text] : std::vector<std::pair<unsigned, std::string>>{
             {4, "IV"}, {9, "IX"}, {14, "XIV"}, {1999, "MCMXCIX"}, {0, ""}})
        EXPECT_EQ(NumberFormatter::arabicToRoman(value), text);
}

TEST(CurrencyFormatter, writesTheStoresCurrency) {
    CurrencyFormatter::setLocaleID("en-US");
    EXPECT_EQ(CurrencyFormatter::formatCurrencyISOCode(12.5, "€"), "€\u00A012.50");
    // The last argument drops the padding zero, 12.5 instead of 12.50. The space after the sign is
    // a non-breaking one in both forms.
    EXPECT_EQ(CurrencyFormatter::formatCurrencyISOCode(12.5, "€", false), "€\u00A012.5");
}

TEST(DateTimeFormatter, writesDurationsInUTC) {
    DateTimeFormatter::setLocaleID("en");
    // 61000 milliseconds are one minute and one second.
    EXPECT_EQ(DateTimeFormatter::patternFormatUTC(61000, "mm:ss"), "01:01");
    EXPECT_EQ(DateTimeFormatter::formatUTC(0, "short", "none"), "1/1/70");
    EXPECT_EQ(DateTimeFormatter::formatUTC(NaN), "");
    // A locale that can't be used doesn't throw: the date falls back to the year-month-day form.
    // NaN, one line above, gives an empty text instead.
    DateTimeFormatter::setLocaleID("no locale");
    EXPECT_EQ(DateTimeFormatter::formatUTC(0), "1970-01-01");
    DateTimeFormatter::setLocaleID("en");
}

TEST(StringUtil, cutsWithoutHalvingLetters) {
    // Here the limit includes the dots: of 12 letters 8 stay, and 8 + 3 = 11. A text of exactly 11
    // is left whole.
    EXPECT_EQ(StringUtil::truncate("abcdefghijkl", 11), "abcdefgh...");
    EXPECT_EQ(StringUtil::truncate("abcdefghijk", 11), "abcdefghijk");
    // This function counts only the letters it keeps, so a limit of 20 gives 23 characters with
    // the dots.
    EXPECT_EQ(foundation::truncate("abcdefghijklmnopqrstu", 20), "abcdefghijklmnopqrst...");
    // Lengths count UTF-16 units, and a playing card takes two. The name fills 5 of the 6, so only
    // half a card would fit, and it is left out whole.
    EXPECT_EQ(foundation::truncate("Фёдор🂡🂡", 6), "Фёдор...");
    EXPECT_EQ(StringUtil::length("Фёдор🂡"), 7u);
    EXPECT_EQ(toUpperCase("фёдор é"), "ФЁДОР É");
}

TEST(StringUtil, readsWhatPlayersType) {
    // A placeholder may be used twice, and one without an argument stays in the text as it is.
    EXPECT_EQ(StringUtil::format("{0} {0} {1} {2}", "a", 7), "a a 7 {2}");
    for (const Text& empty : {Text(), Text(""), Text(" \t\r\n")})
        EXPECT_FALSE(StringUtil::isTextValid(empty));
    // This one also removes the whitespace between the letters, while trim below touches only the
    // ends.
    EXPECT_EQ(StringUtil::trimWhitespace(" a b\n"), "ab");
    EXPECT_EQ(StringUtil::trim("  a b "), "a b");
    // Runs of spaces shrink to one and the CR LF pair vanishes without leaving a space, but a lone
    // line feed stays.
    EXPECT_EQ(StringUtil::cutLineBreaksAndExtraSpaces("a   b\r\nc\nd"), "a bc\nd");
    for (const char* yes : {"true", "TRUE", "True", "1"})
        EXPECT_TRUE(StringUtil::parseBoolean(yes));
    // Only the listed spellings count as true. Mixed case, a leading space and an empty text all
    // read as false, without an error.
    for (const char* no : {"tRue", " true", "yes", ""})
        EXPECT_FALSE(StringUtil::parseBoolean(no));
    // Neither a file ending nor HTTP is required, but a scheme is. A host without a dot fails on
    // its own, yet passes when a complete address follows in its query.
    for (const auto& [url, isValid] :
         std::vector<std::pair<std::string, bool>>{{"http://example.com/a.png", true},
                                                   {"https://cdn.example.com", true},
                                                   {"ftp://a.bc", true},
                                                   {"example.com/a.png", false},
                                                   {"http://", false},
                                                   {"http://localhost", false},
                                                   {"http://localhost/?of=http://a.bc/d", true},
                                                   {"http://a.-b.cd", true},
                                                   {"http://some one@a.bc/d", false}})
        EXPECT_EQ(StringUtil::isImageURLValid(url), isValid) << url;
}

// Line breaks, tabs and wide spaces shrink to one plain space, and the ends are trimmed. Direction
// marks, zero-width spaces, soft hyphens and control characters vanish without a space. Joiners
// must stay between letters and emoji, since Persian, Sinhala and family emoji change their look
// without them, but a text of nothing but joiners and spaces becomes empty.
TEST(OneLine, keepsNamesOfAllScriptsAndNothingThatBreaksTheLine) {
    const struct {
        std::string sent, shown;
    } cases[] = {
        {"Anna Maria", "Anna Maria"},
        {" Anna\r\n\n\tMaria\u2028", "Anna Maria"},
        {"\u3000\u00A0山田\u3000太郎\u3164", "山田 太郎"},
        {"\u202Eannalleb\u202C \u2066x\u2069", "annalleb x"},
        {"A\u200Bn\uFEFFn\u00ADa\u0007", "Anna"},
        {"محمد رضا علی\u200Cپور", "محمد رضا علی\u200Cپور"},
        {"ක්\u200Dෂ", "ක්\u200Dෂ"},
        {"👩\u200D👩\u200D👧 ❤\uFE0F", "👩\u200D👩\u200D👧 ❤\uFE0F"},
        {"Zoe\u0301 Nguyễn שרה ไพลิน", "Zoe\u0301 Nguyễn שרה ไพลิน"},
        {"\u200D\u200D \u200C", ""},
    };
    for (const auto& [sent, shown] : cases)
        EXPECT_EQ(foundation::oneLine(sent), shown) << sent;

    // Sends the name through JSON and back, which shows that reading the contract already cleans
    // it and callers needn't.
    const auto read = [](const std::string& name) {
        return fromJson<player::UserBasicContract>(toJson(Json::object({{"nickName", name}}))).nickName;
    };
    EXPECT_EQ(read("Anna\nMaria"), "Anna Maria");
    EXPECT_EQ(StringUtil::length(read(std::string(100'000, 'x'))), foundation::LONGEST_NAME);
    // The text has 9 units with its last space. Without that space it fits into 8. With 7, the
    // dots leave room for 4, which is "abc " before its own space goes too.
    for (const auto& [longest, cut] : {std::pair{8, "abc 🂡🂡"}, std::pair{7, "abc..."}}) {
        Text text = "abc 🂡🂡 ";
        foundation::cutToLine(text, static_cast<std::size_t>(longest));
        EXPECT_EQ(text, cut);
    }
    // A name that wasn't sent stays none and doesn't turn into an empty text.
    EXPECT_TRUE(fromJson<player::UserBasicContract>(std::string("{}")).nickName.isNone());
}

TEST(Utils, numbersAndCards) {
    // Halves go towards positive infinity, so -2.5 becomes -2 and not -3.
    EXPECT_EQ(MathUtil::roundToDecimal(-2.5, 0), -2);
    EXPECT_EQ(MathUtil::roundToDecimal(2.5, 0), 3);
    // Counts the digits before the decimal point without the sign: 0 has one, 0.5 has none.
    for (const auto& [value, digits] :
         std::vector<std::pair<double, int>>{{0, 1}, {0.5, 0}, {-999, 3}, {1000, 4}})
        EXPECT_EQ(MathUtil::digitsCount(value), digits);
    // The index runs from the left, and one past the last digit gives 0.
    for (const auto& [index, digit] : std::vector<std::pair<int, int>>{{0, 4}, {1, 0}, {2, 7}, {3, 0}})
        EXPECT_EQ(MathUtil::getDigit(407, index), digit);
    struct Card {
        int value;
        const char* text;
        std::uint32_t color;
    };
    // Each suit takes 13 numbers in a row, starting with its two: 38 = 2 * 13 + 12 is the last
    // card of the third suit, the ace of hearts. -1 still gives a text and a color.
    for (const auto& [value, text, color] : {Card{13, "2♦", 0xFF0000}, Card{38, "A♥", 0xFF0000},
                                             Card{8, "10♣", 0}, Card{51, "A♠", 0}, Card{-1, "1", 0}}) {
        EXPECT_EQ(cards::CardsUtil::getCardWeight(value) + cards::CardsUtil::getCardSuit(value), text);
        EXPECT_EQ(cards::CardsUtil::getCardColor(value), color);
    }
}

TEST(Utils, lists) {
    const std::vector<int> list{1, 2, 3};
    // The last item has no successor, so the result is null. With the flag set, the same call
    // gives the item itself.
    EXPECT_EQ(VectorUtil::getNextByValue(3, list), nullptr);
    EXPECT_EQ(*VectorUtil::getNextByValue(3, list, true), 3);
    // A value that isn't in the list throws, unlike a missing neighbour.
    EXPECT_THROW(VectorUtil::getPrevByValue(4, list), Error);
    // The count must stay below the size of the list: 3 of 3 is refused, 0 gives an empty list.
    EXPECT_THROW(Random::getArrayFromArray(list, 3), ArgumentError);
    EXPECT_EQ(Random::getArrayFromArray(list, 0).size(), 0u);
    EXPECT_EQ(Random::getInt(5, 5), 5);
}

// A plain text passes through unchanged. A scrambled one is only turned back with the code list
// that scrambled it. With another list it comes back as it was, without an error, so a caller
// can't tell a wrong list from a plain text.
TEST(Scrambling, turnsStoredValuesIntoPlainOnes) {
    const CodeList own{3, 68, 69, 70};
    EXPECT_EQ(initialize("plain"), "plain");
    EXPECT_EQ(initialize(scramble("päss")), "päss");
    EXPECT_EQ(initialize(scramble("päss", &own), &own), "päss");
    EXPECT_EQ(initialize(scramble("päss"), &own), scramble("päss"));
    EXPECT_TRUE(initialize("~Zo~?").isNone());
}

} // namespace
