/*
 * Runs the client's side of a duel between two teams: it creates the interface, waits for the
 * server's result and opens the window that suits the viewer. OnGameResult parts the ways by
 * myTeamFlag, where -1 means a spectator. A fighter gets his own outcome with his rating before
 * and after, a spectator gets both sides through showToObserver.
 */
#include "client/modes/competitions/ArenaBattleSceneParam.h"

#include "battle/params/ArenaBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/modes/competitions/MatchResultWindows.h"
#include "client/modes/competitions/PlayerResultWindows.h"
#include "client/net/session/Session.h"
#include "client/platform/services/PelandroMgr.h"
#include "client/widgets/labels/UpdownText.h"
#include "core/definitions/MonsterTeamFlagType.h"
#include "core/time/TimeUtil.h"
#include "engine/templates/Authored.h"
#include "records/competition/ArenaOpponentInfo.h"

namespace game {

AUTHORED(ArenaBattleSceneParam, VersusBattleSceneParam)

int32_t ArenaBattleSceneParam::myTeamFlag() const {
    const auto* const param = getParam<ArenaBattleParam>();
    // Without a param the answer is -1 too, which IsObserver takes for watching.
    return param ? param->getTeamFlag(Session::teamId()) : -1;
}

void ArenaBattleSceneParam::SetObserverData(BattleSimulation& simulation) {
    const auto& param = *getParam<ArenaBattleParam>();
    // An absent side is passed as team id 0, so each of the two lists has exactly one entry.
    const auto idOf = [](const auto& member) { return member ? member->teamId() : 0; };
    ObserverManager::Instance->SetObserverData(simulation, battleType(), {idOf(param.redTeam)},
                                               {idOf(param.blueTeam)});
}

void ArenaBattleSceneParam::doInit() {
    createUI<ArenaUI>();
    addMsgHandler<Result>([this](const Result& result) { OnGameResult(result); });
}

// --- The result ---

static ArenaResult resultOf(bool win, const NetMsg::Arena_EndBattle::Result& result) {
    // The draw is tested first because win only tells whether this side was named the winner, and
    // would turn a draw into a defeat.
    if (result.winTeamFlag == MonsterTeamFlagType::Draw) return ArenaResult::Draw;
    return win ? ArenaResult::Win : ArenaResult::Lose;
}

// OnGameResult calls it on both sides of takeRecord to get the old and the new rating. A team
// without an arena record has the default one.
static int32_t ratingNow(const TeamInfo& team) {
    return team.arena.present() ? team.arena->GetRating(TimeUtil::getGameWeek())
                                : ArenaTeamSchema::DefaultRating;
}

// The server sends a record for each side, and either may be null. Only the one with the id of the
// player's own team is copied into his state, so the opponent's never replaces it.
void ArenaBattleSceneParam::takeRecord(const Result& result) {
    TeamInfo& team = *Session::getTeamInfo();
    for (const auto& record : {result.loserArenaTeam, result.winnerArenaTeam}) {
        if (record && record->teamId == team.Id()) team.arena = *record;
    }
}

void ArenaBattleSceneParam::OnGameResult(const Result& result) {
    const auto& param = *getParam<ArenaBattleParam>();
    // Stored before the ways part, so that the damage is there for fighters and spectators alike.
    if (param.redTeam) param.redTeam->damageDeal = result.redTeamDamage;
    if (param.blueTeam) param.blueTeam->damageDeal = result.blueTeamDamage;
    if (IsObserver()) return showToObserver(result);
    TeamInfo& team = *Session::getTeamInfo();
    const bool win = result.winTeamFlag == myTeamFlag();
    const ArenaResult outcome = resultOf(win, result);
    // Has to be read before takeRecord replaces the record. If the rating goes from 1500 to 1520,
    // reading it later would give 1520 twice.
    const int32_t before = ratingNow(team);
    // A draw leaves the player's record as it is, so both ratings are then read from the same one.
    if (outcome != ArenaResult::Draw) {
        takeRecord(result);
        PelandroMgr::EventCheck_Arena_Result(win);
    }
    if (outcome == ArenaResult::Lose) SoundPlayer::PlaySfx("pvp_lose");
    const int32_t after = ratingNow(team);
    setResult(hero(), win, [=, this] {
        // The way back and the kind of duel are worked out here, and the inner function carries
        // the results along. It reaches the scene only through self, and only if that still holds.
        openResultWindow<ArenaResultWindow>(
            [=, self = Ref(this), back = wayBack(), isCustom = isCustom()](ArenaResultWindow& window) {
                if (self) self->DestroyUI();
                window.Set(outcome, before, after, back);
                if (isCustom) window.tmp_rating->object()->setActive(false); // it is of ranked matches
            });
    });
}

// Shows a spectator the result. The fighters of the duel stay in sight behind it.
void ArenaBattleSceneParam::showToObserver(const Result& result) {
    const auto& param = *getParam<ArenaBattleParam>();
    // The outcome is told from red's side: unless it is a draw, Lose means that red was not named
    // the winner.
    const bool redWins =
        param.redTeam && result.winnerArenaTeam && param.redTeam->teamId() == result.winnerArenaTeam->teamId;
    DestroyUI();
    // The param's pointer is copied into the function, so that filling the window does not go
    // through this object.
    openResultWindow<MobaResultWindow>([outcome = resultOf(redWins, result), back = wayBack(),
                                        shared = simul()->param](MobaResultWindow& window) {
        const auto& duel = static_cast<const ArenaBattleParam&>(*shared);
        window.Set(duel.fieldId, duel.redTeam.get(), duel.blueTeam.get(), outcome, back);
    });
}

bool ArenaBattleSceneParam::isCustom() const {
    // Judged by red alone: a preset in its info marks the whole duel. Without red or its info the
    // duel counts as an ordinary one.
    const auto& red = getParam<ArenaBattleParam>()->redTeam;
    return red && red->info && red->info->presetInfo;
}
std::function<void()> ArenaBattleSceneParam::wayBack() const {
    return VersusUI::wayBack(battleType(), isCustom());
}

} // namespace game
