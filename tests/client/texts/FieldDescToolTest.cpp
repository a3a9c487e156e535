/*
 * Checks what players read about a field: its rules, its opening times, how crowded it is and how
 * strong its enemies are. Rules come from texts with places in braces, filled from the tables and
 * from the kind of content. The tests therefore change the loaded parameters first and build the
 * text afterwards. fill lets one field, OgreDen, pass for any content, so no row is needed for
 * each kind.
 */
#include "client/texts/FieldDescTool.h"

#include <gtest/gtest.h>

#include "client/texts/FieldDescGetArgs.h"
#include "core/settings/BuildSetting.h"
#include "core/text/TextUtil.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/ContentsUnlockTable.h"
#include "tests/support/Changeable.h"
#include "tests/support/SampleData.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestTexts.h"

namespace game {
namespace {

struct FieldDescToolTest : testing::Test {
    TestEngine engine;
    SampleData data;
    TestTexts texts;

    // The field's rules as if it were of that content.
    static std::string fill(const std::string& text, ContentType content) {
        // args keeps only the address of row, so the text has to be built while row is still in
        // scope.
        FieldDescTool::FieldDescGetArgs args("OgreDen");
        ContentsUnlockData row;
        row.id = content;
        args.contentUnlockData = &row;
        return FieldDescTool::doBuildDungeonDesc(text, args);
    }
};

TEST_F(FieldDescToolTest, TellsTheRulesOfADungeon) {
    // A text for the current build stage, with the stage in lower case at its end, goes before the
    // general one.
    const std::string own = "ogreden_" + toLower(toText(BuildSetting::runtimeStage()));
    // What follows a colon within the braces changes nothing here, so {duration:xyz} is 1h as
    // well. Names must match in case: {Title} is unknown and comes out as {key}.
    texts.set("dungeondesc", "ogreden", "{title} {duration} {cooltime} {duration:xyz} {Title}");
    EXPECT_EQ(FieldDescTool::buildDungeonDesc("OgreDen"), "Ogre Den 1h 1d 1h {key}");
    texts.set("dungeondesc", own, "Here {title}");
    EXPECT_EQ(FieldDescTool::buildDungeonDesc("OgreDen"), "Here Ogre Den");
    // A second argument replaces the field's own name as the title.
    EXPECT_EQ(FieldDescTool::buildDungeonDesc("OgreDen", "Village"), "Here Village");
}

TEST_F(FieldDescToolTest, CastlesAndGuildBattlesHaveTimesOfTheirOwn) {
    auto& parameters = changeable(Data::LoadedTable<GameParameters>());
    parameters.castleBattle.battleDuration = 20;
    EXPECT_EQ(fill("{duration}", ContentType::Battle_Castle), "20m");
    parameters.guildPvP.dayOfWeek = DayOfWeek::Saturday;
    parameters.guildPvP.startHour = 20;
    parameters.guildPvP.endHour = 22;
    // Guild battles have no time for bids, so that place is left blank instead of showing its
    // braces.
    EXPECT_EQ(fill("{periods}|{bidPeriods}", ContentType::Battle_GuildPvP), "Saturday 20:00~22:00|");
    parameters.guildParameters.maxExpDungeonPerDay = 1200;
    EXPECT_EQ(fill("{maxCountPerDay}", ContentType::Battle_GuildExpDungeon), "1,200");

    // A phase has only a start and lasts until the next one begins: the battle runs from 20:30 to
    // the result at 21:00. The day is written again only if the end falls on another day.
    parameters.castleBattle.phasesOfWeek = {{CastlePhase::Bid, TimeOfWeek{DayOfWeek::Monday, 10}},
                                            {CastlePhase::Battle, TimeOfWeek{DayOfWeek::Friday, 20, 30}},
                                            {CastlePhase::Result, TimeOfWeek{DayOfWeek::Friday, 21}}};
    EXPECT_EQ(fill("{periods}", ContentType::Battle_Castle), "Friday 20:30~21:00");
    EXPECT_EQ(fill("{bidPeriods}", ContentType::Battle_Castle), "Monday 10:00~Friday 20:30");
}

TEST_F(FieldDescToolTest, TellsHowFullAndHowHardItIs) {
    // The counts lie on both sides of the limits: 19 is still quiet and 20 is not, 69 is crowded
    // and 70 is full. A negative count gives a dash.
    const std::pair<int32_t, const char*> crowds[] = {{-1, "-"},           {0, "Quiet"}, {19, "Quiet"},
                                                      {20, "Some people"}, {59, "Busy"}, {69, "Crowded"},
                                                      {70, "Full"}};
    for (const auto& [count, text] : crowds)
        EXPECT_EQ(FieldDescTool::buildResourceDungeonStatus(count), text) << count;
    EXPECT_EQ(FieldDescTool::buildDangerLevel(1000, 1010), "Fair");
    // One point decides: 10 above is still fair, 11 above is easy.
    EXPECT_EQ(FieldDescTool::buildDangerLevel(1000, 1011), "Easy");
    EXPECT_EQ(FieldDescTool::getDifficultyColor(4), Color(1, 0, 0));
    EXPECT_EQ(FieldDescTool::getDifficultyColor(5), Color(1, 1, 1));
    EXPECT_EQ(FieldDescTool::getDifficultyColor(-1), Color(1, 1, 1));

    SpawnInfoData young, old;
    young.level = 3;
    old.level = 12;
    // The higher level comes first, which shows that the range is searched for and not read off
    // the order. Equal levels are written once.
    const std::vector<const SpawnInfoData*> spawns = {&old, &young}, twins = {&old, &old};
    EXPECT_EQ(FieldDescTool::buildFieldDataRecommendLevelDesc(spawns), "Enemies of level 3 to 12");
    EXPECT_EQ(FieldDescTool::buildFieldDataRecommendLevelDesc(twins), "Enemies of level 12");
}

} // namespace
} // namespace game
