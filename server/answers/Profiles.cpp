// What players see of each other's characters, wherever they are.
#include "messages/character/Profile.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"

namespace game {
namespace {

using namespace NetMsg;

void getCard(Player& player, const GetAvatarGuild& request, GetAvatarGuild::Result& reply) {
    reply.teamId = request.teamId;
    const auto team = player.server.accounts.character(request.teamId);
    if (!team) return;
    reply.avatar = std::make_shared<AvatarGuildSchema>(team->team, nullptr);
    reply.avatar->online = player.server.findPlayer(request.teamId) != nullptr;
    reply.avatar->RecalcHash();
}

const Answers profiles(getCard);

} // namespace
} // namespace game
