/*
 * Lets two guilds fight over towers, on top of what TeamArena does for such matches: the side
 * whose tower breaks has lost. Kills, monsters of the field and bonuses all lead to grow(), which
 * adds to the experience of a side in param_->teamExps. The level that follows from it makes the
 * side's tower tougher and decides which minions it sends and how often. update() drives what
 * depends on time, namely returning monsters, minions and news of tower health. Changes to towers
 * only set a flag, so that clients hear of them at most once in a frame.
 */
#include <algorithm>
#include <array>

#include "battle/params/GlobalMobaBattleParam.h"
#include "core/time/GameTime.h"
#include "data/field/kinds/GlobalMobaData.h"
#include "data/field/spawns/ISpawnInfoData.h"
#include "messages/competition/GuildData.h"
#include "messages/global/GlobalMoba.h"
#include "server/courses/TeamArena.h"
#include "server/subjects/guilds/Guilds.h"

namespace game {
namespace {

using namespace NetMsg;

// Side 0 is red and side 1 blue; many places use the side directly as an index or get the opponent
// as 1 - side.
class GlobalMoba : public TeamArena<GlobalMobaBattleParam, GlobalMobaUserProfile, GlobalMobaTurretState> {
public:
    // The arena's own createParam runs first, so the times and guilds set here stand whatever it
    // has filled in. A match brings its own guild data; without one they are made from the two
    // guilds of the players.
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        TeamArena::createParam(players);
        constexpr float beforeStart = 12; // seconds, in which all arrive
        param_->startTick = GameTime::tickIn(beforeStart);
        param_->gameTimeTick = GameTime::secToTicks(duration);
        param_->teamExps = {0, 0};
        const auto both = GuildLife::opponents(players);
        param_->redTeamGuild = match() ? match()->guildData : dataOf(*both[0]);
        param_->blueTeamGuild = match() ? match()->guildData2 : dataOf(*both[1]);
        return param_;
    }
    // The fight never starts before the tick that clients were told, even if the arena would be
    // ready sooner.
    int64_t nextStart() const override { return std::max(param_->startTick, TeamArena::nextStart()); }
    void started(int64_t tick) override {
        TeamArena::started(tick);
        battle().tell(state());
    }
    void tellState(Player& player) override {
        player.pushLater(state());
        player.pushLater(towers());
    }
    // The side that loses its tower has lost.
    int32_t winner() const override {
        // A broken tower decides before anything the arena looks at. If the tower of side 0
        // breaks, 1 - 0 = 1 has won.
        for (const auto& tower : param_->turrets) {
            if (tower->state == MobaTurretState::State::Broken) return 1 - tower->teamFlag;
        }
        return TeamArena::winner();
    }
    void hit(Monster& by, Monster& unit, float damage) override {
        TeamArena::hit(by, unit, damage);
        if (towerOf(unit)) areTowersHit_ = true;
    }
    void update() override {
        TeamArena::update();
        std::erase_if(returns_, [this](const Return& monster) {
            // Waits while a unit with the uid of that spawn point is still there, so that the same
            // monster does not stand in the field twice.
            if (fightSeconds() < monster.at || unitOf(monster.point->monsterUid)) return false;
            battle().rules.addMonster(*monster.point, true);
            return true;
        });
        // exchange reads and clears the flag in one step, so many hits in a frame make a single
        // message.
        if (std::exchange(areTowersHit_, false)) battle().tell(towers());
        for (const int32_t side : {0, 1}) {
            if (isFighting() && fightSeconds() >= nextMinions_[side]) sendMinion(side);
        }
    }
    // Monsters of the field give experience to the side that kills them. They come back, the sooner the
    // longer the match lasts.
    void died(Monster& unit, Monster* killer) override {
        TeamArena::died(unit, killer);
        // Units without a spawn point, such as the minions of sendMinion, neither come back nor
        // give experience here.
        const SpawnPointData* const point = battle().rules.pointOf(unit);
        if (!point) return;
        const GlobalMobaMonsterSpawnInfo& rules = *arena().mobaMonsterSpawnInfo;
        // At least one second, as the next line divides by it. With an interval of 60, a death at
        // 150 seconds gives grade 2.
        const float interval = std::max(rules.respawnReductionIntervalInSec, 1.0f);
        const auto grade = static_cast<int32_t>(fightSeconds() / interval);
        returns_.push_back(
            {point, fightSeconds() + static_cast<float>(arena().GetSpawnCooldownByGrade(grade))});
        // The return is already noted by now, so a monster that dies without a killer comes back
        // all the same. teamExps only has entries for sides 0 and 1, so flags above 1 bring
        // nothing.
        if (!killer || killer->teamFlag > 1) return;
        grow(killer->teamFlag, static_cast<float>(rules.exp));
        battle().tell(state());
    }
    void tellResult(Player& player, int32_t winTeamFlag) override {
        GlobalMobaResultNotify notify;
        notify.winTeamFlag = winTeamFlag;
        notify.param = param_;
        player.push(notify);
    }

private:
    static std::shared_ptr<Competition::GuildData> dataOf(const Guild& guild) {
        auto made = std::make_shared<Competition::GuildData>();
        made->guildId = guild.Id();
        made->markIndex = guild.info.mark;
        made->guildName = guild.Name();
        return made;
    }
    const GlobalMobaData& arena() const { return dynamic_cast<const GlobalMobaData&>(field()); }
    // The field's own time applies if it has one, else that of the arena.
    float beastSeconds() const override {
        return arena().dropBoxRegenTimeInSec > 0 ? arena().dropBoxRegenTimeInSec : TeamArena::beastSeconds();
    }
    void sendBeast() override {
        const MobaSkillBuffList* const bonus = arena().pickDropBoxBuff();
        // Without a bonus of this field the arena sends its usual one.
        if (!bonus || bonus->buffs.empty()) return TeamArena::sendBeast();
        addBeast(MobaData::GetRandomBuff(*bonus));
    }
    // Its side also grows.
    void tellBonus(const List<uint64_t>& to, const MobaSkillBuffList& bonus) override {
        // Takes the side from the first receiver, so `to` must not be empty.
        grow(sideOf(*to.begin()), static_cast<float>(arena().mobaMonsterSpawnInfo->exp));
        param_->boxBuffs = bonus;
        battle().tell(state());
    }
    // The kills of all users on that side, added up anew at each call.
    int32_t pointsOf(int32_t side) const override {
        int32_t kills = 0;
        for (const auto& user : param_->users) kills += user->teamFlag == side ? user->kill : 0;
        return kills;
    }
    void tellFall(const GlobalMobaTurretState& tower, uint64_t killer) override {
        GlobalMobaTowerDestroyNotify notify;
        notify.towerId = tower.turretMonsterId;
        notify.killerId = killer;
        notify.towerTeamFlag = tower.teamFlag;
        battle().tell(notify);
    }
    GlobalMobaMainSyncNotify towers() const {
        GlobalMobaMainSyncNotify notify;
        for (const auto& tower : param_->turrets) {
            const Monster* const unit = unitOf(tower->turretMonsterId);
            // A tower whose unit is gone shows 0 of 1, which keeps the maximum above zero.
            const float hp = unit ? unit->getCurHp() : 0, most = unit ? unit->getMaxHp() : 1;
            const bool isRed = tower->teamFlag == 0;
            (isRed ? notify.curRedMainTowerHP : notify.curBlueMainTowerHP) = hp;
            (isRed ? notify.maxRedMainTowerHP : notify.maxBlueMainTowerHP) = most;
        }
        return notify;
    }
    GlobalMobaChangedNotify state() const {
        GlobalMobaChangedNotify notify;
        notify.param = param_;
        return notify;
    }
    void tellKill(uint64_t victim, const GlobalMobaUserProfile& by) override {
        // The experience is added first, so that the state sent below already contains it.
        grow(by.teamFlag, 10);
        GlobalMobaKillNotify notify;
        notify.killerId = by.uid;
        notify.victimId = victim;
        battle().tell(notify);
        battle().tell(state());
    }

