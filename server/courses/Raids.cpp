// Many against a boss: guilds against their own, and everybody against the bosses of the world.
#include "battle/params/DungeonKinds.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/simulation/DamageRank.h"
#include "battle/world/BattleWorld.h"
#include "core/text/Nationality.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "data/field/FieldRewardTable.h"
#include "data/framework/Data.h"
#include "messages/dungeons/WorldBoss.h"
#include "messages/global/GlobalField.h"
#include "messages/guildbattles/GuildExpDungeons.h"
#include "messages/guildbattles/GuildRaids.h"
#include "messages/skills/States.h"
#include "records/units/MonsterInfo.h"
#include "server/Player.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/Guilds.h"
#include "server/subjects/SharedField.h"
#include "state/rewards/RewardInfo.h"

namespace game {
namespace {

using namespace NetMsg;

// Against the clock. All see who does the most damage.
class Raid : public Course {
public:
    void hit(Monster& by, Monster& unit, float damage) override {
        if (by.isPlayer() && unit.boss()) ranks_.Add(rankedAs(by), damage);
    }
    void update() override {
        Course::update();
        if (GameTime::GetGameTick() >= nextRanking_) tellRanks();
    }
    int32_t winner() const override {
        const int32_t soFar = Course::winner();
        return soFar == -1 && fightSeconds() >= duration() ? BattleRules::monsterSide : soFar;
    }

protected:
    virtual float duration() const = 0; // seconds
    virtual uint64_t rankedAs(const Monster& player) const { return player.getUid(); }

private:
    void tellRanks() {
        nextRanking_ = GameTime::GetGameTick() + GameTime::TicksPerSec;
        DamageRanking ranking;
        ranking.elems = ranks_.GetListToBroadcast(false);
        if (ranks_.GetListToBroadcast(true).empty()) return;
        for (const auto& each : ranking.elems) {
            each->rank = static_cast<uint32_t>(ranks_.GetRank(each->teamId));
            each->dirty = false;
        }
        std::ranges::stable_sort(ranking.elems.edit(), {}, [](const auto& each) { return each->rank; });
        battle().tell(ranking);
    }

    DamageRank ranks_;
    int64_t nextRanking_ = 0;
};

class WorldBoss : public Raid {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>&) override {
        param_->battleStartTick = GameTime::GetGameTick() + GameTime::secToTicks(gatherSeconds);
        return param_;
    }
    void update() override {
        if (GameTime::GetGameTick() >= param_->battleStartTick) Raid::update();
    }
    void tellResult(Player& player, int32_t winTeamFlag) override {
        const RewardData* const reward = Data::FieldRewardTable()->GetCommonReward(field().id, 0);
        WorldBoss_Result result;
        result.winTeamFlag = winTeamFlag;
        if (reward && winTeamFlag == BattleRules::characterSide)
            result.reward = createReward(player, reward->id);
        player.push(result);
        player.reward(result.reward.get());
    }

private:
    static constexpr float gatherSeconds = 8;

    float duration() const override { return 1200; }

    const std::shared_ptr<WorldBossBattleParam> param_ = std::make_shared<WorldBossBattleParam>();
};
const Courses worldBoss(BattleType::WorldBoss, Courses::make<WorldBoss>);

// As long as it is open. The sample game has one server, and so one side.
class GlobalField : public Raid {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>&) override {
        return SharedField::paramOf(0);
    }
    bool monstersComeBack() const override { return true; }
    void died(Monster& unit, Monster* killer) override {
        Raid::died(unit, killer);
        if (!unit.boss() || !killer || !killer->isPlayer()) return;
        GlobalField_BossKilledNotify notify;
        notify.fieldId = field().id;
        notify.bossType = unit.getInfo()->raceType.ToString();
        notify.winnerServer = SharedField::ownServer;
        notify.killerUid = killer->getUid();
        notify.killerName = killer->teamName();
        battle().tell(notify);
    }
    void update() override {
        Raid::update();
        if (SharedField::secondsLeft() > 0) return;
        for (Player* const player : std::vector(battle().players())) {
            player->goTo(player->team->team.savedFieldId);
            player->pushWaiting();
        }
    }

private:
    float duration() const override { return 0; } // none of its own
    // Nations meet there.
    uint64_t rankedAs(const Monster&) const override { return static_cast<uint64_t>(Nationality::English); }
};
const Courses globalField(BattleType::GlobalField, Courses::make<GlobalField>);

constexpr uint32_t guildSeconds = 600; // that a guild has

class GuildRaid : public Raid {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        param_->guildId = param_->raidId = GuildLife::opponents(players)[0]->Id(); // it has one
        param_->limitTime = TimeUtil::GetCurrentUSec() + guildSeconds;
        return param_;
    }
    void tellResult(Player& player, int32_t winTeamFlag) override {
        GuildRaidBattleResult result;
        result.raidId = param_->raidId;
        result.winTeamFlag = winTeamFlag;
        player.push(result);
    }

private:
    float duration() const override { return guildSeconds; }

    const std::shared_ptr<GuildRaidBattleParam> param_ = std::make_shared<GuildRaidBattleParam>();
};
const Courses guildRaid(BattleType::GuildRaid, Courses::make<GuildRaid>);

class GuildExpDungeon : public Course {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        auto param = std::make_shared<GuildExpDungeonBattleParam>();
        param->guildId = GuildLife::opponents(players)[0]->Id();
        param->limitTime = TimeUtil::GetCurrentUSec() + guildSeconds;
        return param;
    }
    void tellResult(Player& player, int32_t) override {
        GuildExpDungeonResult result;
        result.dungeonId = battle().simulation.id();
        player.push(result);
    }
};
const Courses guildExp(BattleType::GuildExpDungeon, Courses::make<GuildExpDungeon>);

} // namespace
} // namespace game
