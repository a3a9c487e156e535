/*
 * Runs one record through two synchronizers that flatten its fields, the first into typed
 * callbacks and the second into a dictionary of texts. Two helpers turn what arrives into a single
 * string, so one comparison covers order, names, types and values. Both synchronizers can drop
 * default values, and the expectations show which fields that affects.
 */
#include "sync/SynchronizerAddData.h"

#include <gtest/gtest.h>

#include "core/generic/Enum.h"
#include "core/text/Format.h"
#include "sync/DictionarySynchronizer.h"

namespace game {
namespace {

GAME_ENUM(Rank, None, First)

struct Fields {
    int32_t i32 = 0;
    int8_t i8 = 0;
    uint16_t u16 = 0;
    uint64_t teamId = 0;
    float f32 = 0;
    bool flag = false;
    Text text;
    Rank rank = Rank::None;
    List<int32_t> list = {1};

    // The order of these calls is the order in the expected strings. The list comes last and
    // appears in none of them, because only plain fields are handed on.
    void sync(ISynchronizer& s) {
        s.sync("i32", i32);
        s.sync("i8", i8);
        s.sync("u16", u16);
        s.syncteamid("teamId", teamId);
        s.sync("f32", f32);
        s.sync("flag", flag);
        s.sync("text", text);
        s.syncenum("rank", rank);
        s.sync("list", list);
    }
};

// Notes each call with the type of its value.
struct Receiver : SynchronizerAddData::ICallback {
    std::string calls;

    // The type text comes from the overload that was called, so the result shows the widening:
    // int8_t and uint16_t both arrive as int32.
    void note(const char* type, const char* name, const auto& value) {
        calls += format("{0} {1}={2}, ", type, name, value);
    }
    void AddData(const char* name, const Text& value) override { note("text", name, value); }
    void AddData(const char* name, int32_t value) override { note("int32", name, value); }
    void AddData(const char* name, uint32_t value) override { note("uint32", name, value); }
    void AddData(const char* name, int64_t value) override { note("int64", name, value); }
    void AddData(const char* name, uint64_t value) override { note("uint64", name, value); }
    void AddData(const char* name, float value) override { note("float", name, value); }
    void AddData(const char* name, double value) override { note("double", name, value); }
    void AddData(const char* name, bool value) override { note("bool", name, value); }
};

std::string received(Fields fields, bool removeDefaults) {
    Receiver receiver;
    SynchronizerAddData s(receiver, removeDefaults);
    fields.sync(s);
    return receiver.calls;
}

std::string inDictionary(Fields fields, bool removeDefaults) {
    // The entry present beforehand shows whether a dropped default leaves an old value alone or
    // replaces it.
    Dictionary<std::string, Text> dic = {{"i32", "old"}};
    DictionarySynchronizer s(dic, removeDefaults);
    fields.sync(s);
    std::string text;
    // An absent text is printed as its bare name, which keeps it apart from an empty one, printed
    // with an equals sign.
    for (const auto& [name, value] : dic) text += name + (value.present() ? "=" + value.get() : "") + ", ";
    return text;
}

// The list is not given here and keeps its initial element 1, so its absence from the results is
// not due to being empty.
const Fields filled = {-7, -1, 65535, 1ULL << 40, 0.5f, true, "t", Rank::First};

TEST(SynchronizerAddData, HandsPlainFieldsOverInOrderWithTheirTypes) {
    EXPECT_EQ(received(filled, true),
              "int32 i32=-7, int32 i8=-1, int32 u16=65535, uint64 teamId=1099511627776, float f32=0.5, "
              "bool flag=True, text text=t, text rank=First, ");
    // An enum is passed on even when it has its first value; the other defaults are dropped.
    EXPECT_EQ(received(Fields(), true), "text rank=None, ");
    EXPECT_EQ(
        received(Fields(), false),
        "int32 i32=0, int32 i8=0, int32 u16=0, uint64 teamId=0, float f32=0, bool flag=False, text text=, "
        "text rank=None, ");
}

TEST(DictionarySynchronizer, StoresPlainFieldsAsTexts) {
    EXPECT_EQ(inDictionary(filled, true),
              "i32=-7, i8=-1, u16=65535, teamId=1099511627776, f32=0.5, flag=True, text=t, rank=First, ");
    // The default i32 is skipped and not erased, so the old entry survives. Without dropping, it
    // becomes 0.
    EXPECT_EQ(inDictionary(Fields(), true), "i32=old, rank=None, ");
    EXPECT_EQ(inDictionary(Fields(), false),
              "i32=0, i8=0, u16=0, teamId=0, f32=0, flag=False, text, rank=None, ");
}

} // namespace
} // namespace game
