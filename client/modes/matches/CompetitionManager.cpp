#include "client/modes/matches/CompetitionManager.h"

#include "client/app/loading/UnifiedSceneManager.h"
#include "client/battle/control/HeroController.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/SkillUseHandler.h"
#include "client/battle/view/WorldProxy.h"
#include "client/modes/competitions/ArenaBattleSceneParam.h"
#include "client/modes/matches/CompetitionWindow.h"
#include "client/net/LostLine.h"
#include "client/net/session/CurrentBattle.h"
#include "client/ui/messages/Unasked.h"
#include "client/ui/toasts/Hint.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/Ways.h"
#include "client/ui/windows/Window.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/text/TextUtil.h"
#include "data/field/FieldData.h"
#include "data/modes/ShowDownSingleBountyTable.h"
#include "messages/competition/CompetitionMembers.h"
#include "messages/competition/CompetitionRooms.h"

namespace game {

using namespace NetMsg::Competition;

// Listens to the connection of the present player alone.
void CompetitionManager::OnLogIn(TeamInfo&) {
    if (client_) client_->removeReceiveFilter(this);
    client_ = GameClient::Instance;
    if (client_) client_->addReceiveFilter(this);
    // The player has left his room with his last connection. He asks to come back, as others may still be
    // there.
    roomMasterId_ = 0;
    const uint64_t room = std::exchange(roomId_, 0);
    if (room == 0) return;
    if (auto* const window = WindowManager::get<CompetitionWindow>(false)) window->Leave(Session::teamId());
    startForLife(joinOnReturn(room, ""));
}

// --- The ways in and out ---

// The others wait for him, and he is not asked twice. He may come back to their match first.
Routine CompetitionManager::joinOnReturn(uint64_t roomId, std::string password) {
    const uint64_t whose = Session::teamId();
    co_await FieldBattleSceneParam::untilBack();
    co_await until([whose] {
        return (CurrentBattle::isInField() && !UnifiedSceneManager::isOnTheWay()) ||
               Session::teamId() != whose;
    });
    if (Session::teamId() == whose && roomId_ == 0) JoinCompetition(roomId, password);
}

// Asks to join. The room itself comes with a message after the reply.
void CompetitionManager::JoinCompetition(uint64_t roomId, const std::string& password) {
    CompetitionJoin request;
    request.roomId = roomId;
    request.password = password;
    const auto lost = [=, this](const ReqError&) {
        if (isLineLost()) startForLife(joinOnReturn(roomId, password));
    };
    ask(
        this, request, [](const CompetitionJoin::Result&) {}, lost);
    auto* const window = WindowManager::get<CompetitionWindow>(false);
    if (window) window->roomList->Refresh(); // it may be full, or gone
}

void CompetitionManager::LeaveCompetition(uint64_t roomId) {
    CompetitionLeave request;
    request.roomId = roomId;
    request.teamId = Session::teamId();
    NetMsgExtension::Request(request);
    if (roomId == roomId_) roomId_ = 0;
}

bool CompetitionManager::mayEnter(ContentType content) {
    if (content != ContentType::Battle_ShowDownSingleBounty) return true;
    const PriceInfo& price = Data::LoadedTable<ShowDownSingleBountyTable>().startReqPrice;
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team || !team->hasPoint(price.type, price.point)) {
        Toast::ShowMsg(Toast::Key("insufficient" + toLower(toText(price.type))));
        return false;
    }
    return !ContentLocks::get().isLock(ContentLockType::Competition_ShowDownSingleBounty, true);
}

bool CompetitionManager::IsBattleTypeCurrentField() {
    using enum BattleType;
    const WorldProxy* const world = WorldProxy::instance();
    const BattleType type = world ? world->fieldData().type : None;
    return type == Arena || type == ShowDown_Single || type == Moba || type == GlobalMoba ||
           type == ShowDown_SingleBounty;
}

std::function<void()> CompetitionManager::wayBack() {
    if (!Instance || Instance->roomId_ == 0) return {};
    return [] { leadTo({.window = "CompetitionWindow", .alone = true}); };
}