    // Sends a minion towards the other side's tower. The level of the side decides how strong it is, and when
    // the next one comes.
    void sendMinion(int32_t side) {
        // A level below 0 has no entry in the table. The empty info then sends nothing, but the
        // time below still moves on by at least a second, so this is not tried again in every
        // frame.
        const int32_t level = arena().GetTeamLevel(param_->teamExps[static_cast<std::size_t>(side)]);
        const LvUpgradeInfo info = level < 0 ? LvUpgradeInfo() : (*arena().turretUpgradeInfo)[level];
        nextMinions_[side] = fightSeconds() + std::max(info.minionRegenTime, 1.0f);
        const auto goal = std::ranges::find_if(
            param_->turrets, [=](const auto& tower) { return tower->teamFlag == 1 - side; });
        if (!info.minionSpawnData || goal == param_->turrets.end()) return;
        ISpawnInfoData minion;
        minion.race = info.minionSpawnData->race;
        const uint64_t uid = battle().rules.addMonster(minion, highestLevel(), battle().placeOf(side), side);
        // The minion heads for the tower right away. The lookup may find nothing, hence the check.
        if (Monster* const unit = unitOf(uid)) unit->SetMainTarget((*goal)->turretMonsterId);
    }

    // Gives a side experience. With each level its tower has more health.
    void grow(int32_t side, float exp) {
        float& all = param_->teamExps[static_cast<std::size_t>(side)];
        // The order of the two declarations counts: the level before is read from the old sum, the
        // other one after `all` has grown. A jump from level 1 to 3 strengthens the tower once,
        // with the values of level 3.
        const int32_t before = arena().GetTeamLevel(all), level = arena().GetTeamLevel(all += exp);
        if (level <= before) return;
        for (const auto& tower : param_->turrets) {
            // Put off until later, so the lambda keeps its own copy of the tower pointer and the
            // level reached now.
            if (tower->teamFlag == side) battle().later([this, tower, level] { strengthen(*tower, level); });
        }
    }
    void strengthen(const GlobalMobaTurretState& tower, int32_t level) {
        Monster* const unit = unitOf(tower.turretMonsterId);
        // A copy, since the next line multiplies it and the table has to stay as it is.
        Amount more = arena().turretUpgradeInfo[static_cast<std::size_t>(level)].towerHPBuffAmount;
        more.val *= towerStrength();
        if (!unit || unit->IsDead() || more.val <= 0) return;
        const auto markOf = [](int32_t ofLevel) { // clients have four of them
            const auto first = static_cast<int32_t>(MonsterStateType::MobaTurretUpgrade_1);
            return MonsterStateType{first + std::min(ofLevel, 4) - 1};
        };
        // Damage stays the same when the maximum rises. With 700 of 1000 HP, 300 are missing; if
        // the buff lifts the maximum to 1200, the tower has 900 afterwards. It has to be measured
        // before the states change.
        const float missing = unit->getMaxHp() - unit->getCurHp();
        // Marks of lower levels go first, so that their bonuses do not add up with the new one.
        // From level 5 on this also takes away the fourth mark, which is then set again with the
        // higher amount.
        for (int32_t former = 1; former < level; ++former) unit->removeLegacyState(markOf(former));
        unit->addLegacyState(battle().rules.newUid(), markOf(level), true,
                             {SkillBuffUnit{MonsterAbilityType::MaxHp, more}}, 0, nullptr);
        unit->setCurHp(unit->getMaxHp() - missing); // its new HP are not hurt
        battle().refresh(*unit);
        areTowersHit_ = true;
    }

    struct Return {
        const SpawnPointData* point;
        float at; // in seconds of the fight
    };
    std::vector<Return> returns_;        // of the field's monsters
    // Starts at 0 for both, so the first minions come as soon as the fight begins.
    std::array<float, 2> nextMinions_{}; // of both sides, in seconds of the fight
    bool areTowersHit_ = false;          // or have become stronger, which the clients do not know yet
};
const Courses globalMoba(BattleType::GlobalMoba, Courses::make<GlobalMoba>);

} // namespace
} // namespace game
