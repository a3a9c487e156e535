#pragma once

#include "client/battle/control/quests/QuestManager.h"
#include "server/Player.h"
#include "tests/support/PlayedField.h"
#include "tests/support/TestHero.h"

namespace game {

// Another player in the field of a PlayedField, whose client stays the one that is seen.
class Neighbour {
public:
    Neighbour(PlayedField& play, const char* name, int32_t level = 1)
        : hero(play.game, name, "Crusader", level) {
        GameClient::Instance = &play.player.client;
        const TestPlayer& seen = play.player;
        Session::init().setTeamInfo(seen.team, nullptr, nullptr, {}, nullptr);
        QuestManager::instance()
            .DeactivateQuest(); // it took him for the player, whose story begins by itself
        hero.travel(seen.there().fieldId.c_str());
        play.client.frames(10);
    }

    TestHero hero;
    uint64_t id() const { return hero.team->Id(); }
    // His character as the other one's client shows it; none when it does not.
    Combatant* seen() const { return WorldProxy::instance()->findPlayerByTeamId(id()); }
};

} // namespace game
