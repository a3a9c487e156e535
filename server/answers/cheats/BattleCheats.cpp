// What game masters do to the battle around them.
#include "messages/battle/BattleCheats.h"

#include <algorithm>

#include "data/combat/DamageInfo.h"
#include "data/field/spawns/SpawnInfoTable.h"
#include "data/framework/Data.h"
#include "data/modes/InfTowerSpawnInfoTable.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/operators/Managers.h"

namespace game {
namespace {

using namespace NetMsg;

// Works through takeDamage, with the hero as the source, instead of emptying the health directly.
// Immortality is cleared first and not restored, so "self" also ends an earlier "dontkillme". A
// unit that is already dead is left alone.
void kill(Monster& unit, Monster& killer) {
    if (unit.IsDead()) return;
    unit.immortal = false;
    // Twice the full health, so a unit with 500 at most takes 1000, however much it has left.
    DamageInfo hit(AttributeType::System, unit.getMaxHp() * 2, false, false);
    unit.takeDamage(&killer, hit, false, true);
}

// "all" and "allenemy" are the monsters of the field, "self" is the hero, who can also become immortal. The
// use of a skill is told for the log alone: the client uses it.
void cheatKill(Player& player, const CheatKillMonster& request, CheatKillMonster::Result&) {
    needCheats(player);
    Monster& hero = player.needUnit();
    const std::string what = request.arg.get();
    if (what == "all" || what == "allenemy") {
        for (Entity& each : hero.world.getEntities()) {
            // Null for an entity that is not a monster. Both words spare players and the hero's
            // own team.
            Monster* const unit = each.asMonster();
            if (unit && !unit->isPlayer() && unit->teamFlag != hero.teamFlag) kill(*unit, hero);
        }
    } else if (what == "self") {
        kill(hero, hero);
    } else if (what == "dontkillme" || what == "killme") {
        // "killme" does not kill: it only takes the immortality away again.
        hero.immortal = what == "dontkillme";
    } else if (what == "onepunchon") { // whatever the hero hits is dead
        // Asked for twice, the state is still added once.
        if (!hero.checkState(MonsterStateType::OnePunch))
            hero.addLegacyState(player.battle->rules.newUid(), MonsterStateType::OnePunch, true, {}, 0,
                                nullptr);
    } else if (what == "onepunchoff") {
        hero.removeLegacyState(MonsterStateType::OnePunch);
    } else {
        require(what.starts_with("useskill;"), "command.unknown");
    }
}

void cheatSpawn(Player& player, const CheatSpawnMonster& request, CheatSpawnMonster::Result& reply) {
    needCheats(player);
    const Monster& hero = player.needUnit();
    const auto* const spawn = Data::LoadedTable<SpawnInfoTable>().Get(request.spawnInfoId);
    constexpr int32_t most = 50;
    // Everything is checked before the loop, so a refused request spawns nothing.
    require(spawn && request.count > 0 && request.count <= most, "command.unknown");
    const Vector3 pos = request.pos.present() ? request.pos->ToVector3() : hero.getPos();
    require(hero.world.isValidPosInWorld(pos), "command.unknown");
    for (int32_t i = 0; i < request.count; ++i) {
        // Each pass overwrites the uid: of three monsters, the reply names the third.
        reply.monsterUid = player.battle->rules.addMonster(*spawn, 0, {pos, 0}, request.teamFlag);
    }
}

void cheatTowerSpawn(Player& player, const CheatInfTowerSpawnMonster& request) {
    needCheats(player);
    const Monster& hero = player.needUnit();
    const auto* const group = Data::LoadedTable<InfTowerSpawnInfoTable>().Get(request.groupId);
    constexpr int32_t most = 50;
    require(group && request.level > 0 && request.level <= 1000 && request.count > 0 && request.count <= most,
            "command.unknown");
    // The first entry of that race counts. If there is none, this is end(), which the check below
    // must refuse before the loop dereferences it.
    const auto spawn = std::ranges::find(group->infos, request.raceType, &InfTowerSpawnInfo::race);
    const Vector3 pos = request.pos.present() ? request.pos->ToVector3() : hero.getPos();
    require(spawn != group->infos.end() && hero.world.isValidPosInWorld(pos), "command.unknown");
    for (int32_t i = 0; i < request.count; ++i) {
        player.battle->rules.addMonster(*spawn, request.level, {pos, 0});
    }
}

// The handlers are local to this file, so one that is not listed here cannot be reached from
// elsewhere.
const Answers battleCheats(cheatKill, cheatSpawn, cheatTowerSpawn);

} // namespace
} // namespace game
