#pragma once

#include <memory>
#include <utility>

#include "messages/system/SystemMsgNotify.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/subjects/Beginners.h"

namespace game {

inline const CharacterState<Pace> announcementPace("announcementpace");
inline const SharedState<Pace> newsOfBeginners("newsofbeginners");
inline const SharedState<Pace> newsOfPlayers("newsofplayers");

// Tells all who play.
inline void tellAll(const GameServer& server, const NetMsgResult& news, const Player* except = nullptr) {
    pushToAll(server.playing(), news, except);
}

// Announces news to all who play: they read them in their logs, and they run across their screens.
inline void announce(GameServer& server, std::shared_ptr<NetMsg::SystemMsgBase> msg) {
    NetMsg::SystemMsgNotify news;
    news.msg = std::move(msg);
    tellAll(server, news);
}

// Announces what one player has done, perhaps to another one: at most three such news in ten minutes, and
// twenty of all players. Each runs across the screens for half a minute, and the next ones wait: of more,
// everybody would read hours later, and also of what concerns himself. News about beginners are counted
// apart, since a program could make any number of them, and kill them.
inline void announce(const Player& player, std::shared_ptr<NetMsg::SystemMsgBase> msg,
                     const TeamInfo* other = nullptr) {
    const bool isOfBeginners = isBeginner(*player.team) || (other && isBeginner(*other));
    Pace& pace = isOfBeginners ? newsOfBeginners.of(player) : announcementPace.of(player);
    constexpr float span = 600;
    if (pace.allows(3, span) && newsOfPlayers.of(player).allows(20, span))
        announce(player.server, std::move(msg));
}

} // namespace game
