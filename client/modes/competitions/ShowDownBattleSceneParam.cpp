/*
 * Runs the client's side of a showdown. doInit creates the UI and registers the handlers for
 * results and for the storm. A result first enters the team's place in the battle's parameters; if
 * it is the player's own, his reward is taken and setResult is given the step that opens his
 * window. The weekly kind judges victory by the rating and also updates the player's record in the
 * session, while the bounty kind goes by place 1.
 */
#include "client/modes/competitions/ShowDownBattleSceneParam.h"

#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/app/sound/SoundPlayer.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/BattleController.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/modes/competitions/MatchResultWindows.h"
#include "client/modes/competitions/PlayerResultWindows.h"
#include "client/net/session/Session.h"
#include "data/combat/DamageInfo.h"
#include "engine/templates/Authored.h"

namespace game {

using namespace NetMsg;

AUTHORED(ShowDownBattleSceneParam, VersusBattleSceneParam)
AUTHORED(ShowDownSingleBattleSceneParam, ShowDownBattleSceneParam)
AUTHORED(ShowDownSingleBountyBattleSceneParam, ShowDownBattleSceneParam)

// --- Both ---

int32_t ShowDownBattleSceneParam::myTeamFlag() const {
    return battleParam() ? battleParam()->getPlayerTeamFlag(Session::teamId()) : -1;
}
bool ShowDownBattleSceneParam::IsObserver() const {
    return battleParam()->IsObserver(Session::teamId());
}
void ShowDownBattleSceneParam::onHeroWaits() {
    QuestManager::instance().DeactivateQuest();
}

// Shows the storm's damage, which the server decides. The unit counts as its own attacker.
void ShowDownBattleSceneParam::OnStormDamage(uint64_t teamId, float damage) {
    // Without a world, or when the unit is not found in it, the message is passed over.
    Combatant* const view = worldProxy() ? worldProxy()->findCombatant(teamId) : nullptr;
    Monster* const monster = view ? view->monster() : nullptr;
    if (!monster) return;
    DamageInfo hit(AttributeType::System, damage, false, false);
    monster->takeDamage(monster, hit, false, true);
    view->hit(nullptr, hit);
}

void ShowDownBattleSceneParam::takeReward(const std::shared_ptr<RewardInfo>& reward, bool win) {
    BattleSceneParam::takeReward(reward, false, true);
    // Only a defeat adds a sound of its own here.
    if (!win) SoundPlayer::PlaySfx("pvp_lose");
}

// --- For the week ---

void ShowDownSingleBattleSceneParam::SetObserverData(BattleSimulation& simulation) {
    watch(simulation, param().members);
}
void ShowDownSingleBattleSceneParam::doInit() {
    createUI<ShowDownSingleUI>();
    addMsgHandler<Result>([this](const Result& result) { OnGameResult(result); });
    hearOfStorm<ShowDownSingle_StateNotify, ShowDownSingle_StormDamage>();
}
void ShowDownSingleBattleSceneParam::onNewBattle() {
    ShowDownBattleSceneParam::onNewBattle();
    // showResult sets this. Left set, it would keep the winner of the next battle from being
    // shown.
    isOver_ = false;
}

void ShowDownSingleBattleSceneParam::OnGameResult(const Result& result) {
    // What follows reads newInfo for the team and its record, so a result without it is ignored.
    if (!result.newInfo) return;
    const uint64_t whose = result.newInfo->teamId;
    const bool isWinner = result.position == 1;
    // Whoever did not come first has been beaten by somebody, who is credited with the kill.
    if (!isWinner) {
        if (ui()) ui()->ShowKill(result.killerId, whose);
        param().AddKillCount(result.killerId);
    }
    // Entered before any window opens, since the spectators' window copies these parameters to
    // list the members.
    param().SetResult(whose, result.position);
    if (whose == Session::teamId()) {
        showMine(result);
    } else if (isWinner && !isOver_) {
        // A player who fell third has had his window already, so the winner's later result opens
        // no second one for him.
        showWinner(result);
    }
    BattleController::fightersChanged();
}

void ShowDownSingleBattleSceneParam::showMine(const Result& result) {
    ShowDownSingleTeamSchema& record = Session::getTeamInfo()->showDownSingle;
    // `record` refers to the session's own data: the exchange stores the new record there and
    // keeps the old one for comparison. Reading the old rating after a plain assignment would find
    // no difference.
    const ShowDownSingleTeamSchema before = std::exchange(record, *result.newInfo);
    // The place does not matter here. Second place that lifts the week's rating from 300 to 340 is
    // a win; first place that leaves it at 300 is not.
    const bool win = record.GetRating(result.season) > before.GetRating(result.season);
    takeReward(result.reward, win);
    showResult(win, result, before);
}

void ShowDownSingleBattleSceneParam::showWinner(const Result& result) {
    if (!IsObserver()) return showResult(false, result, *result.newInfo);
    // The battle's parameters and the result are copied, because the window may open when this
    // object has gone; self is checked for the same reason. The members sent with the result are
    // preferred, and the copy serves when there are none.
    openResultWindow<MobaResultWindow>([self = Ref(this), own = param(), result](MobaResultWindow& window) {
        if (self) self->DestroyUI();
        window.Set(own.fieldId, result.param ? result.param->members : own.members,
                   VersusUI::wayBack(BattleType::ShowDown_Single, own.isCompetitionMode()));
    });
}

void ShowDownSingleBattleSceneParam::showResult(bool win, const Result& result,
                                                const ShowDownSingleTeamSchema& before) {
    isOver_ = true;
    const auto back = VersusUI::wayBack(battleType(), param().isCompetitionMode());
    // The window opens after this call has ended. `result` and `before` are references, which the
    // lambdas capture as copies, so the caller's record may go out of scope meanwhile.
    setResult(hero(), win, [=, this] {
        openResultWindow<ShowDownSingleResultWindow>(
            [=, self = Ref(this)](ShowDownSingleResultWindow& window) {
                if (self) self->DestroyUI();
                window.Set(win, result.position, result.reward.get(), result.getRating, result.season, before,
                           *result.newInfo, back);
            });
    });
}

// --- For a bounty ---

void ShowDownSingleBountyBattleSceneParam::SetObserverData(BattleSimulation& simulation) {
    watch(simulation, getParam<ShowDownSingleBountyBattleParam>()->members);
}
void ShowDownSingleBountyBattleSceneParam::doInit() {
    createUI<ShowDownSingleBountyUI>();
    addMsgHandler<ShowDownSingleBounty_Result>([this](const auto& result) { OnGameResult(result); });
    hearOfStorm<ShowDownSingleBounty_StateNotify, ShowDownSingleBounty_StormDamage>();
}

// Leads a spectator back after a while. He gets no result window that would do so.
Routine ShowDownSingleBountyBattleSceneParam::leadHome(std::function<void()> back) {
    // `back` is taken by value, so it lasts through the wait whatever becomes of the caller.
    co_await seconds(10);
    FieldBattleSceneParam::GoBackToField(back);
}

void ShowDownSingleBountyBattleSceneParam::OnGameResult(const ShowDownSingleBounty_Result& result) {
    auto& param = *getParam<ShowDownSingleBountyBattleParam>();
    param.SetResult(result.resultTeamID, result.position);
    const bool win = result.position == 1;
    const auto back = VersusUI::wayBack(BattleType::ShowDown_Single, param.isCompetitionMode());
    // Stands before the check of the team, since the winner is never the spectator himself and the
    // return below would skip this.
    if (win && IsObserver()) C(leadHome(back));
    // Other teams' results have only their place entered above; the rest is for the player's own.
    if (result.resultTeamID != Session::teamId()) return;
    takeReward(result.reward, win);
    setResult(hero(), win, [=, this] {
        openResultWindow<ShowDownSingleBountyResultWindow>(
            [=, self = Ref(this)](ShowDownSingleBountyResultWindow& window) {
                if (self) self->DestroyUI();
                window.Set(win, result.position, result.reward.get(), back);
            });
    });
}

} // namespace game
