/*
 * Compares two battle worlds and words the first disagreement. firstDifference() looks up each of
 * the server's monsters on the client by uid and hands the pair to compare(), then searches the
 * client for units the server lacks. An empty text means agreement, in compare() as in the whole.
 */
#include "tests/support/battle/BattleDifference.h"

#include <set>

#include "battle/actions/WarpAction.h"
#include "battle/monsters/Monster.h"
#include "battle/states/MonsterState.h"
#include "battle/world/BattleWorld.h"
#include "core/generic/EnumUtil.h"
#include "core/math/PlaneGeometry.h"
#include "core/text/Format.h"
#include "records/units/MonsterInfo.h"

namespace game {
namespace {

// Sums the three shield amounts; the health that comes with them is dropped, as compare() checks
// it separately.
float shieldOf(const Monster& unit) {
    float hp = 0, none = 0, magical = 0, physical = 0;
    unit.getCurHpValue(hp, none, magical, physical);
    return none + magical + physical;
}

std::string statesOf(const Monster& unit) {
    // The set sorts and drops repeats, so neither the order of states nor the same type and id
    // twice makes a difference.
    std::set<std::string> states;
    for (const auto& state : unit.getAllState())
        states.insert(format("{0} {1}", state->getType(), state->id));
    std::string text;
    for (const std::string& state : states) text += (text.empty() ? "" : ", ") + state;
    return text.empty() ? "none" : text;
}

bool isAtRest(const Monster& unit) {
    return !unit.isMoving() && !unit.warpAction->IsActive();
}

std::string compare(const Monster& server, const Monster& client) {
    const auto differ = [](const char* what, const auto& expected, const auto& seen) {
        return format("{0} {1}, client {2}", what, expected, seen);
    };
    // The client's unit counts as dead by its own reckoning or by the server's word, whichever it
    // has first.
    const bool dies = client.IsDead() || client.isServerDead;
    if (server.IsDead() != dies) return differ("dead", server.IsDead(), dies);
    // Both are dead here, and what values a dead unit still has does not matter.
    if (dies) return {};
    const std::tuple<const char*, float, float> values[] = {
        {"HP", server.getCurHp(), client.getCurHp()},
        {"MP", server.getCurMp(), client.getCurMp()},
        {"shield", shieldOf(server), shieldOf(client)},
        {"highest HP", server.getMaxHp(), client.getMaxHp()},
        {"highest MP", server.getMaxMp(), client.getMaxMp()},
        {"speed", server.getMoveSpeed(), client.getMoveSpeed()},
        {"attack speed", server.getAttackSpeed(), client.getAttackSpeed()}};
    for (const auto& [name, expected, seen] : values) {
        // Leaves room for float rounding: 20 against 20.005 agrees, 20 against 20.02 does not.
        if (std::abs(expected - seen) > 0.01f) return differ(name, expected, seen);
    }
    if (statesOf(server) != statesOf(client)) return differ("states", statesOf(server), statesOf(client));
    // Pets are near their owner, wherever that is seen.
    if (!server.isPet() && isAtRest(server) && isAtRest(client) &&
        MathHelper::CalcDist2D(server.getPos(), client.getPos()) > 0.2f)
        return differ("place", server.getPos(), client.getPos());
    return {};
}

std::string nameOf(const Monster& unit) {
    return format("{0} {1}", unit.getInfo()->raceType, unit.getUid());
}

} // namespace

std::string firstDifference(const BattleWorld& server, const BattleWorld& client) {
    for (Entity& entity : server.getEntities()) {
        const Monster* const unit = entity.asMonster();
        if (!unit) continue;
        const Monster* const seen = client.findMonster(unit->getUid());
        if (!seen && unit->IsDead()) continue; // clients clear them away by themselves
        const std::string text = seen ? compare(*unit, *seen) : "missing on the client";
        if (!text.empty()) return nameOf(*unit) + ": " + text;
    }
    // The first pass starts from the server's units, so one that exists only on the client shows
    // up just here.
    for (Entity& entity : client.getEntities()) {
        if (entity.isMonster() && !server.findMonster(entity.getUid()))
            return nameOf(*entity.asMonster()) + ": only the client has it";
    }
    return {};
}

} // namespace game
