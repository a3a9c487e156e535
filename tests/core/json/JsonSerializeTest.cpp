/*
 * Checks the JSON writer and reader on records whose members are listed by macro. JSON_MEMBERS
 * gives the keys and their order, serializeToJson writes them, and parseJson builds a new record
 * and overwrites the members the text names, throwing a JsonException with line and position on
 * bad input. deserializeFromJson turns such a failure into a null pointer and, if asked, log
 * lines. JsonValue holds a document of unknown shape.
 */
#include "core/json/JsonSerialize.h"

#include <gmock/gmock.h>
#include <gtest/gtest.h>

#include <map>
#include <random>
#include <thread>

#include "core/containers/Dictionary.h"
#include "core/generic/Enum.h"
#include "core/json/JsonMembers.h"
#include "core/json/JsonValue.h"
#include "core/values/RaceType.h"
#include "tests/support/LogCapture.h"

namespace game {
namespace {

using JsonSerialize::deserializeFromJson;
using JsonSerialize::parseJson;
using JsonSerialize::serializeToJson;
using testing::ElementsAre;
using testing::HasSubstr;

// The values run from 0 to 3, and as dictionary keys they are written as numbers: A becomes "3".
GAME_ENUM(Grade, None, C, B, A)

enum class Item : int32_t { None, Sword = 5 };
// Chosen by its argument type alone; the value is not used. The static table is built once, on the
// first call.
const EnumTable& enumTable(Item) {
    static const EnumTable table(std::vector<EnumMember>{{"None", 0}, {"Sword", 5}}, typeid(Item));
    return table;
}

struct Reward {
    Item item = Item::None;
    int64_t count = 1;
    JSON_MEMBERS(item, count)
};

struct Quest {
    int32_t id = 7;
    Text title;
    std::string note = "new";
    bool open = true;
    float rate = 0.1f;
    Grade grade = Grade::C;
    RaceType race;
    Maybe<int32_t> limit;
    Reward main{Item::Sword, 3};
    std::unique_ptr<Reward> extra;
    List<int32_t> levels{1, 2};
    List<std::shared_ptr<Reward>> rewards;
    Dictionary<std::string, float> prices{{"gold", 1.0f}};
    std::map<Grade, uint64_t> counts;
    JSON_MEMBERS(id, title, note, open, rate, grade, race, limit, main, extra, levels, rewards, prices,
                 counts)
};

struct DailyQuest : Quest {
    // The key is "default", without the underscore, since a C++ keyword cannot name a member.
    int32_t default_ = 0;
    JSON_MEMBERS_AFTER(Quest, default_)
};

TEST(JsonSerialize, WritesEveryKindOfMemberAndReadsItBack) {
    Quest quest;
    quest.title = "a \"b\"\n\x01\xED\x95\x9C";
    quest.race = RaceType("Knight");
    quest.limit = 0;
    quest.extra = std::make_unique<Reward>();
    quest.rewards.edit() = {std::make_shared<Reward>(Reward{Item::Sword, int64_t{1} << 60}), nullptr};
    // Too large for a double to hold exactly, so the digits show that whole numbers do not pass
    // through one.
    quest.counts[Grade::A] = UINT64_MAX;
    const std::string json =
        R"({"id":7,"title":"a \"b\"\n\u0001한","note":"new","open":true,"rate":0.1,"grade":"C","race":"Knight",)"
        R"("limit":0,"main":{"item":"Sword","count":3},"extra":{"item":"None","count":1},"levels":[1,2],)"
        R"("rewards":[{"item":"Sword","count":1152921504606846976},null],"prices":{"gold":1.0},)"
        R"("counts":{"3":18446744073709551615}})";
    EXPECT_EQ(serializeToJson(quest), json);
    EXPECT_EQ(serializeToJson(*parseJson<Quest>(json)), json);
}

TEST(JsonSerialize, ReplacesWhatTheTextGivesAndKeepsTheRest) {
    // Keys and enum names match in any case, single quotes are accepted, and "12", 5 and 0 are
    // converted to the member's type. The bracket inside "]" must not end the skipped array.
    const auto quest = parseJson<DailyQuest>(
        R"({"ID": "12", "unknown": [{"a": [1, "]"]}, null], "levels": [3], "main": {"count": 4},
            'title': 5, "open": 0, "grade": "b", "default": 9, "prices": {"gem": 2}, "counts": {"C": 1, "2": 3}})");
    EXPECT_EQ(quest->id, 12);
    EXPECT_EQ(quest->title, "5");
    EXPECT_EQ(quest->note, "new");
    EXPECT_FALSE(quest->open);
    EXPECT_EQ(quest->grade, Grade::B);
    // The nested object starts from a fresh Reward, not from the Sword that Quest puts in main.
    EXPECT_EQ(quest->main.item, Item::None);
    EXPECT_EQ(quest->main.count, 4);
    EXPECT_THAT(quest->levels.get(), ElementsAre(3));
    EXPECT_EQ(quest->prices, (Dictionary<std::string, float>{{"gem", 2.0f}}));
    EXPECT_EQ(quest->counts, (std::map<Grade, uint64_t>{{Grade::C, 1}, {Grade::B, 3}}));
    EXPECT_EQ(quest->default_, 9);
}

