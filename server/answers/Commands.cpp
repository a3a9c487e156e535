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

// "moba.create" leads into a match on that field, also only to watch it. Other battles have entrances of
// their own, with what they ask for.
void serverCommand(Player& player, const CheatServerCommand& request, CheatServerCommand::Result&) {
    const std::string command = request.cmd;
    const FieldData* const field = Data::FieldTable()->Get(request.arg0.get());
    require(command.ends_with(".create") && field, "command.unknown");
    require(field->type == BattleType::Moba || field->type == BattleType::GlobalMoba, "command.unknown");
    player.goTo(field->id);
    player.watches = request.arg1 == "observer";
}

const Answers commands(serverCommand);

} // namespace
} // namespace game
