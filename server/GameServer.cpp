#include "server/GameServer.h"

#include "battle/skills/ServerFlag.h"
#include "core/generic/Type.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/loop/FrameLoop.h"
#include "messages/base/ServerError.h"
#include "server/Answers.h"
#include "server/battle/FieldBattle.h"

namespace game {

std::shared_ptr<NetMsgResult> refusal(const NetMsgBase* request, Text msg) {
    auto error = std::make_shared<NetMsg::ServerError>();
    error->msg = std::move(msg);
    error->reqPacketIdx = request ? request->packetIdx : -1;
    if (request) error->packet = Type::named(typeid(*request)).name;
    return error;
}

GameServer::GameServer(uint16_t port) : wire(port) {
    wire.host = [this](const NetMsgBase& request) { return answer(request); };
    wire.left.add([this](Connection& connection) { players.erase(connection.id()); });
    frameHandler_ = FrameLoop::readingInput.add([this] { frame(); });
}

GameServer::~GameServer() {
    FrameLoop::readingInput.remove(frameHandler_);
    players.clear(); // they leave their battles
}

bool GameServer::answer(const NetMsgBase& request) {
    const Answers::Answer* const how = Answers::find(request);
    if (!how) return false;
    const ServerFlag::OnThisThread server(true);
    auto& connection = static_cast<Connection&>(*request.session);
    auto& player = players[connection.id()];
    if (!player) player = std::make_unique<Player>(*this, connection);
    try {
        if (!request.IsLobbyMsg()) require(player->team != nullptr, "not_in_battlestate");
        if (const auto reply = (*how)(*player, request)) player->push(*reply);
    } catch (const std::exception& e) {
        player->later.clear();
        player->push(*refusal(&request, e.what()));
    }
    for (const auto& message : std::exchange(player->later, {})) player->push(*message);
    return true;
}

void GameServer::frame() {
    const ServerFlag::OnThisThread server(true);
    for (const auto& [id, battle] : battles_) {
        FrameLoop::guarded("battle", [&] { battle->update(); });
    }
}

FieldBattle& GameServer::battle(const std::string& fieldId) {
    const FieldData* const field = Data::FieldTable()->Get(fieldId);
    require(field != nullptr, "field.notfound");
    auto& battle = battles_[fieldId];
    if (!battle) battle = std::make_unique<FieldBattle>(*field);
    return *battle;
}

// --- Accounts ---

std::shared_ptr<Account> GameServer::findAccount(uint64_t id) const {
    const auto found = accounts.find(id);
    return found == accounts.end() ? nullptr : found->second;
}

std::shared_ptr<Account> GameServer::account(uint64_t id) {
    auto& account = accounts[id];
    if (!account) account = std::make_shared<Account>(id);
    return account;
}

std::shared_ptr<Account> GameServer::guest(const std::string& device) {
    const auto plays = [this](const Account& account) {
        return std::ranges::any_of(
            players, [&](const auto& player) { return player.second->account.get() == &account; });
    };
    for (const auto& [id, account] : accounts) {
        if (account->guestDevice == device && !plays(*account)) return account;
    }
    const auto made = account(accounts.empty() ? 1 : accounts.rbegin()->first + 1);
    made->guestDevice = device;
    return made;
}

void GameServer::throwOut(const Account& account) {
    for (const auto& [id, player] : players) {
        if (!player->isPlaying || player->account.get() != &account) continue;
        player->push(*refusal(nullptr, "DisconnectByDuplicated"));
        player->leaveCharacter();
        player->connection.Close();
    }
}

} // namespace game
