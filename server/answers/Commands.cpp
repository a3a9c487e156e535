// What developers tell the server.
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/skills/BattleCheats.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"

namespace game {
namespace {

using namespace NetMsg;

// "moba.create" leads into a battle of that field, also only to watch it.
void serverCommand(Player& player, const CheatServerCommand& request, CheatServerCommand::Result&) {
    const std::string command = request.cmd, field = request.arg0;
    require(command.ends_with(".create") && Data::FieldTable()->Get(field), "command.unknown");
    player.goTo(field);
    player.watches = request.arg1 == "observer";
}

const Answers commands(serverCommand);

} // namespace
} // namespace game
