/*
 * Keeps the characters that fight on without their players, by character id. An entry made by add
 * goes in one of two ways: resume drops it and leaves the unit in its battle for the returning
 * player, while end saves the unit's condition and removes it. A chore looks for entries whose
 * time is over and ends them.
 */
#include "server/battle/ways/LeftBehind.h"

#include <vector>

#include "battle/params/BattleParam.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/deaths/PlayerKills.h"
#include "server/battle/deaths/Wear.h"
#include "server/battle/ways/LastCondition.h"

namespace game {

const SharedState<LeftBehind> LeftBehind::all_("leftbehind");
static const Chore ending(LeftBehind::update);

void LeftBehind::add(const Player& player) {
    constexpr float duration = 10; // seconds
    const int64_t until = GameTime::tickIn(duration);
    const Hero hero{*player.battle, player.team, TimeUtil::GetCurrentUSec(), until};
    // If the character has an entry already, emplace keeps that one with its earlier time.
    all_.of(player).heroes_.emplace(player.team->Id(), hero);
}

TeamInfo* LeftBehind::teamOf(GameServer& server, uint64_t teamId) {
    auto& heroes = all_.of(server).heroes_;
    const auto found = heroes.find(teamId);
    return found == heroes.end() ? nullptr : found->second.team.get();
}

TeamInfo* LeftBehind::killed(GameServer& server, uint64_t teamId) {
    auto& heroes = all_.of(server).heroes_;
    const auto found = heroes.find(teamId);
    if (found == heroes.end()) return nullptr;
    // Only noted here: end hands it to wearOut if the unit is still dead by then.
    found->second.isKilledByPlayer = true;
    return found->second.team.get();
}

bool LeftBehind::has(const Player& player) {
    return all_.of(player).heroes_.contains(player.team->Id());
}

bool LeftBehind::resume(Player& player) {
    auto& heroes = all_.of(player).heroes_;
    const auto found = heroes.find(player.team->Id());
    if (found == heroes.end()) return false;
    const FieldBattle& battle = found->second.battle;
    const Monster* const unit = battle.world().findMonster(found->first);
    // The entry stays in these cases, so that end can still save the condition of the unit and
    // wear out the equipment of a fallen one.
    if (!unit || unit->IsDead() || battle.world().fieldData.id != player.fieldId) return false;
    player.room = static_cast<uint64_t>(battle.simulation.param->channelNumber);
    heroes.erase(found);
    return true;
}

void LeftBehind::end(GameServer& server, uint64_t teamId) {
    // Taken out first, so a second call for the same id does nothing. The extracted node keeps the
    // hero alive down to the last line.
    const auto found = all_.of(server).heroes_.extract(teamId);
    if (!found) return;
    const Hero& hero = found.mapped();
    Player* const back = server.findPlayer(teamId); // on his way
    const FieldData& field = hero.battle.world().fieldData;
    const Monster* const unit = hero.battle.world().findMonster(teamId);
    if (unit && server.accounts.isThere(teamId)) {
        const Condition now(*unit);
        if (now.wasDead) wearOut(*hero.team, field.type, hero.isKilledByPlayer, back);
        LastCondition& last = lastConditions.of(server, teamId);
        // The time is that of his leaving, not of this call: who returns after 70 seconds has been
        // away for 70, although his unit stood there for the first 10. A dead one keeps no field
        // to come back to.
        last = {now, now.wasDead ? Text() : field.id, hero.since};
        last.keep(*hero.team);
        if (back) back->visit.staysInPlace = Condition::restore(*back) == back->fieldId;
        const bool getsUpHere = back && now.wasDead && back->fieldId == field.id;
        const std::string elsewhere = getsUpHere ? placeOfPenalty(*back, field) : std::string();
        if (!elsewhere.empty()) back->goTo(elsewhere);
    }
    hero.battle.remove(teamId);
}

void LeftBehind::update(GameServer& server) {
    std::vector<uint64_t> over;
    for (const auto& [id, hero] : all_.of(server).heroes_) {
        if (GameTime::GetGameTick() >= hero.until) over.push_back(id);
    }
    // The ids were gathered first because end takes entries out of the map that the loop above
    // walks through.
    for (const uint64_t id : over) end(server, id);
}

} // namespace game
