/*
 * Holds what the hero's behaviours have in common: when he is free for a step, how one begins and
 * stops, and which field comes next on a long way. HeroController drives the steps, and derived
 * behaviours supply them through action. Route answers are remembered per behaviour, because
 * finding a path in every step would be wasteful.
 */
#include "client/battle/control/HeroBehaviour.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/ui/windows/IMainUI.h"
#include "core/math/PlaneGeometry.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "data/paths/FieldPathFinder.h"

namespace game {

float HeroBehaviour::GetAutoMoveRemainDist(const Monster& hero) {
    const std::optional<Vector3> place = wayTo(hero);
    // 0 means that he has arrived or that there is no way at all; callers cannot tell these apart.
    return place ? MathHelper::CalcDist2D(hero.getPos(), *place) : 0;
}

// An order still pending or a user interface that holds the hero also counts as busy, even if he
// stands still.
bool HeroBehaviour::checkIdle(const Monster& hero) const {
    return !hero.isMovingDesired() && hero.isIdle(true) && !hero.HasCmd() &&
           !(IBattleUI::instance && IBattleUI::instance->holdsHero());
}

void HeroBehaviour::start(Monster& hero, SkillUseHandler&, HeroController& controller) {
    // An override that does not call this one leaves started() false and the hero on his vehicle.
    started_ = true;
    if (!canRideVehicle() && hero.isRiding()) controller.rideVehicle(false);
}

// Stops him by an order that the server hears as well: otherwise he would walk on there. A walk by the stick
// goes on, as the player steers it himself.
void HeroBehaviour::stop(Monster* hero, SkillUseHandler& useHandler) {
    if (hero && hero->isMovingToTarget()) useHandler.stopMove(*hero);
}

// --- The way through the fields ---

bool HeroBehaviour::GetNextFieldId(const FieldData& start, const std::string& goalFieldId,
                                   std::string& nextFieldId) {
    // Cleared first, so a failure does not leave an old field in the result.
    nextFieldId.clear();
    const auto field = [](std::string_view id) { return Data::FieldTable()->Get(id); };
    const FieldData* const goal = field(goalFieldId);
    const auto route = goal ? FieldPath::FieldPathFinder(field).FindPath(&start, goal) : std::nullopt;
    if (!route) return false;
    // The first node away from the start is the next field: a route over A and B, begun in A,
    // gives B. If the route names nothing but A, the goal itself is next.
    const auto next = std::ranges::find_if(*route, [&](const auto& node) { return node.current != &start; });
    nextFieldId = next == route->end() ? goalFieldId : std::string(next->current->id);
    return true;
}

HeroBehaviour::GetNextFieldIdCache HeroBehaviour::CreateMemoizeNextFieldId() {
    struct Answer {
        const FieldData* start = nullptr;
        std::string goal, next;
        bool found = false;
    };
    // The lambda owns its last answer, hence mutable. A copy of it would remember separately.
    return [last = Answer()](const FieldData& start, const std::string& goalFieldId,
                             std::string& nextFieldId) mutable {
        // The start is compared by address, the goal by its text. A failed search is remembered as
        // well and not repeated until either one changes.
        if (last.start != &start || last.goal != goalFieldId) {
            last = {&start, goalFieldId, "", false};
            last.found = GetNextFieldId(start, goalFieldId, last.next);
        }
        nextFieldId = last.next;
        return last.found;
    };
}

bool HeroBehaviour::opensMenu(const std::string& fieldId) {
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    const BattleType type = field ? field->type : BattleType::None;
    const bool hasMenu = type == BattleType::NormalDungeon || type == BattleType::DailyDungeon ||
                         type == BattleType::ResourceDungeon;
    if (hasMenu && IMainUI::instance) IMainUI::instance->openBattle(type, fieldId);
    // True for such a dungeon even when there is no main interface to open the window.
    return hasMenu;
}

} // namespace game
