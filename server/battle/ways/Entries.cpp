#include "server/battle/ways/Entries.h"

#include <algorithm>
#include <vector>

#include "core/definitions/ResourceDungeonDefinition.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "server/battle/FieldBattle.h"

namespace game {

// Where a character arrives: in front of a portal, not in it, but where a wall stands. Portals that lead from
// one place of the field to another, such as a ferry, are not used from outside.
Vector3 entryOf(const BattleWorld& world, std::string_view name) {
    const FieldData& field = world.fieldData;
    const bool isOutside = !name.empty() && name != field.id.get();
    for (const NpcPointData* const point :
         {name.empty() ? nullptr : field.findNpc(name), isOutside ? field.findWarpPointIn(name) : nullptr,
          field.findNpc(NpcType::SpawnPosition), field.findNpc(NpcType::WarpPointIn)}) {
        if (!point) continue;
        const Vector3 inwards = (field.getCenterPos().pos - point->pos).GetNormalized();
        const Vector3 before = point->pos + inwards * 1.5f;
        return point->npcType == NpcType::WarpPointIn && world.isMovable(before) ? before : point->pos;
    }
    return field.getCenterPos().pos;
}

constexpr float stepAside = 1.5f; // metres

Vector3 besideOthers(const BattleWorld& world, const Vector3& place, const Vector3& ahead,
                     const std::function<bool(const Vector3&)>& isFree) {
    if (isFree(place)) return place;
    const Vector3 aside{ahead.z, 0, -ahead.x};
    for (const float row : {0.0f, 1.0f, 2.0f, 3.0f}) {
        for (const float column : {0.0f, 1.0f, -1.0f, 2.0f, -2.0f}) {
            const Vector3 next = place + (ahead * row + aside * column) * stepAside;
            const bool isReached =
                world.getEndOfMovablePos(world.convertToGridPos(place), world.convertToGridPos(next));
            if (isReached && isFree(next)) return next;
        }
    }
    return place;
}

// Looks for free ground to the sides and further into the field, since behind the place there may be a
// portal.
Vector3 besideOthers(const FieldBattle& battle, const Vector3& place) {
    const auto isFree = [&](const Vector3& pos) {
        return std::ranges::none_of(battle.players(), [&](const Player* each) {
            return each->unit() && Vector3::Distance(each->unit()->getPos(), pos) < stepAside / 2;
        });
    };
    Vector3 inwards = battle.world().fieldData.getCenterPos().pos - place;
    inwards.y = 0;
    return besideOthers(battle.world(), place, inwards.GetNormalized(), isFree);
}

// For how many seconds an arriving player cannot be attacked. Otherwise his enemies could wait for him there
// again and again.
static float safetyIn(const FieldData& field) {
    constexpr float inFields = 10;
    if (field.type == BattleType::CastleBattle) return Data::GameParameters()->castleBattle.reviveImmuneTime;
    if (field.type == BattleType::ResourceDungeon) return ResourceDungeonDefinition::REVIVED_IMMUNE_TIME;
    return field.isPKDeathPenaltyArea() ? inFields : 0;
}

void protectArrival(FieldBattle& battle, Monster& unit) {
    const float safety = safetyIn(battle.world().fieldData);
    if (safety <= 0) return;
    std::vector<SkillBuffUnit> more;
    if (!battle.course) // else they would stun him until it is over
        more.push_back({MonsterAbilityType::ImmuneToAbnormalState, Amount::Point(1)});
    unit.addLegacyState(battle.rules.newUid(), MonsterStateType::Immune, true, more, safety, nullptr);
}

} // namespace game
