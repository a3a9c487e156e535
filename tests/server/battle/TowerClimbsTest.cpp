// The endless tower, floor by floor.
#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "data/framework/Data.h"
#include "data/modes/InfTowerTable.h"
#include "messages/battle/EnterBattle.h"
#include "tests/server/battle/TwoFighters.h"
#include "tests/support/Changeable.h"

namespace game {
namespace {

using namespace NetMsg;

class TowerClimbs : public TwoFighters {
protected:
    // Whether he has come to its first floor, and fights.
    static bool beginsTower(TestHero& hero) {
        hero.there().goTo("TowerFloor1", {}, room);
        hero.there().pushWaiting();
        hero.ask(EnterBattleState());
        TestHero::wait(2);
        ready(hero);
        return fights(hero, 10);
    }
};

TEST_F(TowerClimbs, AreNotForNothing) {
    ASSERT_TRUE(beginsTower(anna));
    course(anna).endArea(BattleRules::characterSide);
    const int64_t before = anna.theirs().team.gold;
    anna.select(anna.team->Id()); // his line was cut, and he is back
    EXPECT_EQ(anna.theirs().infTower->GetCleared(), 1);
    EXPECT_GT(anna.theirs().team.gold, before);
}

// He has three minutes, and would spend them waiting.
TEST_F(TowerClimbs, MonstersComeToWhoHasGoneFar) {
    ASSERT_TRUE(beginsTower(anna));
    const BattleWorld& world = anna.there().battle->world();
    anna.there().needUnit().setPos(world.convertToScreenPos({11, 28}));
    course(anna).endArea(BattleRules::characterSide);
    TestHero::wait(1);
    int32_t near = 0;
    for (Entity& each : world.getEntities()) {
        const Monster* const unit = each.asMonster();
        if (!unit || unit->teamFlag != BattleRules::monsterSide) continue;
        near += Vector3::Distance(unit->getPos(), anna.there().needUnit().getPos()) < 10;
        EXPECT_TRUE(world.isMovable(unit->getPos()));
    }
    EXPECT_GT(near, 3);
}

// A floor can make its monsters stronger than they are on others.
TEST_F(TowerClimbs, MonstersHaveTheBuffsOfTheirFloor) {
    const auto strongest = [this] {
        float most = 0;
        for (Entity& each : anna.there().battle->world().getEntities()) {
            const Monster* const unit = each.asMonster();
            if (unit && unit->teamFlag == BattleRules::monsterSide) most = std::max(most, unit->getMaxHp());
        }
        return most;
    };
    ASSERT_TRUE(beginsTower(anna));
    const float usual = strongest();
    anna.travel("Village");
    for (InfTowerSpawn& each : changeable(*Data::InfTowerTable()->Get(1)).waves[0].spawns)
        each.buffs = {{MonsterAbilityType::MaxHp, Amount::Rate(99)}};
    ASSERT_TRUE(beginsTower(anna));
    EXPECT_GT(strongest(), 5 * usual);
}

} // namespace
} // namespace game
