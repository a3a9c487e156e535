/*
 * Tries out the flag, the areas, the storm and the tower that game modes place in a field. Small
 * proxies record what an entity tells its view, and the tests compare these records with the
 * entity's own state. Copies made from the written bytes show what reaches other programs. The
 * storm depends on the test clock, while the flag follows its carrier in update.
 */
#include <gmock/gmock.h>

#include "battle/entities/AreaEntity.h"
#include "battle/entities/FieldObjectProxies.h"
#include "battle/entities/Flag.h"
#include "battle/entities/SkyLightTower.h"
#include "battle/entities/Storm.h"
#include "core/math/Vector2.h"
#include "data/modes/GuildBattleFieldTable.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "tests/battle/entities/FieldObjects.h"
#include "tests/support/TestClock.h"

namespace game {
namespace {

using testing::ElementsAre;
using testing::Pair;

// Ticks in one second, used to turn the moments of the storm into clock times.
constexpr int64_t second = 10'000'000;

TEST_F(FieldObjects, AFlagGoesWithTheUnitThatMayCarryIt) {
    struct View : IFlagProxy {
        void OnHolderChanged(uint64_t from, uint64_t to) override { changes.emplace_back(from, to); }
        std::vector<std::pair<uint64_t, uint64_t>> changes;
    };
    Monster& carrier = battle.add(Uid::PC);
    const uint64_t uid = carrier.getUid();
    carrier.setPos({3, 0, 3});
    Flag flag(1, world);
    const auto view = std::make_shared<View>();
    flag.setProxy(view);

    // Holding the flag and carrying it are two things: the holder is set at once, but the position
    // follows in update and needs the FlagHolder state on the unit.
    flag.Hold(uid);
    flag.update(0.1f, 0);
    EXPECT_EQ(flag.getPos(), Vector3::zero) << "the carrier may not take it along";
    EXPECT_EQ(sent(flag)->holder(), uid);
    carrier.addLegacyState(5, MonsterStateType::FlagHolder, true, {}, 60, nullptr);
    flag.update(0.1f, 0);
    EXPECT_EQ(flag.getPos(), Vector3(3, 0, 3));
    // Holding it again with the same unit keeps the state but is reported as a change from uid to
    // uid.
    flag.Hold(uid);
    EXPECT_TRUE(carrier.checkState(MonsterStateType::FlagHolder)) << "he hears it once more";
    // As the flag passes on, the former holder loses the state that let him carry it.
    flag.Hold(7);
    EXPECT_FALSE(carrier.checkState(MonsterStateType::FlagHolder));
    // A drop is reported as a change to holder 0, and the flag stays where it was put.
    flag.Drop({1, 0, 2});
    flag.update(0.1f, 0);
    EXPECT_EQ(flag.getPos(), Vector3(1, 0, 2));
    EXPECT_THAT(view->changes, ElementsAre(Pair(0, uid), Pair(uid, uid), Pair(uid, 7), Pair(7, 0)));

    // Once removed, the flag still changes its holder but no longer tells the view, so the count
    // stays at 4.
    flag.onRemovedFromWorld();
    flag.Hold(uid);
    EXPECT_EQ(flag.holder(), uid);
    EXPECT_EQ(view->changes.size(), 4);
}

TEST_F(FieldObjects, AnAreaBlocksItsOutlineOnlyWhenItIsMadeSo) {
    // The size must be set before the second world is built from this field.
    battle.field.sizex = battle.field.sizez = 40;
    BattleWorld wide(battle.field);
    for (const bool collision : {false, true}) {
        const auto area =
            std::make_shared<FlagGoalArea>(1, wide, Vector3(2.5f, 0, 3.5f), Vector2{4, 6}, 0, collision);
        const GridPos center = wide.convertToGridPos({2.5f, 0, 3.5f});
        const GridPos half = BattleWorld::convertToGridSize({4, 6});
        // A point on the right edge, found by way of the grid: the cell of the center plus half
        // the width.
        const Vector3 edge = wide.convertToScreenPos({center.X + half.X, center.Y});
        // The edge itself still belongs to the area; a point 1.01 further out does not.
        EXPECT_TRUE(area->isInArea(edge));
        EXPECT_FALSE(area->isInArea(edge + Vector3::right * 1.01f));

        wide.addEntity(area);
        const GridPos cell = wide.convertToGridPos(edge);
        // With collision the cells of the outline are blocked while the center stays open, so
        // units can move about inside.
        EXPECT_EQ(wide.isDynamicMovable(cell.X, cell.Y), !collision);
        EXPECT_TRUE(wide.isDynamicMovable(center.X, center.Y));
        const auto copy = Entity::Read(Entity::Write(*area), wide);
        EXPECT_TRUE(dynamic_cast<FlagGoalArea&>(*copy).isInArea(edge));
        // The flag for collision travels with the bytes: a copy has a collider exactly when the
        // original has one.
        EXPECT_EQ(copy->collider() != nullptr, collision);
    }
    StartArea start(1, world, {}, {2, 2}, 0, true);
    EXPECT_NE(sent(start)->collider(), nullptr);
}

TEST_F(FieldObjects, AStormClosesInAndHurtsAtEachInterval) {
    struct View : IStormProxy {
        void Damage() override { ++hits; }
        int hits = 0;
    };
    const int64_t start = TestClock::utc(2024, 5, 1).ticks;
    TestClock clock{DateTimeOffset{start}};
    const auto view = std::make_shared<View>();
    Storm storm(view, world, start, 100, 2, 3);
    // It shares the view with the first storm, so a hit from an interval of 0 would spoil the
    // counts below.
    Storm harmless(view, world, start, 100, 2, 0);
    // Seconds from the start, radius and hits so far. The radius is 100 - 2 * seconds, so it is
    // 108 at -4 s, and it stops at 0 instead of reaching -20 at 60 s. The interval is 3 s: at 9.5
    // s both 6 and 9 have passed but one hit is added, and 10 s comes before the next is due.
    const std::tuple<double, float, int> moments[] = {
        {-4, 108, 0}, {2.9, 94.2f, 0}, {3.1, 93.8f, 1}, {9.5, 81, 2}, {10, 80, 2}, {50, 0, 3}, {60, 0, 4}};
    for (const auto& [seconds, radius, hits] : moments) {
        clock.set({start + static_cast<int64_t>(seconds * second)});
        storm.update(0.1f, 0);
        harmless.update(0.1f, 0);
        EXPECT_NEAR(storm.radius(), radius, 0.001f) << seconds;
        EXPECT_EQ(view->hits, hits) << seconds;
    }
    const auto late = sent(storm);
    late->setProxy(view);
    late->update(0.1f, 0);
    // The clock has not moved since the first update, so this one must add nothing.
    late->update(0.1f, 0);
    EXPECT_EQ(view->hits, 5) << "once for all that it missed";
}

TEST_F(FieldObjects, ATowerCanBeCapturedSoManyTimes) {
    struct View : ISkyLightTowerProxy {
        void OnRemainCountChanged() override { ++changes; }
        int changes = 0;
    };
    // A row that exists but allows no captures, unlike a type that has no row.
    registry.addTable<GuildBattleFieldTable>().SkyLightTowerInfos["ruined"] = {0};
    const auto view = std::make_shared<View>();
    SkyLightTower tower(view, world, "big");
    EXPECT_EQ(tower.GetRemainRate(), 1);
    tower.SetRemainCount(4);
    // The rate is what is left of the full count, which is 10 for this type: 4 / 10.
    EXPECT_FLOAT_EQ(tower.GetRemainRate(), 0.4f);
    // Setting up the tower did not notify the view; the change to 4 did.
    EXPECT_EQ(view->changes, 1);
    EXPECT_EQ(sent(tower)->GetRemainCount(), 4);
    tower.SetRemainCount(1);
    EXPECT_TRUE(tower.CheckValid());
    tower.OnCaptured();
    // A capture with nothing left must not take the count below 0.
    tower.OnCaptured();
    EXPECT_EQ(tower.GetRemainCount(), 0);
    EXPECT_FALSE(tower.CheckValid());

    for (const char* const type : {"golden", "ruined"}) { // without a row, and with none left in it
        const SkyLightTower other(view, world, type);
        EXPECT_FALSE(other.CheckValid()) << type;
        // Where the full count is 0 or unknown the rate is 0, with no division by it.
        EXPECT_EQ(other.GetRemainRate(), 0) << type;
    }
}

} // namespace
} // namespace game
