// Bosses that come to an open field now and then.
#include <gtest/gtest.h>

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "core/ids/Uid.h"
#include "core/time/TimeUtil.h"
#include "data/combat/DamageInfo.h"
#include "data/field/FieldData.h"
#include "data/field/FieldTable.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "messages/battle/Deaths.h"
#include "server/Player.h"
#include "tests/support/Changeable.h"
#include "tests/support/Heard.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"

namespace game {
namespace {

class FieldBosses : public testing::Test {
protected:
    // Changes the loaded table itself, so the new values have to be there before the hero sets out
    // for the meadow.
    static SpawnInfoData& row(const char* id) {
        return changeable(*Data::LoadedTable<SpawnInfoTable>().Get(id));
    }
    // Puts a boss point into the field's own data, at the place and on the side of its first
    // spawn. Both tests call it before the hero travels there.
    void letOneStayFor(float seconds) const { // in the meadow
        auto& field = changeable(*Data::FieldTable()->Get("WolfMeadow"));
        const auto point = std::make_shared<FieldBossPointData>();
        point->spawnInfoId = "OgreDen.Ogre";
        point->pos = field.spawns->front()->pos;
        point->teamFlag = field.spawns->front()->teamFlag;
        point->monsterUid = uid;
        point->keepTime = seconds;
        field.fieldBosses.edit().push_back(point);
    }
    // A dead body that still lies in the world counts as gone.
    bool isThere() {
        const Monster* const boss = hero.there().unit()->world.findMonster(uid);
        return boss && !boss->IsDead();
    }
    // Seconds until it has come or gone.
    int timeUntil(bool comes) {
        // Counts in steps of one second: 0 if it is so already, and 100 if it has not happened by
        // then.
        int seconds = 0;
        while (isThere() != comes && seconds < 100) {
            TestHero::wait(1);
            ++seconds;
        }
        return seconds;
    }

    // The boss has this uid whenever it comes, so isThere() finds the second and the third one as
    // well.
    const uint64_t uid = Uid::genMon(Uid::Boss | Uid::AI);
    TestGame game;
    TestHero hero{game, "Hunter", "Crusader", 30};
};

TEST_F(FieldBosses, ComeAndLeaveByTheirTimes) {
    letOneStayFor(20);
    SpawnInfoData& ogre = row("OgreDen.Ogre");
    // With both ends equal the delay is a fixed 10 seconds.
    ogre.respawndelayMin = ogre.respawndelayMax = 10;
    row("WolfMeadow.Boar").respawndelayMin = -1; // none comes

    hero.travel("WolfMeadow");
    EXPECT_EQ(hero.nearest("Boar"), nullptr);
    EXPECT_NEAR(timeUntil(true), 10, 2);
    EXPECT_NEAR(timeUntil(false), 20, 2);
    EXPECT_NEAR(timeUntil(true), 10, 2);
    const Heard<NetMsg::RewardNotify> rewards(hero.client);
    DamageInfo blow(AttributeType::System, 1e9f, false, false);
    hero.there().unit()->world.findMonster(uid)->takeDamage(hero.there().unit(), blow, false, true);
    // It dies as soon as it is seen, so this is the 20 seconds that it would have stayed and the
    // delay of 10. Killing it does not bring the next one sooner.
    EXPECT_NEAR(timeUntil(true), 30, 2);
    EXPECT_FALSE(rewards.all.empty());
}

// Else the first who come for one, a minute late, wait until tomorrow.
TEST_F(FieldBosses, AreThereAlsoWhenNobodyHasSeenThemCome) {
    letOneStayFor(600);
    // Due a minute ago: at second 3600 of the day this gives 3540. In the first minute after
    // midnight it would be negative, so it stops at 0.
    row("OgreDen.Ogre").spawnTimeInSecOfDay = std::vector{std::max(TimeUtil::getSecsOfDay().first - 60, 0)};
    hero.travel("WolfMeadow");
    EXPECT_LT(timeUntil(true), 3);
}

} // namespace
} // namespace game
