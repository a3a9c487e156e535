/*
 * Gives console commands the hero and the character as references, turning a missing one into an
 * exception, so that commands need no null checks of their own. The other helpers build on these
 * two and throw along with them.
 */
#include "client/tools/console/CommandTools.h"

#include "battle/monsters/Monster.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/tools/console/Console.h"

namespace game::CommandTools {

Monster& hero() {
    if (Monster* const hero = CurrentBattle::hero()) return *hero;
    throw InvalidOperationException("There is no hero");
}
TeamInfo& character() {
    if (TeamInfo* const team = Session::getTeamInfo()) return *team;
    throw InvalidOperationException("There is no character");
}

Vec3 placeBeforeHero() {
    constexpr float distance = 5;
    // With a direction of length 1, a hero at (10, 0, 10) who faces (0, 0, 1) gives (10, 0, 15).
    const Vector3 place = hero().getPos() + hero().getDirection() * distance;
    return {place.x, place.y, place.z};
}

std::string listQuests() {
    for (const auto& each : character().quest.quests) {
        Console::AddLog(format("{0} {1} {2}", each->questId, each->cur, each->completed()));
    }
    return "";
}

} // namespace game::CommandTools
