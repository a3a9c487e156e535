#pragma once

#include "server/Player.h"
#include "tests/support/TestHero.h"
#include "tests/support/client/SeenAgain.h"

namespace game {

// Another player in the field of a PlayedField, whose client stays the one that is seen.
class Neighbour {
public:
    Neighbour(PlayedField& play, const char* name, int32_t level = 1)
        : hero(play.game, name, "Crusader", level) {
        seeAgain(play);
        hero.travel(play.player.there().fieldId.c_str());
        play.client.frames(10);
    }

    TestHero hero;
    uint64_t id() const { return hero.team->Id(); }
    // His character as the other one's client shows it; none when it does not.
    Combatant* seen() const { return WorldProxy::instance()->findPlayerByTeamId(id()); }
};

} // namespace game