// --- What the server tells ---

// The server repeats an invitation to whoever has lost his line: he may still have the question before him.
static void askWhetherHeComes(const CompetitionInvite::Notify& invitation) {
    static std::weak_ptr<const uint64_t> open; // the room of the last question, until it is answered
    if (const auto last = open.lock(); last && *last == invitation.roomId) return;
    const auto question = std::make_shared<const uint64_t>(invitation.roomId);
    open = question;
    const auto answered = [question, invitation](MessageWindowResultType answer) {
        CompetitionManager* const rooms = CompetitionManager::Instance;
        if (!rooms) return;
        if (answer != MessageWindowResultType::Yes) return rooms->LeaveCompetition(invitation.roomId);
        if (!mustWait<CompetitionJoin>()) return rooms->JoinCompetition(invitation.roomId, "");
        open.reset();
        askWhetherHeComes(invitation); // nobody invites him twice
    };
    const auto ask = [=, name = invitation.fromName.get()] {
        MessageWindow::ShowYesNo("competition.invite", answered, {name});
    };
    askWhenFree(ask, invitationLasts);
}

static void stopHero() {
    IBattleUI* const ui = IBattleUI::instance;
    Monster* const hero = CurrentBattle::hero();
    if (!ui || !hero) return;
    if (ui->skillUseHandler()) ui->skillUseHandler()->stopMove(*hero);
    if (ui->heroController()) ui->heroController()->ResetAutoAction();
}

// Takes over the result of a duel that was decided without the player, after he had left or lost his
// connection.
static void hearOfDuel(const NetMsg::Arena_EndBattle::Result& result) {
    const WorldProxy* const world = WorldProxy::instance();
    const bool isThere = world && world->fieldData().type == BattleType::Arena;
    const bool isDraw = result.winTeamFlag == MonsterTeamFlagType::Draw; // which changes no record
    if (isThere || isDraw || !Session::getTeamInfo()) return;            // there he sees the result
    ArenaBattleSceneParam::takeRecord(result);
    if (result.loserArenaTeam && result.loserArenaTeam->teamId == Session::teamId())
        Toast::ShowMsg(hint("arena.lostaway"));
    WindowManager::Invalidate();
}

void CompetitionManager::showRoom(const std::shared_ptr<CompetitionRoomInfo>& room) {
    if (!room) return;
    roomId_ = room->roomId;
    roomMasterId_ = room->master ? room->master->teamId : 0;
    auto* window = WindowManager::get<CompetitionWindow>(false);
    if (!window || !window->isOpened()) window = WindowManager::open<CompetitionWindow>();
    if (!window || !window->isActive()) return;
    window->SetRoomInfo(room);
    stopHero();
}

void CompetitionManager::OnMsg(const NetMsgResult& message) {
    auto* const window = WindowManager::get<CompetitionWindow>(false);
    if (const auto* const invitation = dynamic_cast<const CompetitionInvite::Notify*>(&message)) {
        askWhetherHeComes(*invitation);
    } else if (const auto* const entered = dynamic_cast<const CompetitionRoomInfoNotify*>(&message)) {
        showRoom(entered->room);
    } else if (const auto* const changed = dynamic_cast<const CompetitionUserInfo::Notify*>(&message)) {
        if (!changed->userInfo) return;
        if (changed->isNewMaster) roomMasterId_ = changed->userInfo->teamId;
        if (window) window->UpdateUserInfo(changed->userInfo);
    } else if (const auto* const left = dynamic_cast<const CompetitionLeave::Notify*>(&message)) {
        if (left->teamId == Session::teamId()) roomId_ = 0; // he was sent away
        if (window && window->isActive()) window->Leave(left->teamId);
    } else if (const auto* const start = dynamic_cast<const CompetitionStart::Notify*>(&message)) {
        NetMsgExtension::applyPoints(*start); // what he has paid
        if (window) window->object()->setActive(false);
    } else if (const auto* const duel = dynamic_cast<const NetMsg::Arena_EndBattle::Result*>(&message)) {
        hearOfDuel(*duel);
    }
}

} // namespace game
