#include "server/battle/Beside.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "server/Player.h"
#include "server/battle/FieldBattle.h"

namespace game {

bool isBeside(const Player& player, const Vector3& place, float operateDist) {
    constexpr float patience = 7; // metres
    const float reach = std::max(operateDist, Data::BattleParameter()->NpcMoveToDist2) + patience;
    const Monster* const unit = player.unit();
    return unit && MathHelper::CalcDist2D(unit->getPos(), place) <= reach;
}

// How far the NPC may be from its point. People without a shop walk about, on each client in another way.
static float rangeOf(const NpcPointData& point) {
    constexpr float stroll = 30; // metres
    return point.npcType == NpcType::Normal ? stroll : 0;
}

bool isBeside(const Player& player, const std::function<bool(const NpcPointData&)>& isIt) {
    if (!player.battle) return false;
    return std::ranges::any_of(player.battle->world().fieldData.npcs, [&](const auto& point) {
        return point && isIt(*point) && isBeside(player, point->pos, point->operateDist + rangeOf(*point));
    });
}

} // namespace game
