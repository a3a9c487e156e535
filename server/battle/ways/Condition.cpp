#include "server/battle/ways/Condition.h"

#include <algorithm>

#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "server/Player.h"
#include "server/battle/ways/LastCondition.h"

namespace game {

namespace {

// Recovers for some seconds, as in a field: only after the time that it takes to come to peace. What his
// own abilities would give is not known yet; the same part for all comes to about as much.
void recover(Condition& condition, uint32_t seconds) {
    const auto& rules = Data::LoadedTable<GameParameters>();
    const float steps = std::max(0.0f, static_cast<float>(seconds) - rules.peaceStateStartTime) /
                        rules.peaceStateRecoverInterval;
    for (float Condition::*const part : {&Condition::hp, &Condition::mp})
        condition.*part = std::min(1.0f, condition.*part + steps * rules.recoverMultiply);
    if (steps > 0) condition.hitPoints = condition.mana = 0; // there may be more by now
}

} // namespace

Condition::Condition(const Monster& unit)
    : hp(unit.getCurHpRatio()),
      mp(unit.getCurMpRatio()),
      hitPoints(unit.getCurHp()),
      mana(unit.getCurMp()),
      place(unit.getPos()),
      angle(unit.getRot()),
      rides(unit.isRiding()),
      wasDead(unit.IsDead() && !unit.isReviving()), // he may have paid for the place
      cooltimes(unit.GetCooltimes()) {
    if (!unit.IsDead()) return;
    hp = Data::LoadedTable<GameParameters>().reviveHpRate;
    mp = Data::LoadedTable<GameParameters>().reviveMpRate;
    mana = 0;
}

void Condition::sync(ISynchronizer& s) {
    s.sync("hp", hp);
    s.sync("mp", mp);
    s.sync("place", place);
    s.sync("angle", angle);
    s.sync("rides", rides);
    s.sync("wasDead", wasDead);
    s.sync("cooltimes", cooltimes);
}

void Condition::keep(const Player& player) {
    const bool hasPlace =
        player.inOpenField() && !player.condition.wasDead && lastFields.of(player) == player.fieldId;
    LastCondition& last = lastConditions.of(player);
    last = {player.condition, hasPlace ? Text(player.fieldId) : Text(), TimeUtil::GetCurrentUSec()};
    last.condition.wasDead &= player.inOpenField(); // elsewhere nobody has driven him away
    last.keep(*player.team);
}
void LastCondition::keep(TeamInfo& team) const {
    TeamTable& row = team.team;
    row.savedFieldPosX = condition.place.x;
    row.savedFieldPosZ = condition.place.z;
    row.savedFieldAngle = condition.angle;
    row.savedHp = condition.hitPoints;
    row.savedMp = condition.mana;
    row.ridingVehicle = condition.rides;
}

std::string Condition::restore(Player& player, bool hasRested) {
    const LastCondition& left = lastConditions.of(player);
    player.condition = {};
    if (left.at == 0) return {};
    player.condition = left.condition;
    lastFields.of(player) = left.field.get();
    constexpr uint32_t longestFight = 60; // seconds
    const uint32_t now = TimeUtil::GetCurrentUSec(), away = now - std::min(now, left.at);
    if (left.at > now) player.condition.cooltimes.clear(); // else they would last as long as it was wrong
    if (hasRested) recover(player.condition, away);
    wakingUp.of(player).isSafe = away > longestFight;
    return left.field.get();
}

} // namespace game
