// From the first message of a client to the list of its characters.
#include <algorithm>
#include <utility>

#include "core/log/Logger.h"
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
#include "server/running/TablesInForce.h"
#include "server/subjects/GivenUpAccounts.h"
#include "server/subjects/operators/Managers.h"
#include "server/subjects/operators/Operators.h"
#include "server/subjects/store/PlatformPurchases.h"
#include "state/TeamInfo.h"
#include "sync/packets/SerializerHelper.h"

namespace game {
namespace {

using namespace NetMsg;

// Why this client cannot play here: it has another version of the game, or other tables. Null if all is well.
const char* whyUnfit(const Player& player, const Auth& request) {
    const auto tell = [&](const char* what) {
        Logger::Info(format("connection {0} has {1}", player.connection.id(), what),
                     player.connection.sessionIdx());
    };
    if (request.packetver != std::string(SerializerHelper::version)) {
        tell("another version of the game");
        return "signin.otherversion";
    }
    const TablesInForce& tables = tablesInForce.of(player.server);
    const std::string& hash = request.datahash.get(); // of the client's tables
    if (tables.hash.empty() || hash.empty() || hash == tables.hash || tables.patched.contains(hash))
        return nullptr;
    tell(
        "other data tables than this server. After a change scripts/content makes them for players, and a "
        "restart brings them to the server");
    return "signin.otherdata";
}

void listServer(const Player& player, Auth::Result& reply) {
    auto status = std::make_shared<GameServerStatus>();
    status->idx = serverIdx;
    status->lockLogin = Operators::keepOut(player.server, *player.account);
    status->rectrictChrCreate = Operators::keepFromBeginning(player.server, *player.account);
    status->users = static_cast<int32_t>(player.server.players.size());
    reply.gameServerList = {std::move(status)};
    reply.recommendServerIdx = serverIdx;
    for (const auto& team : player.account->teams) {
        auto character = std::make_shared<MyCharacter>();
        character->name = team->Name();
        character->serverIdx = serverIdx;
        reply.characterList.edit().push_back(character);
    }
}

void throwOut(Player& player) {
    player.push(*refusal(nullptr, "DisconnectByDuplicated"));
    player.setAccount(nullptr); // whatever he has still said is too late
    player.isPlaying = false;
    player.connection.Close();
}

// Ends the account's first connection when it has too many that do not play. Nobody else's need ends those of
// who has played: a program would take all that the server has by a single account. Some lines fail again and
// again, and it takes minutes until the server knows.
void leaveFirstLine(const Player& player) {
    constexpr std::size_t most = 3;
    std::vector<Player*> others;
    for (const auto& [id, each] : player.server.players) {
        const bool waits = each->account == player.account && !each->isPlaying;
        if (waits && each.get() != &player) others.push_back(each.get());
    }
    const auto idOf = [](const Player* each) { return each->connection.id(); };
    if (others.size() >= most) throwOut(**std::ranges::min_element(others, {}, idOf));
}

// The login server's part.
void auth(Player& player, const Auth& request, Auth::Result& reply) {
    require(!player.isPlaying, "signin.expired");
    GameServer& server = player.server;
    if (player.account) player.account->expect(0); // he comes as somebody else
    player.setAccount(nullptr);
    if (const char* const reason = whyUnfit(player, request)) {
        reply.result = reason;
        return;
    }
    // Without an account platform all are guests, with a number that each client makes of its key.
    player.setAccount(server.accounts.guest(request.deviceId, request.userNid));
    if (const auto ban = Operators::fromGame(server, *player.account); ban.isSet) {
        Logger::Info(format("account {0} is barred and does not come in", player.account->id),
                     player.connection.sessionIdx());
        reply.result = "signin.barred";
        reply.loginLockReason = reply.loginLockType = 1;
        reply.loginLockEndDate = ban.until;
        return player.setAccount(nullptr);
    }
    if (GivenUpAccounts::contains(server, *player.account)) {
        reply.result = "signin.givenup";
        return player.setAccount(nullptr);
    }
    leaveFirstLine(player);
    if (!player.account->player) player.account->player = &player;
    reply.userNid = player.account->id;
    reply.isManager = mayCheat(player);
    listServer(player, reply);
}

void selectGameServer(Player& player, const SelectGameServer& request, SelectGameServer::Result& reply) {
    require(player.account != nullptr, "signin.expired");
    const char* const reason = Operators::whyKeptOut(player.server, *player.account);
    require(!reason, reason);
    player.server.queue.join(player, request, reply);
    if (reply.waitingOrder > 0)
        Logger::Info(format("The server is full: account {0} waits, at place {1}", player.account->id,
                            reply.waitingOrder),
                     player.connection.sessionIdx());
}

void cancelSelectGameServer(Player& player, const CancelSelectGameServer&, CancelSelectGameServer::Result&) {
    player.server.queue.leave(player);
}

// Gives paid things that a deleted character has not taken yet to another character of the account.
void bequeathPurchases(const Player& player) {
    const auto& teams = player.account->teams;
    const auto isThere = [](const auto& team) { return team->team.deletedTime == 0; };
    const auto heir = std::ranges::find_if(teams, isThere);
    if (heir == teams.end()) return;
    const PlatformPurchases& purchases = platformPurchases.of(player);
    for (const auto& each : purchases.list()) {
        const auto isBuyer = [&](const auto& team) { return team->Id() == each->teamId && isThere(team); };
        if (std::ranges::none_of(teams, isBuyer)) purchases.find(each->payload.get())->teamId = (*heir)->Id();
    }
}

// All that he has ever bought, in parts of a size that fits a packet.
void tellPurchases(Player& player) {
    constexpr std::size_t mostInPart = 100;
    const auto all = platformPurchases.of(player).list();
    AuthToGameServer::InAppList part;
    for (const auto& each : all) {
        part.purchaseInfos.edit().push_back(each);
        if (part.purchaseInfos.size() == mostInPart) player.push(std::exchange(part, {}));
    }
    if (!part.purchaseInfos.empty()) player.push(part);
}

// The game server's. Whoever has signed in there before with the account has to leave.
void authToGameServer(Player& player, const AuthToGameServer& request, AuthToGameServer::Result& reply) {
    const auto account = player.server.accounts.find(request.userNid);
    if (!account || !account->letIn(request.otp)) {
        reply.errmsg = "signin.expired";
        return;
    }
    if (const char* const reason = Operators::whyKeptOut(player.server, *account)) { // since he was let in
        reply.errmsg = reason;
        return;
    }
    if (!player.server.queue.admits(player.server, *account)) {
        reply.errmsg = "signin.full";
        return;
    }
    Player* const other = account->player;
    if (other && other != &player && other->isPlaying) throwOut(*other);
    player.setAccount(account);
    account->player = &player;
    player.isPlaying = true;
    player.server.queue.arrived(*account);
    player.language = request.languageType;
    if (const auto ban = Operators::fromChat(player.server, *account); ban.isSet) {
        reply.chatLock = reply.chatLockReason = 1;
        reply.chatLockEndDate = ban.until;
    }
    bequeathPurchases(player);
    tellPurchases(player);
    reply.authKey = static_cast<int32_t>(player.connection.id()) + 1000;
    reply.ServerIdx = serverIdx;
}

const Answers signIn(auth, selectGameServer, cancelSelectGameServer, authToGameServer);

} // namespace
} // namespace game
