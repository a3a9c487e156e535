/*
 * Follows what characters work on in battles between guilds and tells the battle when work begins
 * and ends. The events of the world fill and clear works_, which holds one thing per unit, while
 * leaving players and update() end what no event reports. All endings go through endWork, which
 * calls workEnds.
 */
#include "server/courses/GuildBattle.h"

#include "battle/world/BattleWorld.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Gathering.h"
#include "server/subjects/guilds/Guilds.h"
#include "state/guild/GuildSimpleInfo.h"

namespace game {

void GuildBattle::begin(FieldBattle& battle) {
    Course::begin(battle);
    battle.world().events.onOperateStarted.add(
        [this](OperateType, Monster& unit, Entity* thing, float, int32_t, int32_t) {
            const auto last = works_.find(unit.getUid()); // now broken off
            // endWork takes the ids by value, as its erasing makes `last` invalid.
            if (last != works_.end()) endWork(last->first, last->second.thing, false);
            if (!thing || workSeconds(unit, *thing) <= 0) return;
            works_[unit.getUid()] = {thing->getUid(), GameTime::GetGameTick()};
            workBegins(unit, *thing);
        });
    battle.world().events.onOperateEnded.add(
        [this](OperateType, Monster& unit, Entity* thing, bool finished) {
            if (!thing) return;
            // Runs later, when unit or thing may be gone. So it keeps their uids and endWork looks
            // both up again.
            this->battle().later([this, unit = unit.getUid(), thing = thing->getUid(), finished] {
                endWork(unit, thing, finished);
            });
        });
}

void GuildBattle::left(Player& player) {
    Course::left(player);
    const auto work = works_.find(player.team->Id());
    if (work != works_.end()) endWork(work->first, work->second.thing, false);
}

void GuildBattle::update() {
    endStoppedWork();
    Course::update();
    // Holds only in the first frame of a fight.
    if (!wasFighting_ && isFighting()) fightBegins();
    wasFighting_ = isFighting();
}

std::vector<std::shared_ptr<GuildSimpleInfo>> GuildBattle::guildsOf(const std::vector<Player*>& players) {
    std::vector<std::shared_ptr<GuildSimpleInfo>> made;
    for (const auto& guild : GuildLife::opponents(players)) made.push_back(guild->GetSimpleInfo());
    return made;
}

int64_t GuildBattle::workedOnSince(uint64_t thing, int32_t teamFlag) const {
    // 0 stands for no work yet, so the first match replaces it and later ones only if they began
    // earlier.
    int64_t first = 0;
    for (const auto& [unit, work] : works_) {
        const Monster* const by = battle().world().findMonster(unit);
        if (work.thing != thing || !by || by->teamFlag != teamFlag) continue;
        if (first == 0 || work.since < first) first = work.since;
    }
    return first;
}

// Nobody tells the end of work that was stopped in the frame in which it began, such as by poison.
void GuildBattle::endStoppedWork() {
    // Goes through a copy, because endWork erases from works_.
    for (const auto& [unit, work] : std::map(works_)) {
        const Monster* const by = battle().world().findMonster(unit);
        if (!by || !by->isHarvesting()) endWork(unit, work.thing, false);
    }
}

// Ends the work of a unit. It only counts if the unit is still there.
void GuildBattle::endWork(uint64_t unit, uint64_t thing, bool finished) {
    // Compares the thing, too: a late ending must not erase work that the unit has begun elsewhere
    // since. workEnds is called even if nothing was erased, so it has to check the state of the
    // thing itself.
    std::erase_if(works_, [=](const auto& each) { return each.first == unit && each.second.thing == thing; });
    Monster* const by = battle().world().findMonster(unit);
    Entity* const on = battle().world().findEntity(thing);
    if (by && on) workEnds(*by, *on, finished && Gathering::isNear(*by, *on));
}

} // namespace game
