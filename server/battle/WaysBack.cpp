#include "server/battle/WaysBack.h"

#include <algorithm>
#include <string>

#include "battle/monsters/Monster.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"

namespace game {

namespace {

struct LostBattle {
    std::string fieldId;
    uint64_t room = 0;
    int64_t until = 0; // in ticks
};
const CharacterState<LostBattle> lostBattles("lostbattle");

// Into all others players find the way themselves, or they fight each other there.
bool isForParties(const FieldBattle& battle) {
    const BattleType type = battle.world().fieldData.type;
    return type == BattleType::BossDungeon || type == BattleType::ChaosDungeon;
}

} // namespace

void WaysBack::keep(const Player& player) {
    constexpr float patience = 120; // seconds
    const Monster* const unit = player.unit();
    LostBattle& lost = lostBattles.of(player);
    lost = {};
    if (!unit || unit->IsDead() || player.visit.watches || !isForParties(*player.battle)) return;
    lost = {player.fieldId, player.room, TimeUtil::NowTicks() + TimeUtil::SecondsToTicks(patience)};
}

bool WaysBack::isOpen(const Player& player) {
    const LostBattle& lost = lostBattles.of(player);
    if (TimeUtil::NowTicks() >= lost.until) return false;
    const auto fights = [](const Player* other) { return other->battle && !other->battle->course->isOver(); };
    return std::ranges::any_of(player.server.playersOf(lost.fieldId, lost.room), fights);
}

void WaysBack::lead(Player& player) {
    const LostBattle lost = std::exchange(lostBattles.of(player), {});
    player.goTo(lost.fieldId, {}, lost.room);
}

} // namespace game
