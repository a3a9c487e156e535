#pragma once

#include <memory>
#include <string>

#include "messages/system/ServerMsgs.h"
#include "messages/system/SystemMsgNotify.h"
#include "server/Player.h"

namespace game {

// Why he has to leave that field, or soon will: he reads it in his log, and it runs across his screen. The
// texts are those of "DungeonSchedule.<event>".
inline void tellOfDungeon(Player& player, const std::string& fieldId, const char* event) {
    const auto reason = std::make_shared<NetMsg::DungeonSchedule>();
    reason->fieldId = fieldId;
    reason->evt = event;
    NetMsg::SystemMsgNotify news;
    news.msg = reason;
    player.push(news);
}

} // namespace game
