#pragma once

#include "messages/friends/Friends.h"
#include "server/Player.h"
#include "tests/support/TestHero.h"
#include "tests/support/client/SeenAgain.h"

namespace game {

// Another player in the field of a PlayedField, whose client stays the one that is seen.
class Neighbour {
public:
    Neighbour(PlayedField& play, const char* name, int32_t level = 1)
        : hero(play.game, name, "Crusader", level), play_(play) {
        seeAgain(play);
        hero.travel(play.player.there().fieldId.c_str());
        play.client.frames(10);
    }

    TestHero hero;
    uint64_t id() const { return hero.team->Id(); }
    // His character as the other one's client shows it; none when it does not.
    Combatant* seen() const { return WorldProxy::instance()->findPlayerByTeamId(id()); }
    void befriend() { // each of the two asks the other one
        NetMsg::FriendListAddRequest wish;
        wish.friendId = id();
        NetMsgExtension::Request(wish, play_.player.client);
        play_.client.frames(10);
        wish.friendId = play_.player.team->Id();
        NetMsgExtension::Request(wish, hero.client);
        play_.client.frames(20);
    }

private:
    PlayedField& play_;
};

} // namespace game