TEST(JsonSerialize, LeavesOutNullAndDefaultMembers) {
    Quest quest;
    quest.limit = 0;
    quest.open = false;
    quest.rate = 0;
    quest.prices.clear();
    quest.main = {};
    // The flags turn on indentation, leaving out nulls and leaving out defaults. Default means the
    // zero of the type and not the member's initial value, so id 7 and count 1 are written. limit
    // stays because it holds a 0 and is not empty.
    EXPECT_EQ(serializeToJson(quest, true, true, true), R"({
  "id": 7,
  "note": "new",
  "grade": "C",
  "limit": 0,
  "main": {
    "count": 1
  },
  "levels": [
    1,
    2
  ],
  "prices": {},
  "counts": {}
})");
    EXPECT_THAT(serializeToJson(quest, false, true),
                HasSubstr(R"("open":false,"rate":0.0,"grade":"C","limit":0)"));
}

TEST(JsonSerialize, ItemTypesAreReadByNameOrNumberAndUnknownNamesAreNone) {
    // 4294967301 is 2^32 + 5 and wraps to 5, Sword; 77 has no name and keeps its number.
    EXPECT_THAT(*parseJson<std::vector<Item>>(R"(["sWORD", 5, 4294967301, 77, "Axe"])"),
                ElementsAre(Item::Sword, Item::Sword, Item::Sword, Item{77}, Item::None));
    EXPECT_EQ(serializeToJson(std::vector{Item::Sword, Item{77}}), R"(["Sword",77])");
}

