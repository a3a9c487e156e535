// What authors set on stages, and what the rows of fields get from it.
#include <gtest/gtest.h>

#include "client/field/layout/AreaDataSetting.h"
#include "client/field/layout/SpawnPoint.h"
#include "client/field/layout/TriggerPoint.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "core/ids/Uid.h"
#include "engine/templates/Templates.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

// Members are built in the order they are declared, so the engine is there before the stage object
// is created.
class FieldLayout : public testing::Test {
protected:
    TestEngine engine;
    SceneObject* stage = SceneObject::create("stage");
};

TEST_F(FieldLayout, AMonsterKeepsItsIdUntilItBecomesABoss) {
    SpawnPoint point;
    point.spawnInfoId = "s3";
    const uint64_t first = point.GenUid();
    EXPECT_FALSE(Uid::IsBoss(first));
    // The row takes the id that GenUid has given before, not a fresh one.
    EXPECT_EQ(point.ToData("F1")->monsterUid, first);
    // IsBoss reads the id alone, so a spawn point that turns into a boss can't keep its first id:
    // GenUid has to give another.
    point.boss = true;
    EXPECT_TRUE(Uid::IsBoss(point.GenUid()));
    // The row's id is the field's and the point's own joined by a dot, while race() below still
    // gives the part without the field.
    EXPECT_EQ(point.ToData("F1")->spawnInfoId, "F1.s3");
    EXPECT_EQ(point.race(), "s3");
}

TEST_F(FieldLayout, AWayMayEndAtAnObject) {
    auto* const spawn = FieldSettingSpawn::create(stage, "Wolf", {1, 0, 2}, 90);
    EXPECT_EQ(spawn->object()->name, "Wolf");
    EXPECT_TRUE(spawn->ToData("F1")->pathPoints.present());
    // A new spawn has a path in its row. Once it is reset and no target is set, the row has none.
    spawn->spawnPoint.pathPoints.reset();
    EXPECT_TRUE(spawn->ToData("F1")->pathPoints.absent());
    // The points of a way are relative to the start. With the start at (1, 0, 2) and the target at
    // (4, 0, 3), the only point is (3, 0, 1).
    spawn->spawnPoint.pos = {1, 0, 2};
    spawn->spawnPoint.pathPointTarget = SceneObject::create("end", stage);
    spawn->spawnPoint.pathPointTarget->setPosition({4, 0, 3});
    EXPECT_EQ(spawn->ToData("F1")->pathPoints, (List<Vec3>{{3, 0, 1}}));

    NpcPointData point;
    point.id = "Guard";
    point.pathPoints = {{1, 0, 0}};
    auto* const npc = FieldSettingNpc::create(stage, point);
    npc->object()->setPosition({1, 0, 1});
    npc->pathPointTarget = spawn->spawnPoint.pathPointTarget;
    // The target comes after the points that were set by hand, again relative to the object: (4,
    // 0, 3) less (1, 0, 1) is (3, 0, 2).
    EXPECT_EQ(npc->getPathPoints(), (List<Vector3>{{1, 0, 0}, {3, 0, 2}}));
}

TEST_F(FieldLayout, TriggersAreNamedAfterWhatTheyWaitFor) {
    using enum TriggerType;
    const std::pair<std::vector<TriggerType>, const char*> cases[] = {
        {{}, "Trigger"},
        {{HeroInRange}, "Trigger[HeroInRange]"},
        {{HeroInRange, MonsterNotInRange}, "Trigger[HeroInRange][MonsterNotInRange]"},
        {{HeroInRange, MonsterNotInRange, None}, "Trigger"}};
    // Names follow the order of the conditions. A list that contains None gets the bare name, even
    // though two other conditions stand before it.
    for (const auto& [conditions, name] : cases) {
        const auto* const made = FieldSettingTrigger::create(stage, conditions, {1, 0, 2}, 5);
        EXPECT_EQ(made->object()->name, name);
        EXPECT_TRUE(made->triggerPoint.oneTime && made->triggerPoint.startDelay == 5);
    }
}

// A template, the field's row and a template's settings again.
TEST_F(FieldLayout, AreasGoToTheRowAndBack) {
    // A key that is repeated adds to its list: two lines of tasks make two tasks, and path given
    // twice makes two points.
    Templates::addFile("Stage", R"(
Stage:
  Smith: FieldSettingNpc
    aloneMoveType Loop
  area: FieldSettingArea
    area 2
    pos 1 0 3
    predialog hello
    tasks type VisitNpc, npc Smith, path 1 0 0, path 2 0 0, extraNpcs Guard
    tasks type HuntMonster, raceTypes Wolf, raceTypes Boar, reqValue 3
)");
    // The checks read a copy of the template, so they also cover what copying has to keep.
    SceneObject* const made = Templates::copy(*Templates::make("Stage", stage), stage);
    ASSERT_TRUE(made);
    const AreaDataSetting& authored = made->getInTree<FieldSettingArea>()->data;
    const auto row = authored.toData("F1");
    EXPECT_EQ(row->area, 2);
    EXPECT_EQ(row->pos, (Vec3{1, 0, 3}));
    ASSERT_EQ(row->tasks.size(), 2u);
    const QuestTask &visit = *row->tasks[0], &hunt = *row->tasks[1];
    EXPECT_EQ(visit.npcId, "Smith");
    EXPECT_EQ(visit.fieldId, "F1");
    EXPECT_EQ(visit.path, (List<Vector3>{{1, 0, 0}, {2, 0, 0}}));
    // What a task's line leaves out stays absent or empty in the row, as here and for the npcId of
    // the hunt.
    EXPECT_TRUE(visit.raceTypes.absent());
    EXPECT_EQ(hunt.raceTypes, (List<RaceType>{RaceType("Wolf"), RaceType("Boar")}));
    EXPECT_EQ(hunt.reqValue, 3);
    EXPECT_EQ(hunt.npcId, "");

    AreaDataSetting again;
    again.fromData(*row, *made);
    EXPECT_EQ(again.predialog, "hello");
    EXPECT_EQ(again.pos, Vector3(1, 0, 3));
    ASSERT_EQ(again.tasks.size(), 2u);
    // The row knows the character only by the name "Smith". That is why fromData also gets the
    // tree, in which it finds the object again.
    EXPECT_EQ(again.tasks[0].npc, made->getInTree<FieldSettingNpc>());
    EXPECT_EQ(again.tasks[1].raceTypes, hunt.raceTypes);
}

} // namespace
} // namespace game
