// From the first message of a client to the list of its characters.
#include "messages/login/Auth.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/SelectGameServer.h"
#include "server/Answers.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/Queue.h"
#include "server/ServerIndex.h"
#include "server/State.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Managers.h"
#include "server/subjects/PlatformPurchases.h"
#include "sync/packets/SerializerHelper.h"

namespace game {
namespace {

using namespace NetMsg;

// Several may play on one device.
std::shared_ptr<Account> guest(Accounts& accounts, const Auth& request) {
    auto account = accounts.guest(request.deviceId, request.userNid);
    if (!account) account = accounts.guest(request.deviceId, 0);
    if (!account) account = accounts.newGuest(request.deviceId);
    account->guestNumber = request.userNid;
    return account;
}

// A guest comes without an account, or with a number that his client has made up, and finds his own again. On
// another device nobody else does.
std::shared_ptr<Account> accountFor(Accounts& accounts, const Auth& request) {
    auto account = accounts.find(request.userNid);
    if (!account) return guest(accounts, request);
    return account->isFor(request.deviceId) ? account : nullptr;
}

// The login server's part.
void auth(Player& player, const Auth& request, Auth::Result& reply) {
    require(!player.isPlaying, "signin.expired");
    GameServer& server = player.server;
    const bool isSameVersion = request.packetver == std::string(SerializerHelper::version);
    player.setAccount(isSameVersion ? accountFor(server.accounts, request) : nullptr);
    if (!player.account) {
        reply.result = isSameVersion ? "signin.notyours" : "signin.otherversion";
        return;
    }
    if (!player.account->player) player.account->player = &player;
    reply.userNid = player.account->id;
    reply.isManager = mayCheat(player);
    reply.recommendServerIdx = serverIdx;
    reply.gameServerList = {std::make_shared<GameServerStatus>()};
    reply.gameServerList[0]->idx = serverIdx;
    reply.gameServerList[0]->users = static_cast<int32_t>(server.players.size());
    for (const auto& team : player.account->teams) {
        auto character = std::make_shared<MyCharacter>();
        character->name = team->Name();
        character->serverIdx = serverIdx;
        reply.characterList.edit().push_back(character);
    }
}

void selectGameServer(Player& player, const SelectGameServer& request, SelectGameServer::Result& reply) {
    require(player.account != nullptr, "signin.expired");
    player.server.queue.join(player, request, reply);
}

void cancelSelectGameServer(Player& player, const CancelSelectGameServer&, CancelSelectGameServer::Result&) {
    player.server.queue.leave(player);
}

void throwOut(Player& player) {
    player.push(*refusal(nullptr, "DisconnectByDuplicated"));
    player.setAccount(nullptr); // whatever he has still said is too late
    player.isPlaying = false;
    player.connection.Close();
}

// The game server's. Whoever has signed in there before with the account has to leave.
void authToGameServer(Player& player, const AuthToGameServer& request, AuthToGameServer::Result& reply) {
    const auto account = player.server.accounts.find(request.userNid);
    if (!account || account->otp == 0 || account->otp != request.otp) {
        reply.errmsg = "signin.expired";
        return;
    }
    account->otp = 0; // for this once
    Player* const other = account->player;
    if (other && other != &player && other->isPlaying) throwOut(*other);
    player.setAccount(account);
    account->player = &player;
    player.isPlaying = true;
    player.language = request.languageType;
    AuthToGameServer::InAppList purchases;
    purchases.purchaseInfos = platformPurchases.of(player).list();
    if (!purchases.purchaseInfos.empty()) player.push(purchases);
    reply.authKey = static_cast<int32_t>(player.connection.id()) + 1000;
    reply.ServerIdx = serverIdx;
}

const Answers signIn(auth, selectGameServer, cancelSelectGameServer, authToGameServer);

} // namespace
} // namespace game