TEST(JsonSerialize, MalformedTextsAreRefusedWithTheirPlace) {
    // Positions count from 1 and in characters: 한 takes one place and not three, which puts the
    // stray "note" at 15. In the last case the object and 99 brackets make 100 levels, so bracket
    // 100, at 5 + 100, is refused.
    const std::pair<std::string, const char*> cases[] = {
        {"", "Unexpected end of the text. Line 1, position 1."},
        {"nonsense", "Unexpected character. Line 1, position 1."},
        {"{\"id\": 1,\n \"title\": \"한\" \"note\"}", "Unexpected character. Line 2, position 15."},
        {"{\"id\": 1,}", "Unexpected character. Line 1, position 10."},
        {"{\"levels\": [1 2]}", "Unexpected character. Line 1, position 15."},
        {"{\"title\": \"abc}", "Unterminated text. Line 1, position 11."},
        {"{\"title\": \"\\u12\"}", "Bad escape sequence. Line 1, position 11."},
        {"{\"id\": 1} x", "Unexpected character. Line 1, position 11."},
        {"{\"id\": 1.5}", "Error converting value 1.5 to a number. Line 1, position 8."},
        {"{\"id\": 3000000000}", "Error converting value 3000000000 to a number. Line 1, position 8."},
        {"{\"id\": null}", "Unexpected token Null. Line 1, position 8."},
        {"{\"main\": 5}", "Unexpected token Integer in place of an object. Line 1, position 10."},
        {"{\"main\": {\"item\": null}}", "Cannot convert null value to Item. Line 1, position 19."},
        {"{\"main\": {\"item\": 1.5}}", "Unexpected token Float when parsing enum. Line 1, position 19."},
        {"{\"grade\": \"X\"}", "Error converting value X to type 'Grade'. Line 1, position 11."},
        {"{\"race\": {}}", "Unexpected token StartObject when parsing enum. Line 1, position 10."},
        {"{\"x\":" + std::string(100'000, '['), "The text is nested too deeply. Line 1, position 105."},
    };
    for (const auto& [json, message] : cases) {
        try {
            parseJson<Quest>(json);
            ADD_FAILURE() << json;
        } catch (const JsonException& e) {
            EXPECT_STREQ(e.what(), message);
        }
    }
}

TEST(JsonSerialize, DamagedTextsEndInAResultOrAnError) {
    Quest quest;
    quest.title = "\\ \"\n";
    quest.rewards.edit().push_back(std::make_shared<Reward>());
    const std::string json = serializeToJson(quest, true);
    const std::string signs = "{}[]\":,\\u0e-n\x80";
    std::mt19937 random(1);
    int refused = 0;
    for (int i = 0; i < 5000; ++i) {
        // Odd rounds also cut the text, possibly to nothing, which the loop below allows for.
        std::string damaged = json.substr(0, i % 2 ? random() % json.size() : json.size());
        for (int n = 0; n < 3 && !damaged.empty(); ++n) {
            damaged[random() % damaged.size()] = signs[random() % signs.size()];
        }
        try {
            // An exception of another type would fail the test. JsonValue is tried just on texts
            // that Quest accepted.
            parseJson<Quest>(damaged);
            parseJson<JsonValue>(damaged);
        } catch (const JsonException&) {
            ++refused;
        }
    }
    EXPECT_GT(refused, 4000);
}

TEST(JsonSerialize, FailuresGiveNothingAndAreLoggedAsAsked) {
    LogCapture log;
    EXPECT_EQ(deserializeFromJson<Quest>("nonsense", false), nullptr);
    EXPECT_EQ(deserializeFromJson<Quest>("null"), nullptr);
    EXPECT_TRUE(log.lines().empty());

    EXPECT_EQ(deserializeFromJson<Quest>("nonsense", true), nullptr);
    ASSERT_EQ(log.lines().size(), 3u);
    EXPECT_EQ(log.lines()[0], "nonsense");
    EXPECT_EQ(log.lines()[1], "Unexpected character. Line 1, position 1.");

    // One bad element costs the whole list, and this call logs unasked, three lines more.
    EXPECT_TRUE(JsonSerialize::deserializeListFromJson<Reward>("[{}, 5]").empty());
    EXPECT_EQ(log.lines().size(), 6u);
}

TEST(JsonSerialize, RepliesAreNeverLogged) {
    LogCapture log;
    // The address is cut at its query, the value is shown as dots and the text just by its size,
    // so the secret reaches no log line.
    EXPECT_EQ(JsonSerialize::deserializeReply<Quest>(R"({"id": "secret"})", "https://host/login?key=secret"),
              nullptr);
    EXPECT_THAT(log.lines(),
                ElementsAre("Unreadable reply from https://host/login, 16 bytes: Error converting "
                            "value ... to a number. Line 1, position 8."));
}

TEST(JsonSerialize, KeysAreNumbersOfEnumerationsAndTextsOfAllElse) {
    EXPECT_EQ(JsonSerialize::toSerializeKey(Grade::A), "3");
    EXPECT_EQ(JsonSerialize::toSerializeKey("gold"), "gold");
    EXPECT_EQ(JsonSerialize::toSerializeKey(12), "12");
}

// No other test uses this record, so the threads below may meet in its first use.
struct Sound {
    Text name;
    Grade grade = Grade::None;
    JSON_MEMBERS(name, grade)
};

TEST(JsonSerialize, ParallelLoadersReadTheSameRecords) {
    std::vector<std::thread> loaders;
    for (int i = 0; i < 8; ++i) {
        loaders.emplace_back([] {
            const auto sounds = parseJson<std::vector<Sound>>(R"([{"name": "hit", "grade": "A"}])");
            EXPECT_EQ(sounds->at(0).name, "hit");
            EXPECT_EQ(sounds->at(0).grade, Grade::A);
        });
    }
    for (std::thread& loader : loaders) loader.join();
}

TEST(JsonValue, HoldsAnyDocument) {
    const std::string json = R"({"a":[1.50,true,null,"x"],"b":{"c":-3}})";
    const auto value = parseJson<JsonValue>(json);
    EXPECT_EQ((*value)["b"]["c"].as<int>(), -3);
    EXPECT_EQ((*value)["a"][3].text(), "x");
    // An index past the end gives a null value, which can be indexed again.
    EXPECT_TRUE((*value)["a"][9]["none"].isNull());
    EXPECT_THROW((*value)["a"][3].as<int>(), FormatException);
    // 1.50 comes back with its last zero, so a number has to keep its written form.
    EXPECT_EQ(serializeToJson(*value), json);
}

} // namespace
} // namespace game
