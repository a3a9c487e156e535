// What developers tell the server.
#include "core/generic/EnumUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/skills/BattleCheats.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/subjects/ClosedContents.h"
#include "server/subjects/Managers.h"

namespace game {
namespace {

using namespace NetMsg;

// "contents.lock" closes a kind of content, or one thing of it, for all players, "contents.open" opens it
// again: "Map" and "WolfMeadow", "Craft" and nothing.
void changeLock(Player& player, const CheatServerCommand& request, ClosedContents::LockType state) {
    auto type = ContentLockType::None;
    const bool isKnown = EnumUtil<ContentLockType>::TryParse(*request.arg0, true, type);
    require(isKnown && managers.of(player), "command.unknown");
    ClosedContents::set(player.server, type, request.arg1.empty() ? "0" : *request.arg1, state);
}

// "moba.create" leads into a match on that field, also only to watch it. Other battles have entrances of
// their own, with what they ask for.
void serverCommand(Player& player, const CheatServerCommand& request, CheatServerCommand::Result&) {
    const std::string command = request.cmd;
    if (command == "contents.lock") return changeLock(player, request, ClosedContents::LockType::Lock);
    if (command == "contents.open") return changeLock(player, request, ClosedContents::LockType::None);
    const FieldData* const field = Data::FieldTable()->Get(request.arg0.get());
    require(command.ends_with(".create") && field, "command.unknown");
    require(field->type == BattleType::Moba || field->type == BattleType::GlobalMoba, "command.unknown");
    player.goTo(field->id);
    player.watches = request.arg1 == "observer";
}

const Answers commands(serverCommand);

} // namespace
} // namespace game
