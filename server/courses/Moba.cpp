/*
 * Runs a battle between two sides, numbered 0 and 1, which score by killing players and felling
 * turrets. The scores live in param_, the state shared by the methods here: createParam sets its
 * time and winning score, tellKill and tellFall add points before they tell the battle, and
 * decided corrects them at the end. The class fills in hooks of TeamArena, and the constant at the
 * end registers it for its battle type.
 */
#include "core/time/GameTime.h"
#include "data/field/kinds/MobaData.h"
#include "messages/moba/MobaEvents.h"
#include "server/courses/TeamArena.h"

namespace game {
namespace {

using namespace NetMsg;

class Moba : public TeamArena<MobaBattleParam, MobaUserProfile, MobaTurretState> {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        TeamArena::createParam(players);
        param_->gameTime = GameTime::secToTicks(duration);
        // Without a match, or in one that isn't played for points, customWinScore keeps the value
        // it had.
        if (match() && match()->isScore) param_->customWinScore = pointsToWin;
        return param_;
    }
    void started(int64_t tick) override {
        TeamArena::started(tick);
        battle().tell(state());
    }
    bool monstersComeBack() const override { return true; }
    // The field's own monsters may bring a bonus, too: each time.
    void died(Monster& unit, Monster* killer) override {
        const MobaSkillBuffList* const bonus = arena().FindMonsterKillBuff(unit.getUid());
        if (bonus && !bonus->buffs.empty()) setBonus(unit.getUid(), MobaData::GetRandomBuff(*bonus));
        TeamArena::died(unit, killer);
    }
    void tellState(Player& player) override { player.pushLater(state()); }
    // Players read who has won from the points, also when the others have left.
    void decided(int32_t winTeamFlag) override {
        // Other values name no side, and 1 - winTeamFlag below would name none either.
        if (winTeamFlag != 0 && winTeamFlag != 1) return;
        // Gives the winners just enough to lead by one. If side 0 wins at 3 to 5, it lacks 5 + 1 -
        // 3 = 3 and ends at 6 to 5. A side already ahead gets 0 or less here, so nothing is added.
        const int32_t lacking = pointsOf(1 - winTeamFlag) + 1 - pointsOf(winTeamFlag);
        if (lacking > 0) param_->PlusScore(winTeamFlag, lacking);
    }
    void tellResult(Player& player, int32_t winTeamFlag) override {
        MobaResultNotify notify;
        notify.winTeamFlag = winTeamFlag;
        notify.param = param_;
        player.push(notify);
    }

private:
    void tellBonus(const List<uint64_t>& to, const MobaSkillBuffList& bonus) override {
        MobaBuffNotify notify;
        notify.targetId = to;
        notify.buff = bonus;
        battle().tell(notify);
    }
    MobaGameStateChangedNotify state() const {
        MobaGameStateChangedNotify notify;
        notify.param = param_;
        return notify;
    }
    const MobaData& arena() const { return dynamic_cast<const MobaData&>(field()); }
    // Whatever isn't 0 counts as blue, so callers have to pass 0 or 1.
    int32_t pointsOf(int32_t side) const override {
        return side == 0 ? param_->redTeamScore : param_->blueTeamScore;
    }
    void tellKill(uint64_t victim, const MobaUserProfile& by) override {
        MobaKillNotify notify;
        notify.killerId = by.uid;
        notify.victimId = victim;
        notify.scoredTeam = by.teamFlag;
        notify.scoredPoint = arena().scorePerPlayerKill;
        param_->PlusScore(notify.scoredTeam, notify.scoredPoint);
        battle().tell(notify);
    }
    void tellFall(const MobaTurretState& tower, uint64_t killer) override {
        MobaTowerDestroyNotify notify;
        notify.towerId = tower.turretMonsterId;
        notify.killerId = killer;
        notify.towerTeamFlag = tower.teamFlag;
        // The points go to the side that didn't own the tower: flag 0 gives 1, and 1 gives 0.
        notify.scoredTeam = 1 - tower.teamFlag;
        notify.scoredPoint = arena().scorePerTurretKill;
        param_->PlusScore(notify.scoredTeam, notify.scoredPoint);
        battle().tell(notify);
    }
};
const Courses moba(BattleType::Moba, Courses::make<Moba>);

} // namespace
} // namespace game
