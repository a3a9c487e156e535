/*
 * Checks how guild raids and guild dungeons pass from being played through a cooldown to being
 * gone. The fixture opens either kind at a fixed time on the field raid1, and the tests then move
 * the clock. Play ends by the duration in FieldInfoTable, the cooldown by the time limit of the
 * row itself, and GetState works the state out from these and the clock. The conditions that
 * select active and past rows are compared as text and bound values.
 */
#include "records/guild/GuildRaidSchema.h"

#include <gtest/gtest.h>

#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GuildFieldData.h"
#include "records/base/RowCondition.h"
#include "records/guild/GuildExpDungeonSchema.h"
#include "tests/support/TestClock.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

using State = GuildRaidSchema::State;

constexpr uint32_t opened = 1'700'000'000;

class GuildContent : public testing::Test {
protected:
    GuildContent() {
        // The half second is cut off, so play ends 600 seconds after opening.
        addRow(registry.addTable<FieldInfoTable>(), "raid1").duration = 600.5f;
        auto& fields = registry.addTable<FieldTable>();
        const auto add = [&](std::shared_ptr<FieldData> field, const char* id) {
            field->id = id;
            fields.Add(std::move(field));
        };
        // The rows have to be made as their own kinds, because data() checks the kind of the row
        // it finds.
        add(std::make_shared<GuildRaidData>(), "raid1");
        add(std::make_shared<GuildExpDungeonData>(), "dungeon1");
    }

    // Serves both schemas, which share these three fields. Both get the field of the raid, which
    // suits GetState but makes data() of a dungeon throw.
    template <class Content>
    static Content open() {
        Content content;
        content.fieldId = "raid1";
        content.created = opened;
        content.timeLimit = opened + 1000;
        return content;
    }

    // Counts from opened and not from the time set before, so calls do not add up.
    void passSeconds(uint32_t seconds) { clock.set(TimeUtil::FromUSec(opened + seconds)); }

    TestRegistry registry;
    TestClock clock{TimeUtil::FromUSec(opened)};
};

TEST_F(GuildContent, ARaidIsPlayedUntilItsTimeIsOverOrItsBossIsDead) {
    auto raid = open<GuildRaidSchema>();
    raid.remainHp = 50;
    EXPECT_EQ(raid.raidPlayEndTime(), opened + 600);

    const struct {
        uint32_t seconds;
        State state;
    } cases[] = {{0, State::Activated},
                 {599, State::Activated},
                 {600, State::InCooltime},
                 {999, State::InCooltime},
                 {1000, State::Empty}};
    // The limits themselves belong to the next state: 600 is already cooldown and 1000 already
    // empty.
    for (const auto& c : cases) {
        passSeconds(c.seconds);
        EXPECT_EQ(GuildRaidSchema::GetState(&raid), c.state) << c.seconds;
    }

    passSeconds(5);
    // A dead boss ends play at second 5, long before 600.
    raid.remainHp = 0;
    EXPECT_EQ(GuildRaidSchema::GetState(&raid), State::InCooltime);
    raid.remainHp = 50;
    // A field without a row gives no play time, so the raid cools down although its boss lives.
    raid.fieldId = "unknown";
    EXPECT_EQ(GuildRaidSchema::GetState(&raid), State::InCooltime);
    EXPECT_EQ(GuildRaidSchema::GetState(nullptr), State::Empty);
}

TEST_F(GuildContent, ADungeonCoolsDownWhenNoneIsLeftForToday) {
    const auto dungeon = open<GuildExpDungeonSchema>();
    EXPECT_EQ(GuildExpDungeonSchema::GetState(&dungeon, 0), State::Activated);
    passSeconds(600);
    // The second argument is the number of dungeons left today. Once play is over at 600, none
    // left means cooldown and one left means empty.
    EXPECT_EQ(GuildExpDungeonSchema::GetState(&dungeon, 0), State::InCooltime);
    EXPECT_EQ(GuildExpDungeonSchema::GetState(&dungeon, 1), State::Empty);
    EXPECT_EQ(GuildExpDungeonSchema::GetState(nullptr, 1), State::Empty);
}

TEST_F(GuildContent, KnowsItsFieldWhichMustBeOfItsKind) {
    auto raid = open<GuildRaidSchema>();
    ASSERT_TRUE(raid.data());
    EXPECT_EQ(raid.data()->id, "raid1");
    raid.fieldId = "unknown";
    // An unknown id gives null, whereas a row of another kind throws.
    EXPECT_FALSE(raid.data());
    raid.fieldId = "dungeon1";
    EXPECT_ANY_THROW(raid.data());
    EXPECT_ANY_THROW(open<GuildExpDungeonSchema>().data());
}

TEST(GuildRaidSchema, IsHistoryOnceItsCooltimeIsOverOrItsBossIsDead) {
    const uint64_t guild = 70;
    const uint32_t now = 100;
    // The active condition uses > and the history one <=, so a limit equal to now is already
    // history.
    EXPECT_EQ(GuildRaidSchema::BuildActiveWhere(guild, now),
              (RowCondition{"guildId = ? AND timeLimit > ?", {guild, now}}));
    // A raid whose boss died early matches both conditions: with a limit of 200 and no hp left at
    // time 100, it is active and history at once.
    EXPECT_EQ(GuildRaidSchema::BuildHistoryWhere(guild, now),
              (RowCondition{"guildId = ? AND (timeLimit <= ? OR remainHp = ?)", {guild, now, 0}}));
    EXPECT_EQ(GuildExpDungeonSchema::BuildHistoryWhere(guild, now),
              (RowCondition{"guildId = ? AND timeLimit <= ?", {guild, now}}));
}

} // namespace
} // namespace game
