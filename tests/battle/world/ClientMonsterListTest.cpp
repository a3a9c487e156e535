/*
 * Checks the searches for units by range, box, distance and direction that ClientMonsterList runs
 * on a world. The fixture registers a race with a radius of 1, so that expected ranges can be
 * worked out by hand, and moves the bear far away, where it gets in the way of no short search.
 * Results are appended to a list that the caller provides, which is why the tests clear it, or
 * fill it on purpose.
 */
#include "battle/world/ClientMonsterList.h"

#include "data/characters/ChrTable.h"
#include "data/characters/looks/ChrModelTable.h"
#include "tests/battle/skills/SkillBattle.h"

namespace game {
namespace {

using testing::ElementsAre;

// The wolf at the origin, and enemies of radius 1.
class ClientMonsterListTest : public SkillBattle {
protected:
    ClientMonsterListTest() {
        registry.addTable<ChrTable>().Add([] {
            auto ogre = std::make_unique<ChrData>();
            ogre->id = RaceType("Ogre");
            return ogre;
        }());
        registry.addTable<ChrModelTable>().Add([] {
            auto model = std::make_unique<ChrModelData>();
            model->id = RaceType("Ogre");
            model->radius2 = 1;
            return model;
        }());
        // The bear is an enemy too, and it is the first to be looked at.
        bear.setPos({0, 0, 100});
    }

    Monster& ogreAt(const Vector3& pos) {
        Monster& unit = battle.add(Uid::AI, "Ogre", 1, 1);
        unit.setPos(pos);
        return unit;
    }

    const IMonsterListHandler::Checker all = [](Monster&) { return true; };
    IMonsterListHandler::Monsters found;
    ClientMonsterList list{battle.world};
};

TEST_F(ClientMonsterListTest, ARadiusCounts) {
    Monster& ogre = ogreAt({5, 0, 0});
    // The ogre stands at 5 and its edge begins at 4, so a range of 4 reaches it and 3.9 doesn't.
    const auto count = [&](float range) { return list.getCountOfMonsterInRange(wolf, all, {}, range); };
    EXPECT_EQ(count(4), 2) << "with the wolf itself";
    EXPECT_EQ(count(3.9f), 1);
    list.getAllMonsterListOutside(all, {}, 3.9f, found, 9);
    EXPECT_THAT(found, ElementsAre(&bear, &ogre));
    found.clear();
    // The box looks along z and the ogre stands beside it on x. Half the width of 8.1 is 4.05, and
    // with the radius that makes 5.05, just enough for 5.
    list.getEnemyListInBox(wolf, all, {}, {0, 0, 1}, 8.1f, 2, found, 9, nullptr, false);
    EXPECT_THAT(found, ElementsAre(&ogre));
    found.clear();
    list.getAllMonsterList(wolf, all, 4, true, found, 9);
    EXPECT_THAT(found, ElementsAre(&ogre));
    // The list is not cleared here: the ogre takes one of two places and the bear, first in order,
    // gets the other. A range of 0 sets no limit in this search, as the bear is 100 away.
    list.getAllMonsterList({}, wolf, 0, true, found, 2);
    EXPECT_THAT(found, ElementsAre(&ogre, &bear)) << "up to the limit";
}

TEST_F(ClientMonsterListTest, WhoIsJustWithinReachIsFound) {
    const Vector3 pos{10.5f, 0, 10.5f};
    Monster& ogre = ogreAt(pos + Vector3(2.7f, 0, 3.6f)); // 4.5 away, though the squares say more
    // Range and radius make exactly 4.5, and touching counts. With 3.49 the sum is 4.49 and the
    // ogre is out of reach.
    list.getEnemyListInRange(wolf, all, pos, 3.5f, found, 9, nullptr);
    EXPECT_THAT(found, ElementsAre(&ogre));
    found.clear();
    list.getEnemyListInRange(wolf, all, pos, 3.49f, found, 9, nullptr);
    EXPECT_THAT(found, ElementsAre());
}

// A query among friends may have filled it.
TEST_F(ClientMonsterListTest, AFullListTakesTheFirstOneAtMost) {
    Monster& near = ogreAt({2, 0, 0});
    ogreAt({3, 0, 0});
    found = {&wolf};
    bear.setPos({1, 0, 0}); // whose uid is the lowest
    // The limit is looked at after a candidate was tried, so even a full list gains one unit.
    list.getEnemyListInRange(wolf, all, {}, 5, found, 1, nullptr);
    EXPECT_THAT(found, ElementsAre(&wolf, &bear));
    found = {&wolf};
    bear.setPos({0, 0, 100});
    // The bear passes the filter and uses up the one attempt, although it is too far away. A unit
    // that the filter turns down doesn't, so below the search gets as far as the next one.
    list.getEnemyListInRange(wolf, all, {}, 5, found, 1, nullptr);
    EXPECT_THAT(found, ElementsAre(&wolf)) << "the first one is too far away";
    const auto notBear = [this](Monster& unit) { return &unit != &bear; };
    list.getEnemyListInRange(wolf, notBear, {}, 5, found, 1, nullptr);
    EXPECT_THAT(found, ElementsAre(&wolf, &near));
}

TEST_F(ClientMonsterListTest, FindsTheNearestEnemy) {
    Monster& first = ogreAt({5, 0, 0});
    ogreAt({-5, 9, 0});
    EXPECT_EQ(list.getNearestEnemy(wolf, 6, {}), &first);
    // This search measures to the middle of the unit and leaves the radius out, and a distance
    // equal to the range is too far. A range of 0 finds nobody, and -1 stands for no limit.
    EXPECT_EQ(list.getNearestEnemy(wolf, 5, {}), nullptr);
    EXPECT_EQ(list.getNearestEnemy(wolf, 0, {}), nullptr);
    EXPECT_EQ(list.getNearestEnemy(wolf, -1, std::vector{RaceType("Elf")}), nullptr);
    EXPECT_EQ(list.getNearestEnemy(wolf, -1, std::vector{RaceType("Ogre")}), &first);
}

TEST_F(ClientMonsterListTest, PrefersWhatIsStraightAhead) {
    Monster& near = ogreAt({3, 0, 0});
    Monster& ahead = ogreAt({0, 0, 6});
    EXPECT_EQ(list.getMonsterByDistDir(wolf, {0, 0, 1}, all, 10, true), &ahead);
    EXPECT_EQ(list.getMonsterByDistDir(wolf, {1, 0, 0}, all, 10, true), &near);
    // A sealed unit is passed over. The other one is then chosen although it stands at a right
    // angle to the direction.
    ahead.addLegacyState(1, MonsterStateType::Seal, false, {}, 10, nullptr);
    EXPECT_EQ(list.getMonsterByDistDir(wolf, {0, 0, 1}, all, 10, true), &near);
    // The nearer ogre's edge is still 2 away.
    EXPECT_EQ(list.getMonsterByDistDir(wolf, {0, 0, 1}, all, 1, true), nullptr);
}

} // namespace
} // namespace game
