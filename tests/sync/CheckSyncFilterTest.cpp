/*
 * Runs a CheckSyncFilter over the fields of an item, in place of a synchronizer that would read or
 * write them, and checks whether it reports a failed condition. The conditions are texts by field
 * name. A failure stays until Clear, so a filter that is used for several records has to be
 * cleared between them.
 */
#include "sync/CheckSyncFilter.h"

#include <gtest/gtest.h>

#include "core/generic/Enum.h"

namespace game {
namespace {

GAME_ENUM(Kind, None, Weapon)

struct Item {
    int32_t level = 5;
    bool rare = true;
    Text name = "Great Sword of Fire";
    // Has no value, and matches like an empty text: the conditions "" and "c:" hold for it, "x"
    // does not.
    Text absent;
    RaceType race = RaceType("Warrior");
    Kind kind = Kind::Weapon;
    List<int32_t> list = {1};

    void sync(ISynchronizer& s) {
        s.sync("level", level);
        s.sync("rare", rare);
        s.sync("name", name);
        s.sync("absent", absent);
        s.sync("race", race);
        s.syncenum("kind", kind);
        s.sync("list", list);
    }
};

TEST(CheckSyncFilter, TellsWhetherAConditionFails) {
    // Values are compared as whole texts without regard to case, so "sword" fails for the longer
    // name. After "c:", in lower case only, each part between semicolons must occur somewhere in
    // the value, and empty parts are passed over. An enum goes by its name, not its number.
    // Conditions on lists, on unknown keys or without a value filter nothing.
    const struct {
        const char* key;
        Text condition;
        bool filtered;
    } cases[] = {
        {"level", "5", false},
        {"level", "50", true},
        {"level", "-5", true},
        {"rare", "true", false},
        {"race", "WARRIOR", false},
        {"kind", "weapon", false},
        {"kind", "1", true},
        {"name", "sword", true},
        {"name", "c:sword;fire", false},
        {"name", "c:fire;;SWORD", false},
        {"name", "c:sword;ice", true},
        {"name", "C:sword", true},
        {"absent", "c:", false},
        {"absent", "", false},
        {"absent", "x", true},
        {"list", "x", false},
        {"other", "x", false},
        {"level", {}, false},
    };
    for (const auto& [key, condition, filtered] : cases) {
        const Dictionary<std::string, Text> filters = {{key, condition}};
        CheckSyncFilter filter(filters);
        Item().sync(filter);
        EXPECT_EQ(filter.Filtered(), filtered) << key << " " << condition.get();
    }
}

TEST(CheckSyncFilter, StaysFailedUntilCleared) {
    const Dictionary<std::string, Text> filters = {{"type", "item"}};
    CheckSyncFilter filter(filters);
    // The value comes back unchanged even though its condition fails.
    EXPECT_EQ(filter.DoFilter("type", std::string("pet")), "pet");
    // A match does not undo the earlier failure.
    filter.DoFilter("type", std::string("item"));
    EXPECT_TRUE(filter.Filtered());
    filter.Clear();
    filter.DoFilter("type", std::string("Item"));
    EXPECT_FALSE(filter.Filtered());
}

} // namespace
} // namespace game
