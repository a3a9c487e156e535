#include <gmock/gmock.h>

#include "battle/params/DungeonKinds.h"
#include "battle/params/FieldBattleParam.h"
#include "battle/params/ObserverBattleParam.h"
#include "data/field/FieldTable.h"
#include "sync/registry/SerializerList.h"
#include "tests/support/RecordBytes.h"
#include "tests/support/TestRegistry.h"

namespace game {
namespace {

// What the client does in a battle: "area 0, channel, victory, start, dungeon, field, global".
std::string answersOf(const BattleParam& param) {
    std::string answers = format("area {0}", param.CurArea());
    if (param.UseChannel()) answers += ", channel";
    if (param.showVictorySeq()) answers += ", victory";
    if (param.showReadyStartEffect()) answers += ", start";
    if (param.IsDungeon()) answers += ", dungeon";
    if (param.IsField()) answers += ", field";
    if (param.IsGlobalDungeon()) answers += ", global";
    return answers;
}

TEST(BattleParam, TellsWhatItsKindOfBattleIsLike) {
    const TestRegistry registry;
    std::map<std::string, std::vector<int32_t>> kinds;
    for (const auto& [id, def] : SerializerList::BattleParamSet().idxTbl) {
        const auto object = def.Create();
        const auto& param = dynamic_cast<const BattleParam&>(*object);
        EXPECT_EQ(param.channelNumber, -1) << id;
        kinds[answersOf(param)].push_back(id);
    }
    for (auto& [answers, ids] : kinds) std::ranges::sort(ids);
    const std::map<std::string, std::vector<int32_t>> expected = {
        {"area 0", {551, 560, 564, 1276, 1295, 1371, 1606}},
        {"area 0, channel", {554, 555}},
        {"area 0, channel, field", {550}},
        {"area 0, global", {1521, 1687, 1734}},
        {"area 0, victory, start", {1308}},
        {"area -1, victory", {1120}},
        {"area -1, victory, start", {553, 556, 557, 558, 559, 561, 562, 563, 1352, 1471}}};
    EXPECT_EQ(kinds, expected);
}

TEST(BattleParam, DungeonsInsideAFieldKeepItsSurroundings) {
    QuestDungeonBattleParam quest;
    quest.curArea = 2;
    quest.isFieldDungeon = true;
    EXPECT_EQ(answersOf(quest), "area 2, dungeon");

    WorldBossBattleParam boss;
    boss.curArea = 2;
    boss.isFieldDungeon = true;
    EXPECT_EQ(answersOf(boss), "area 0, start") << "whatever it holds";
    EXPECT_EQ(roundTrip(boss)->curArea, 2);
}

TEST(BattleParam, FieldsWherePlayersFightHaveNoChannels) {
    TestRegistry registry;
    auto& fields = registry.addTable<FieldTable>();
    for (const bool pkMode : {false, true}) {
        auto field = std::make_shared<FieldData>();
        field->id = pkMode ? "Arena" : "Meadow";
        field->pkMode = pkMode;
        fields.Add(field);
    }
    FieldBattleParam param;
    for (const auto& [field, channels] : {std::pair("Meadow", true), {"Arena", false}, {"Unknown", true}}) {
        param.fieldId = field;
        EXPECT_EQ(param.UseChannel(), channels) << field;
    }
}

TEST(BattleParam, AnObserverSeesTheWatchedBattle) {
    ObserverBattleParam observer;
    EXPECT_EQ(answersOf(observer), "area 0") << "before it has one";
    const auto watched = std::make_shared<ExpDungeonBattleParam>();
    watched->curArea = 3;
    observer.targetParam = watched;
    EXPECT_EQ(answersOf(observer), "area 3, start");
    EXPECT_EQ(observer.getPlayerTeamFlag(1), -1);
}

TEST(BattleParam, KeepsAnAbsentListOfPlayersApartFromAnEmptyOne) {
    ExpDungeonBattleParam param;
    EXPECT_TRUE(roundTrip(param)->playerInfos.absent());
    param.playerInfos.edit();
    EXPECT_TRUE(roundTrip(param)->playerInfos.present());
}

} // namespace
} // namespace game
