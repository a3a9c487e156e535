#pragma once

#include <memory>
#include <string>

#include "messages/system/ServerMsgs.h"
#include "messages/system/SystemMsgNotify.h"
#include "server/Player.h"

namespace game {

// Tells a player in his log and across his screen why he has to leave a dungeon, now or soon. The texts are
// those of "DungeonSchedule.<event>".
inline void tellOfDungeon(Player& player, const std::string& fieldId, const char* event) {
    const auto reason = std::make_shared<NetMsg::DungeonSchedule>();
    reason->fieldId = fieldId;
    reason->evt = event;
    NetMsg::SystemMsgNotify news;
    news.msg = reason;
    player.push(news);
}

} // namespace game
