/*
 * Sends the choice of a character and gathers what the server tells before its answer. The pieces
 * of the character and the season arrive through OnMsg and are only stored; the answer puts them
 * together, updates what depends on the character and sets the record.
 */
#include "client/net/login/LogInProcess_SelectTeam.h"

#include "client/app/log/MYLOG.h"
#include "client/net/session/Session.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/ui/windows/IPatchGame.h"
#include "messages/travel/FieldGuide.h"
#include "sync/SynchronizerMem.h"

namespace game {

Routine LogInProcess_SelectTeam::doProcess(Ref<GameClient> client) {
    MYLOG::Log("SelectTeam");
    NetMsg::SelectTeam request;
    request.teamId = teamId_;
    request.platform = PlatformUtil::marketType();
    request.fishingPoint = IPatchGame::accumgold;
    Request(request, *client, [this](const NetMsg::SelectTeam::Result& reply) { onAnswer(reply); });
    co_return;
}

void LogInProcess_SelectTeam::OnMsg(const NetMsgResult& message) {
    if (const auto* piece = dynamic_cast<const NetMsg::SelectTeam::ResultTeamInfo*>(&message)) {
        // Kept in the order of arrival, in which they are parsed as one character.
        bufs_.push_back(*piece->buf);
    } else if (const auto* season = dynamic_cast<const NetMsg::FieldguideStateNotify*>(&message)) {
        // There is no character to give it to before the answer, so it waits here.
        fieldguideSeasonInfo_ = FieldGuideInfo::SeasonInfo{season->phase, season->phaseEndSec};
    }
}

void LogInProcess_SelectTeam::onAnswer(const NetMsg::SelectTeam::Result& reply) {
    MYLOG::Log("SelectTeam.Result");
    const auto team = SynchronizerMem::ParseFromBufs<TeamInfo>(bufs_);
    if (!team->chrData())
        throw InvalidOperationException(
            format("The character's class is unknown here: {0}", team->raceType()));
    // Cleared only now: when the request fails or the character cannot be used, the amount is kept
    // for the next attempt.
    IPatchGame::accumgold = 0; // the character has it now
    if (fieldguideSeasonInfo_.present()) team->fieldGuideInfo.UpdateSeasonInfo(*fieldguideSeasonInfo_);
    // Lets the next ClockSync::run set the start anew for this character.
    if (Session* const session = Session::instance()) session->PlayTimeCheck = 0;
    LoginModule::Instance->SetLastLoginTeam(team->Id());
    const auto selected = std::make_shared<LoginStep::SelectedTeamInfo>(team);
    selected->eventUserInfo = reply.eventUserInfo;
    selected->guildJoinState = reply.guildJoinState;
    selected->friends = reply.friends;
    selected->userPurchaseInfo = reply.userPurchaseInfo;
    PelandroMgr::pelandroSelectRole(team->Id(), team->Name(), team->level());
    // Last, as it ends the step: whoever waits for it finds the record filled in.
    setResult(selected);
}

} // namespace game
