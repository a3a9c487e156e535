/*
 * Brings characters to peace after a quiet time and then lets them recover at intervals. One tick
 * per unit drives both: disturb pushes it into the future, and update acts when it has come, first
 * giving the Peace state and on later turns HP and MP. Whether a unit was disturbed is kept apart
 * from that tick, and ends when it comes to peace.
 */
#include "server/battle/Peace.h"

#include <algorithm>

#include "core/math/PlaneGeometry.h"
#include "core/time/GameTime.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "messages/battle/Deaths.h"
#include "server/battle/FieldBattle.h"

namespace game {

namespace {

constexpr float warmth = 5; // so many times as often it recovers beside a fire

const GameParameters& parameters() {
    return Data::LoadedTable<GameParameters>();
}

} // namespace

void Peace::disturb(Monster& unit) {
    if (!unit.isPlayer()) return;
    // Each new blow starts the quiet time from the beginning, whatever was left of it.
    next_[unit.getUid()] = GameTime::tickIn(parameters().peaceStateStartTime);
    disturbed_.insert(unit.getUid());
    if (unit.checkState(MonsterStateType::Peace)) unit.removeLegacyState(MonsterStateType::Peace);
}

void Peace::update() {
    // Without their ticks, units that are not at peace wait the full time again after the pause.
    // The disturbed ones stay noted as such.
    if (battle_.simulation.isPaused()) return next_.clear(); // no time passes there, however long he reads
    for (const Player* const player : battle_.players()) {
        Monster* const unit = player->unit();
        if (!unit || unit->IsDead()) continue;
        // A unit seen for the first time gets a full waiting time; for a known one try_emplace
        // leaves its tick alone.
        const auto [next, isNew] =
            next_.try_emplace(unit->getUid(), GameTime::tickIn(parameters().peaceStateStartTime));
        if (GameTime::GetGameTick() < next->second) continue;
        // The turn that brings peace gives no HP yet. The first recovery follows one interval
        // later.
        unit->checkState(MonsterStateType::Peace) ? recover(*unit) : calm(*unit);
        // Beside a fire an interval of 10 seconds shrinks to 2.
        next->second =
            GameTime::tickIn(parameters().peaceStateRecoverInterval / (isWarm(*unit) ? warmth : 1));
    }
}

bool Peace::isWarm(const Monster& unit) const {
    constexpr float reach = 4; // metres
    for (const Entity& each : battle_.world().getEntities()) {
        const bool isFire = each.entityType() == EntityType::TempObject;
        if (isFire && MathHelper::CalcDist2D(each.getPos(), unit.getPos()) <= reach) return true;
    }
    return false;
}

void Peace::calm(Monster& unit) {
    disturbed_.erase(unit.getUid());
    unit.addLegacyState(battle_.rules.newUid(), MonsterStateType::Peace, true, {}, 0, nullptr);
}

// Gives back a part of his health and mana, and what his own recovery adds to that.
void Peace::recover(Monster& unit) {
    const auto gain = [&](float most, MonsterAbilityType own, float bonus) {
        // The own ability may be negative and eat up the gain, but it cannot turn recovery into a
        // loss.
        return std::max(most * parameters().recoverMultiply * bonus + unit.abilities.getAbility(own), 0.0f);
    };
    const float hp = gain(unit.getMaxHp(), MonsterAbilityType::HpRecover, parameters().peaceBonusHp);
    const float mp = gain(unit.getMaxMp(), MonsterAbilityType::MpRecover, parameters().peaceBonusMp);
    NetMsg::PeaceRecoverNotify message;
    message.monsterUid = unit.getUid();
    message.hp = std::min(unit.getCurHp() + hp, unit.getMaxHp());
    message.mp = std::min(unit.getCurMp() + mp, unit.getMaxMp());
    // A unit that gains nothing, such as one with full HP and MP, causes no message.
    if (message.hp == unit.getCurHp() && message.mp == unit.getCurMp()) return;
    unit.setCurHp(message.hp);
    unit.setCurMp(message.mp);
    battle_.tell(message);
}

} // namespace game
