/*
 * Signs a second client in at the test's server and takes it into its first battle. The requests
 * go one after another, because each of the later ones needs something from an earlier reply: the
 * user's number, the otp, the key or the team's id. From then on OnMsg() reports readiness
 * whenever the server announces a battle, an area or a dungeon, so a test need not do it.
 */
#include "tests/support/OtherPlayer.h"

#include <utility>

#include "messages/battle/EnterBattle.h"
#include "messages/login/Auth.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/SelectGameServer.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/Teams.h"
#include "messages/rooms/DungeonRoomStart.h"
#include "messages/skills/Areas.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "sync/packets/SerializerHelper.h"
#include "tests/support/TestEngine.h"

namespace game {

using namespace NetMsg;

// The interface keeps its own.
static GameClient& makeClient() {
    const Ref<GameClient> shown = GameClient::Instance;
    GameClient& made = GameClient::CreateTestGameClient();
    GameClient::Instance = shown;
    return made;
}

OtherPlayer::OtherPlayer(PlayedField& beside, const std::string& name, const char* race, int32_t level)
    : server(beside.game.server), client(makeClient()) {
    // Added before connecting, so that no notice is missed during the way in. The first battle is
    // announced to this filter too.
    client.addReceiveFilter(this);
    client.Connect(false, server.wire.address());
    soon([this] { return client.IsConnected(false); });
    Auth auth;
    auth.packetver = std::string(SerializerHelper::version);
    AuthToGameServer enter;
    enter.userNid = ask(auth).userNid;
    SelectGameServer place;
    place.gameServerIdx = 1;
    enter.otp = ask(place).otp;
    client.setAuthKey(ask(enter).authKey);
    CreateTeam create;
    create.teamname = name;
    create.raceType = RaceType(race);
    SelectTeam choice;
    choice.teamId = teamId = ask(create).teamlist[0]->teamId;
    // Written straight into the server's character, before the team is chosen, so the choice
    // already finds the wanted level.
    server.accounts.character(teamId)->team.level = level;
    ask(choice);
    soon([this] { return there().battle != nullptr; });
}
OtherPlayer::~OtherPlayer() {
    client.object()->destroyNow();
}

// Valid only while the server has a player for the team; before the team is chosen there is
// nothing to refer to.
Player& OtherPlayer::there() const {
    return *server.findPlayer(teamId);
}

bool OtherPlayer::soon(const std::function<bool()>& condition) {
    return TestEngine::soon(condition);
}

void OtherPlayer::OnMsg(const NetMsgResult& message) {
    if (const auto* const place = dynamic_cast<const BattleStateNotifyToClient::Result*>(&message)) {
        // Noted before the reply goes out, so fieldId is already the new place when the server
        // reacts.
        fieldId = place->fieldId.get();
        tell(EnterBattleState());
    } else if (dynamic_cast<const AreaPreparedNotify*>(&message)) {
        tell(StartArea());
    } else if (dynamic_cast<const DungeonRoomStart::WillBeStartedNotify*>(&message)) {
        tell(DungeonRoomReady());
    }
}

} // namespace game
