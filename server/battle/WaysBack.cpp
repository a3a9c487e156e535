/*
 * Remembers the battle a player drops out of and lets him return to it for two minutes. `keep`
 * stores field, room and deadline per character, `isOpen` checks the deadline and that someone
 * still fights there, and `lead` sends him back and forgets the entry. `lead` checks nothing
 * itself, so ask `isOpen` first.
 */
#include "server/battle/WaysBack.h"

#include <algorithm>
#include <string>

#include "battle/monsters/Monster.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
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

// In all others players fight each other, or he plays alone.
bool isForFriends(const std::string& fieldId) {
    using enum BattleType;
    constexpr BattleType kinds[] = {BossDungeon, ChaosDungeon, NormalDungeon, WorldBoss, GuildRaid};
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    return field && std::ranges::count(kinds, field->type) > 0;
}

} // namespace

void WaysBack::keep(const Player& player) {
    constexpr float patience = 120;            // seconds
    const Monster* const unit = player.unit(); // null for who was on his way
    LostBattle& lost = lostBattles.of(player);
    // Cleared before the check, so that a battle which does not qualify also wipes an older entry:
    // for `isOpen`, an `until` of 0 has long passed.
    lost = {};
    if ((unit && unit->IsDead()) || player.visit.watches || !isForFriends(player.fieldId)) return;
    lost = {player.fieldId, player.room, TimeUtil::NowTicks() + TimeUtil::SecondsToTicks(patience)};
}

bool WaysBack::isOpen(const Player& player) {
    const LostBattle& lost = lostBattles.of(player);
    if (TimeUtil::NowTicks() >= lost.until) return false;
    const auto fights = [](const Player* other) { return other->battle && !other->battle->course->isOver(); };
    return std::ranges::any_of(player.server.playersOf(lost.fieldId, lost.room), fights);
}

void WaysBack::lead(Player& player) {
    // Taken out and emptied at once, so one entry leads back only once.
    const LostBattle lost = std::exchange(lostBattles.of(player), {});
    player.goTo(lost.fieldId, {}, lost.room);
}

} // namespace game
