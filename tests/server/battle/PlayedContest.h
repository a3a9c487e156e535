/*
 * Base for tests of contests between players. begin() brings the heroes into one battle, waits
 * until the area is prepared, starts it and returns when the fight is on. After that tests reach
 * the battle through the fixture's own hero, who therefore has to be among those given. They can
 * look for a living neutral monster by its race and have it slain by a unit of their choice.
 */
#pragma once

#include <gtest/gtest.h>

#include <vector>

#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "data/combat/DamageInfo.h"
#include "messages/battle/Areas.h"
#include "messages/battle/EnterBattle.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "tests/support/Crowd.h"
#include "tests/support/Heard.h"
#include "tests/support/TestEngine.h"
#include "tests/support/TestHero.h"

namespace game {

// A hero in a battle of players against each other. Whoever is missing there the server leads.
class PlayedContest : public testing::Test {
protected:
    // Begins the contest. Those whom the server leads stand still, unless they shall fight.
    void begin(const char* field, const std::vector<TestHero*>& heroes, bool rivalsFight = false) {
        for (const TestHero* const each : heroes) {
            // One room number for all brings them into the same battle. The 1 has to be 64 bits
            // wide to be shifted by 40.
            each->there().goTo(field, {}, uint64_t{1} << 40);
            each->there().pushWaiting();
        }
        // Listens before anybody enters, so that the message cannot be missed. The first hero
        // hears it for all, so there has to be one.
        const Heard<NetMsg::AreaPreparedNotify> prepared(heroes[0]->client);
        for (TestHero* const each : heroes) each->ask(NetMsg::EnterBattleState());
        ASSERT_TRUE(TestHero::play([&] { return !prepared.all.empty(); }, 5)) << field;
        for (const TestHero* const each : heroes) NetMsgExtension::Request(NetMsg::StartArea(), each->client);
        ASSERT_TRUE(TestHero::play([&] { return battle().course->isFighting(); }, 20)) << field;
        if (rivalsFight) return;
        // Takes the brains of those who are there now. Who comes later in the contest keeps his.
        for (Entity& each : battle().world().getEntities()) {
            if (Monster* const unit = each.asMonster()) unit->setBrain(nullptr);
        }
    }
    // Looked up anew in each call, so it follows the hero into his next battle.
    FieldBattle& battle() const { return *hero.there().battle; }
    Monster* neutral(const char* race) const { // alive, or null
        for (Entity& each : battle().world().getEntities()) {
            Monster* const unit = each.asMonster();
            // Neutral are those on the side of the drop boxes. Of several the first in the world's
            // order is taken.
            if (unit && unit->teamFlag == MonsterTeamFlagType::DropBox && !unit->IsDead() &&
                unit->getInfo()->raceType == RaceType(race))
                return unit;
        }
        return nullptr;
    }
    Monster* beast() const { return neutral("Boar"); }
    static void slay(Monster& unit, Monster& by) {
        // As much as its full health, however much is left. The blow comes from the unit given, so
        // the death is that one's doing.
        DamageInfo blow(AttributeType::System, unit.getMaxHp(), false, false);
        unit.takeDamage(&by, blow, false, true);
        TestHero::wait(0.2f);
    }

    // The order matters: the hero is built in the game, and is gone before it and the engine are.
    TestEngine engine;
    TestGame game;
    TestHero hero{game, "Hunter", "Crusader", 30};
};

} // namespace game
