/*
 * Shows how records declared with RECORD_FIELDS are read from JSON and written back. Reading is
 * lenient about values, since numbers are wrapped, unknown keys skipped and broken letters
 * replaced, but strict about the shape of the text, where it throws an Error. Fields that are
 * absent keep the defaults of the struct, which is why NaN and "none" can stand for "not sent".
 */
#include "kernel/Record.h"

#include <gmock/gmock.h>

#include "kernel/Error.h"
#include "kernel/Number.h"

namespace poker {
namespace {

struct Pot {
    double amount = NaN;
    Text playerIndexes;
    RECORD_FIELDS(Pot, amount, playerIndexes)
};

struct Blinds {
    double minBlind = NaN;
    // The key in the JSON differs from the member's name. A change to the string would leave
    // minBlind at NaN on reading.
    RECORD_FIELDS(Blinds, named("smallBlinde", minBlind))
};

struct Table : Blinds {
    int id = 0;
    bool isVideo = false;
    std::uint32_t mask = 0;
    List<Maybe<Pot>> pots;
    Maybe<Pot> refund;
    std::map<int, double> balances;
    Json extra;
    // The order here is also the order of writing, with the fields of the base first.
    // WritesWhatItReads compares the whole text and depends on it.
    RECORD_FIELDS(Table, base<Blinds>, id, isVideo, mask, pots, refund, balances, extra)
};

TEST(Record, ReadsByTheRulesOfTheWire) {
    const auto table =
        fromJson<Table>(R"({"unknown":[1,{}],"id":4294967298.7,"smallBlinde":"2.5","isVideo":1,"mask":-1,)"
                        R"("pots":[{"amount":10,"playerIndexes":"0,3"},null,{"playerIndexes":""}],)"
                        R"("balances":{"3":7.5,"4294967298":1,"vip":2},"extra":{"a":[true]}})");
    // The fraction is dropped and the rest wraps at 32 bits: 4294967298 - 4294967296 = 2. By the
    // same rule a mask of -1 becomes 4294967295.
    EXPECT_EQ(table.id, 2);
    EXPECT_EQ(table.minBlind, 2.5);
    EXPECT_TRUE(table.isVideo);
    EXPECT_EQ(table.mask, 4294967295U);
    ASSERT_EQ(table.pots.size(), 3);
    EXPECT_EQ(table.pots[0]->playerIndexes, "0,3");
    EXPECT_FALSE(table.pots[1]);
    EXPECT_TRUE(std::isnan(table.pots[2]->amount));
    EXPECT_FALSE(table.pots[2]->playerIndexes.isNone());
    EXPECT_FALSE(table.refund);
    // Keys are converted like values, so "4294967298" turns into 2. "vip" is no number and its
    // entry is left out.
    EXPECT_EQ(table.balances, (std::map<int, double>{{2, 1}, {3, 7.5}}));
    EXPECT_TRUE(table.extra["a"].items()[0].flag());

    // A missing list and a null text are both none, unlike the empty string above, which counts as
    // a text.
    EXPECT_TRUE(fromJson<Table>("{}").pots.isNone());
    EXPECT_TRUE(fromJson<Pot>(Json::object({{"playerIndexes", nullptr}})).playerIndexes.isNone());
}

TEST(Record, HalfALetterAndLongNumbersSpoilNothing) {
    // Half of a surrogate pair becomes U+FFFD without harming the letters around it, and a whole
    // pair right after a lone half is still read as one letter. Integers too long for 64 bits take
    // the nearest double, hence the changed last digits.
    const std::pair<const char*, const char*> CASES[] = {
        {R"(["Zoe \ud83d"])", "Zoe \uFFFD"},
        {R"(["\ude00\u0041\ud83d\ud83d\ude00\""])", "\uFFFDA\uFFFD\U0001F600\""},
        {"[\"Zoe \xF0\x9F\x98\"]", "Zoe \uFFFD"},
        {"[\"\xF0\x9F\x98\x80\xED\xA0\xBD-\xFF\xD0\xB6\xC0\"]", "\U0001F600\uFFFD-\uFFFD\u0436\uFFFD"},
        {R"([123456789012345678901,"\ud83d123456789012345678901"])", "123456789012345683968"},
        {"[-9223372036854775809]", "-9223372036854775808"},
    };
    for (const auto& [json, first] : CASES)
        EXPECT_EQ(parseJson(json).items()[0].text(), first) << json;
    // This is 2^53 + 1, which a double can't hold. Rounded to 2^53 it would give an id of 0, so
    // the 1 shows that its digits are kept.
    EXPECT_EQ(fromJson<Table>(R"({"extra":"\ud83d","id":9007199254740993})").id, 1);
    // Replacing bad letters must not hide a text that is cut short or malformed.
    for (const char* broken : {R"(["\ud83d)", R"(["\ud83d\)", R"(["\ud8)", "[123456789012345678901x]"})
        EXPECT_THROW(parseJson(broken), Error) << broken;
}

TEST(Record, AHugeObjectIsReadAsQuicklyAsManySmallOnes) {
    std::string text;
    for (int i = 0; i < 300'000; ++i) // compared with each other, they would take minutes
        text += ",\"" + std::to_string(i) + "\":" + std::to_string(i);
    const Json huge = parseJson("{\"a\":1,\"b\":2,\"a\":3" + text + ",\"7\":0}");
    EXPECT_EQ(huge.members().size(), 300'002);
    // A repeated key keeps its first place and takes the last value: after "a", "b" and "0" to
    // "6", the key "7" stands at index 9 with the 0 from the end.
    EXPECT_EQ(huge.members()[9], Json::Member("7", 0));
    for (const Json& json : {huge, parseJson(R"({"a":1,"b":2,"a":3})")}) {
        EXPECT_EQ(json.members()[0], Json::Member("a", 3));
        EXPECT_EQ(json.members()[1], Json::Member("b", 2));
    }
}

TEST(Record, WritesWhatItReads) {
    const std::string text =
        R"({"smallBlinde":0.1,"id":-7,"isVideo":false,"mask":0,"pots":[null,)"
        R"({"amount":1000000000000,"playerIndexes":"\"\n\u0001ж"}],"refund":null,"balances":{"-1":2},"extra":null})";
    EXPECT_EQ(toJson(fromJson<Table>(text)), text);
}

TEST(Record, SaysWhyATextCannotBeRead) {
    // Returns an empty text when reading succeeds, so a missing error fails the comparisons below
    // as well.
    const auto messageOf = [](std::string_view text) -> std::string {
        try {
            fromJson<Table>(text);
        } catch (const Error& error) {
            return error.message();
        }
        return "";
    };
    EXPECT_THAT(messageOf("{\"id\":"), testing::HasSubstr("Invalid JSON"));
    EXPECT_EQ(messageOf(R"({"pots":5})"), "A list is expected, not 5");
    EXPECT_EQ(messageOf(R"([1,2])"), "An object is expected for Table");
}

} // namespace
} // namespace poker
