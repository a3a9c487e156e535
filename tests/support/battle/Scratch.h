#pragma once

#include "battle/monsters/Monster.h"
#include "messages/skills/SelectSkill.h"
#include "server/Player.h"
#include "tests/support/TestPlayer.h"

namespace game {

// A player begins a blow with the plain attack, from right beside its target.
inline void scratch(TestPlayer& by, Monster& whom) {
    Monster& unit = *by.there().unit();
    unit.setPos(whom.getPos() + Vector3(0, 0, 1));
    NetMsg::SelectSkill blow;
    blow.monsterUid = unit.getUid();
    blow.target = SkillTarget(whom).toInfo();
    blow.pos = unit.getPos();
    blow.skillRunId = 1;
    EXPECT_TRUE(by.ask(blow).success);
}

} // namespace game
