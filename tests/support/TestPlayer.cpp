/*
 * Takes a player through connecting, signing in, making or finding a character and selecting it,
 * each step waiting on the one before. Requests go through ask(), while what the server pushes
 * comes to OnMsg(), which gathers the pieces that select() decodes into the client's copy of the
 * character, and the field id that ends its wait. The server runs in the same process, so there()
 * and theirs() reach its own objects directly, and a test can change either side.
 */
#include "tests/support/TestPlayer.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/net/login/LoginModule.h"
#include "client/net/session/Session.h"
#include "data/framework/Data.h"
#include "data/skills/ShortcutSlotIdx.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillTable.h"
#include "messages/base/ServerError.h"
#include "messages/battle/EnterBattle.h"
#include "messages/login/Auth.h"
#include "messages/login/AuthToGameServer.h"
#include "messages/login/SelectGameServer.h"
#include "messages/login/SelectTeam.h"
#include "messages/login/Teams.h"
#include "messages/pets/Pets.h"
#include "records/team/pets/PetSchema.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "sync/SynchronizerMem.h"
#include "sync/packets/SerializerHelper.h"
#include "tests/support/TestEngine.h"

namespace game {

using namespace NetMsg;

// The client's own while nobody has it: its services listen there.
static GameClient& connection() {
    GameClient* const own = LoginModule::Instance ? LoginModule::Instance->gameClient.get() : nullptr;
    // A client that is already connected belongs to an earlier player, so the next one gets a
    // separate client.
    return own && !own->IsConnected(false) ? *own : GameClient::CreateTestGameClient();
}

TestPlayer::TestPlayer(TestGame& game, const std::string& name, const char* race, int32_t level,
                       uint64_t account)
    : server(game.server), client(connection()) {
    // The filter goes in before connecting, so that OnMsg() misses nothing the server sends.
    client.addReceiveFilter(this);
    client.Connect(false, server.wire.address());
    soon([this] { return client.IsConnected(false); });
    signIn(account);
    create(name, race, level);
}

TestPlayer::~TestPlayer() {
    // A later player may have put his own team into the session since; that one must stay.
    if (Session::getTeamInfo() == team.get()) Session::release();
}

// Found by character id, passing over players who have not selected one. The server must already
// have this character selected, as the result is dereferenced unchecked; select() therefore calls
// theirs() only after its request is answered.
Player& TestPlayer::there() const {
    const auto found = std::ranges::find_if(server.players, [this](const auto& player) {
        return player.second->team && player.second->team->Id() == team->Id();
    });
    return *found->second;
}

TeamInfo& TestPlayer::theirs() const {
    return *there().team;
}

bool TestPlayer::soon(const std::function<bool()>& condition) {
    return TestEngine::soon(condition);
}

void TestPlayer::bringPet(const char* race) {
    ChangePet choice;
    choice.petId = 501;
    // ChangePet carries just the id, so both copies get the pet beforehand, each as an object of
    // its own.
    for (TeamInfo* const each : {team.get(), &theirs()}) {
        each->addPet(std::make_shared<PetSchema>(choice.petId, each->Id(), race));
    }
    ask(choice);
}

void TestPlayer::signIn(uint64_t account) {
    if (const auto known = account == 0 ? nullptr : server.accounts.find(account))
        known->guestNumber = account;
    // The replies build on each other: Auth gives the userNid and SelectGameServer the otp,
    // AuthToGameServer sends both, and its authKey is set on the client before the character
    // requests follow.
    Auth auth;
    auth.userNid = account;
    auth.packetver = std::string(SerializerHelper::version);
    AuthToGameServer enter;
    enter.userNid = ask(auth).userNid;
    enter.languageType = LocalStringMgr::CurLang();
    SelectGameServer place;
    place.gameServerIdx = 1;
    enter.otp = ask(place).otp;
    client.setAuthKey(ask(enter).authKey);
    GameClient::DoTimeSync(client, 0);
}

void TestPlayer::create(const std::string& name, const char* race, int32_t level) {
    for (const auto& character : ask(GetTeamList()).teamlist) {
        // A character of that name is taken as it is; race and level are then ignored.
        if (character->teamName == name) return select(character->teamId);
    }
    CreateTeam create;
    create.teamname = name;
    create.raceType = RaceType(race);
    create.skipTutorial = true;
    const uint64_t id = ask(create).teamlist[0]->teamId;
    if (level > 1) {
        // Changed straight in the server's record and before select(), so the copy the client
        // receives already has the level and skills.
        TeamInfo& made = *server.accounts.character(id);
        made.team.level = level;
        auto slot = static_cast<int32_t>(ShortcutSlotIdx::SkillSlot_1_StartIdx);
        for (const SkillData* const skill : Data::SkillTable()->GetSkills(made.raceType())) {
            if (skill->isDefault) continue;
            made.setSkillLevel(skill->skillType, 1);
            if (skill->isPassive()) continue; // the game lets nobody put one into a slot
            // The slot advances only for skills that reach this line. With an active, a passive
            // and another active skill, the actives take the first and second slot and the passive
            // leaves no gap.
            made.addShortcutSlot(ShortcutSlotIdx{slot++}, skill->skillType, true);
        }
    }
    // During construction this runs TestPlayer::select() even for a derived class, whose override
    // is not yet in force.
    select(id);
}

void TestPlayer::select(uint64_t teamId) {
    // Emptied before the request, because pieces may arrive while ask() waits; those of an earlier
    // character would otherwise be decoded along with the new ones.
    pieces_.clear();
    fieldId.clear();
    SelectTeam choice;
    choice.teamId = teamId;
    const auto selected = ask(choice);
    team = SynchronizerMem::ParseFromBufs<TeamInfo>(pieces_);
    team->fieldGuideInfo.UpdateSeasonInfo(theirs().fieldGuideInfo.seasonInfo);
    Session::init().setTeamInfo(team, selected.eventUserInfo, selected.guildJoinState, selected.friends,
                                selected.userPurchaseInfo);
    soon([this] { return !fieldId.empty(); });
}

std::string TestPlayer::textOf(const ReqError& error) {
    // Never empty without a server error, since tryAsk() stops waiting on a non-empty text and
    // refused() reports it.
    return error.serverError ? error.serverError->msg.get() : "no answer";
}

void TestPlayer::OnMsg(const NetMsgResult& message) {
    if (const auto* piece = dynamic_cast<const SelectTeam::ResultTeamInfo*>(&message)) {
        pieces_.push_back(piece->buf.get());
    } else if (const auto* place = dynamic_cast<const BattleStateNotifyToClient::Result*>(&message)) {
        fieldId = place->fieldId.get();
    }
}

} // namespace game
