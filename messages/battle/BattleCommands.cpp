/*
 * Builds the request from a command, storing its type beside the serialized bytes; preExecute
 * stays false until the caller sets it.
 */
#include "messages/battle/BattleCommands.h"

#include "battle/commands/Cmd.h"
#include "battle/commands/CmdSerializer.h"

namespace game {

NetMsg::NetMsg_CmdReq::NetMsg_CmdReq(Cmd& cmd)
    : type(static_cast<int32_t>(cmd.type())), buf(CmdSerializer::serialize(cmd)) {}

} // namespace game
