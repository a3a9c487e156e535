#pragma once

#include <memory>
#include <utility>

#include "messages/system/SystemMsgNotify.h"
#include "server/GameServer.h"
#include "server/Pace.h"
#include "server/Player.h"

namespace game {

inline const CharacterState<Pace> announcementPace("announcementpace");

// All who play.
inline void tellAll(const GameServer& server, const NetMsgResult& news, const Player* except = nullptr) {
    pushToAll(server.playing(), news, except);
}

// All who play read it in their logs, and it runs across their screens.
inline void announce(GameServer& server, std::shared_ptr<NetMsg::SystemMsgBase> msg) {
    NetMsg::SystemMsgNotify news;
    news.msg = std::move(msg);
    tellAll(server, news);
}

// What one player has done. Of many such things in a short time the first ones are news.
inline void announce(const Player& player, std::shared_ptr<NetMsg::SystemMsgBase> msg) {
    if (announcementPace.of(player).allows(3, 60)) announce(player.server, std::move(msg));
}

} // namespace game
