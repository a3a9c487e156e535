// A dash may end deep in a wall or a pond, where no sword reaches anybody. Nobody stays there.
#include "battle/monsters/Monster.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/WayOut.h"
#include "core/math/PlaneGeometry.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/battle/FieldBattle.h"

namespace game {
namespace {

struct Hidden {
    int32_t seconds = 0;
};
const CharacterState<Hidden> hidden("hidden");

void bringOut(GameServer& server) {
    constexpr int32_t patience = 3; // seconds, in which he goes on by himself
    constexpr float reach = 1;      // metres
    for (const auto& [id, player] : server.players) {
        Monster* const unit = player->battle ? player->unit() : nullptr;
        if (!unit || unit->IsDead() || player->visit.watches || player->battle->simulation.isPaused())
            continue;
        const Vector3 out = wayOut(unit->world, unit->getPos());
        int32_t& seconds = hidden.of(*player).seconds;
        seconds = MathHelper::CalcDist2D(unit->getPos(), out) > reach ? seconds + 1 : 0;
        if (seconds <= patience) continue;
        unit->setPos(out);
        player->battle->refresh(*unit);
    }
}
const Chore hideouts(bringOut, Chore::onceInSecond);

} // namespace
} // namespace game
