/*
 * Brings the player from the list of his characters into a field by a chain of requests, each
 * awaited before the next. run finds or creates a character, selects it, and then waits for the
 * hero's monster to exist. Meanwhile OnMsg gathers what the server sends beside its answers, the
 * pieces of the character and the id of its field, which select and run read. So the filter is
 * added before the first request.
 */
#include "tools/Client/Play.h"

#include "client/app/loading/SceneLoader.h"
#include "client/battle/view/WorldProxy.h"
#include "client/net/session/Session.h"
#include "messages/battle/EnterBattle.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/Teams.h"
#include "messages/travel/Warps.h"
#include "sync/SynchronizerMem.h"
#include "tools/Client/Ask.h"

namespace game {

constexpr const char* firstField = "WolfMeadow";

Routine Play::run() {
    const Ref<GameClient> client = GameClient::Instance;
    client->addReceiveFilter(this);
    const uint64_t teamId = co_await findCharacter(client);
    co_await select(client, teamId);
    SceneLoader::followServer(*client);
    // A hero above level 1, or one already in the first field, has his field loaded here. Any
    // other asks for a warp instead, and the field he stands in is not loaded here.
    if (fieldId_ == firstField || Session::instance()->getHeroLevel() > 1) {
        SceneLoader::LoadBattle(fieldId_);
    } else {
        NetMsg::WarpToField warp;
        warp.fieldId = firstField;
        co_await ask(client, warp);
    }
    co_await until([] { return WorldProxy::heroMonster() != nullptr; });
}

Task<uint64_t> Play::findCharacter(Ref<GameClient> client) {
    const auto known = co_await ask(client, NetMsg::GetTeamList());
    if (!known.teamlist.empty()) co_return known.teamlist[0]->teamId;
    NetMsg::CreateTeam create;
    create.teamname = "Hunter";
    create.raceType = RaceType("Crusader");
    const auto made = co_await ask(client, create);
    // The new character is read from the answer's own list, so an empty list means there is
    // nothing to select.
    if (made.teamlist.empty()) throw Exception("The server has made no character");
    co_return made.teamlist[0]->teamId;
}

Routine Play::select(Ref<GameClient> client, uint64_t teamId) {
    NetMsg::SelectTeam choice;
    choice.teamId = teamId;
    const auto selected = co_await ask(client, choice);
    // The pieces are joined as soon as the answer is there, so they have to arrive before it.
    Session::init().setTeamInfo(SynchronizerMem::ParseFromBufs<TeamInfo>(pieces_), selected.eventUserInfo,
                                selected.guildJoinState, selected.friends, selected.userPurchaseInfo);
    // The field may be named before or after the answer; the condition holds in both cases.
    co_await until([this] { return !fieldId_.empty(); });
}

void Play::OnMsg(const NetMsgResult& message) {
    if (const auto* piece = dynamic_cast<const NetMsg::SelectTeam::ResultTeamInfo*>(&message)) {
        pieces_.push_back(piece->buf.get());
    } else if (const auto* place = dynamic_cast<const NetMsg::BattleStateNotifyToClient::Result*>(&message)) {
        fieldId_ = place->fieldId.get();
    }
}

} // namespace game
