#pragma once

#include <memory>
#include <utility>

#include "messages/system/SystemMsgNotify.h"
#include "server/GameServer.h"
#include "server/Player.h"

namespace game {

// All who play read it in their logs, and it runs across their screens.
inline void announce(GameServer& server, std::shared_ptr<NetMsg::SystemMsgBase> msg) {
    NetMsg::SystemMsgNotify news;
    news.msg = std::move(msg);
    for (const auto& [id, player] : server.players) {
        if (player->team) player->push(news);
    }
}

} // namespace game
