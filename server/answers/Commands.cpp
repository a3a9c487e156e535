// What developers tell the server.
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/skills/BattleCheats.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/Managers.h"
#include "server/subjects/PlatformPurchases.h"

namespace game {
namespace {

using namespace NetMsg;

// A purchase counts as paid.
void payForNothing(const Player& player, std::string_view payload) {
    require(managers.of(player), "command.unknown");
    const bool isPaid = platformPurchases.of(player).pay(payload, "test " + std::string(payload));
    require(isPaid, "purchase.notfound");
}

// "moba.create" leads into a match on that field, also only to watch it. Other battles have entrances of
// their own, with what they ask for.
void serverCommand(Player& player, const CheatServerCommand& request, CheatServerCommand::Result&) {
    const std::string command = request.cmd;
    if (command == "purchasetest_setprogress_readytoconfirm") {
        return payForNothing(player, request.arg0.get());
    }
    const FieldData* const field = Data::FieldTable()->Get(request.arg0.get());
    require(command.ends_with(".create") && field, "command.unknown");
    require(field->type == BattleType::Moba || field->type == BattleType::GlobalMoba, "command.unknown");
    player.goTo(field->id);
    player.watches = request.arg1 == "observer";
}

const Answers commands(serverCommand);

} // namespace
} // namespace game
