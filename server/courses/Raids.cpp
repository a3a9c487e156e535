// Many against a boss: guilds against their own, and everybody against the bosses of the world.
#include <algorithm>
#include <set>
#include <utility>

#include "battle/params/DungeonKinds.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/simulation/DamageRank.h"
#include "battle/world/BattleWorld.h"
#include "core/text/Nationality.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/kinds/WorldBossData.h"
#include "data/framework/Data.h"
#include "engine/loop/FrameLoop.h"
#include "messages/battle/States.h"
#include "messages/dungeons/WorldBoss.h"
#include "messages/global/GlobalField.h"
#include "messages/guildbattles/GuildExpDungeons.h"
#include "messages/guildbattles/GuildRaids.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "records/units/MonsterInfo.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/accounts/Accounts.h"
#include "server/battle/BattleDeeds.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Strikes.h"
#include "server/battle/ways/Tickets.h"
#include "server/subjects/DungeonNews.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/SharedField.h"
#include "server/subjects/guilds/GuildDungeons.h"
#include "state/rewards/RewardInfo.h"

namespace game {
namespace {

using namespace NetMsg;

// A fight against time, in which all players see who does the most damage.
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
        return soFar == -1 && isTimeUp() ? BattleRules::monsterSide : soFar;
    }

protected:
    virtual bool isTimeUp() const = 0;
    virtual uint64_t rankedAs(const Monster& player) const { return player.getUid(); }
    int32_t rankOf(uint64_t teamId) const { return ranks_.GetRank(teamId); } // -1 for none
    bool hasFought(uint64_t teamId) const { return ranks_.Get(teamId) != nullptr; }
    bool hasFought(const Player& player) const { return hasFought(player.team->Id()); }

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

// The boss of the world, for all who come, and as strong as that needs. Each gets his reward once in a day,
// if he has hurt it.
class WorldBoss : public Raid {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>&) override {
        param_->battleStartTick = GameTime::tickIn(gatherSeconds);
        return param_;
    }
    void update() override {
        if (GameTime::GetGameTick() >= param_->battleStartTick) Raid::update();
        if (FrameLoop::frame() % Chore::onceInSecond == 0) fitBoss();
    }
    void addMonsters(int32_t area) override {
        Raid::addMonsters(area);
        for (const Monster* const each : fighters()) began_.insert(each->getUid());
        strength_ = 0;
        fitBoss();
    }
    // Players who have lost their connections get their rewards by mail.
    void decided(int32_t winTeamFlag) override {
        if (winTeamFlag != BattleRules::characterSide || battle().players().empty()) return;
        GameServer& server = battle().players().front()->server;
        const BatteRewardMailSender sender(type(), field().id);
        for (const uint64_t teamId : cutOff()) {
            const auto team = server.accounts.character(teamId);
            if (!team || !earns(*team)) continue;
            const auto rewards = rewardsOf(teamId);
            const auto send = [&](const std::string& id) {
                return Earnings::sendDrawn(server, teamId, id, sender);
            };
            if (std::ranges::count_if(rewards, send) == 0) continue;
            Tickets::useAway(server, teamId, field());
            BattleDeeds::fightAway(server, teamId, field(), true);
        }
    }
    void tellResult(Player& player, int32_t winTeamFlag) override {
        const auto rewards = rewardsOf(player.team->Id());
        WorldBoss_Result result;
        result.winTeamFlag = winTeamFlag;
        if (!rewards.empty() && winTeamFlag == BattleRules::characterSide && earns(*player.team)) {
            result.reward = Earnings::draw(player, rewards);
            Tickets::use(player, field());
            player.pushWaiting();
        }
        Earnings::bring(player, std::move(result), BatteRewardMailSender(type(), field().id));
    }
    bool takesPart(const Player& player) const override { return hasFought(player); } // others need no ticket

private:
    static constexpr float gatherSeconds = 8;

    // What all get, and what his rank brings.
    std::vector<std::string> rewardsOf(uint64_t teamId) const {
        std::vector<std::string> ids;
        const auto rows = Data::FieldRewardTable()->GetRewardsByRank(field().id, 0, rankOf(teamId));
        for (const RewardData* const each : rows) ids.push_back(each->id);
        return ids;
    }
    // Whether he has hurt the boss, and had no reward today. Whoever loses his line while this one is full
    // comes back to another one, and may have hurt both.
    bool earns(const TeamInfo& team) const { return hasFought(team.Id()) && Tickets::has(team, field()); }

    // Whether the boss is made stronger for this player. In the first minute all count who were there at the
    // beginning, then only those who go on fighting.
    bool fightsOn(const Player& player) const {
        constexpr float patience = 60; // seconds
        const bool hasJustBegun = !isFighting() || fightSeconds() < patience;
        return (hasJustBegun && began_.contains(player.team->Id())) ||
               (hasFought(player) && !Strikes::isIdle(player, patience));
    }
    // Gives the boss the health that it has for those who fight it.
    void fitBoss() {
        constexpr float alone = 30; // times the health of others of its race
        const auto all =
            std::ranges::count_if(battle().players(), [this](const Player* each) { return fightsOn(*each); });
        const float needed = alone * strengthFor(static_cast<std::size_t>(all));
        Monster* const boss = battle().world().findBoss();
        if (!boss || boss->IsDead() || std::exchange(strength_, needed) == needed) return;
        toughen(*boss, needed);
        battle().refresh(*boss);
    }

    // Whether the time is up, by the clock that players see: it runs while they are still loading.
    bool isTimeUp() const override {
        const int64_t duration = GameTime::SecondToTicks(WorldBossData::BATTLE_DURATION);
        return GameTime::GetGameTick() >= param_->battleStartTick + duration;
    }

    const std::shared_ptr<WorldBossBattleParam> param_ = std::make_shared<WorldBossBattleParam>();
    std::set<uint64_t> began_; // by their characters' ids
    float strength_ = 0;       // of the boss
};
const Courses worldBoss(BattleType::WorldBoss, Courses::make<WorldBoss>);

// The field that several servers share, as long as it is open. The sample game has one server, and so one
// side.
class GlobalField : public Raid {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>&) override {
        return SharedField::paramOf(0);
    }
    bool monstersComeBack() const override { return true; }
    bool staysOpenEmpty() const override { return SharedField::secondsLeft() > 0; }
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
        const int32_t left = SharedField::secondsLeft();
        if (left <= 60) warn();
        if (left > 0) return;
        for (Player* const player : std::vector(battle().players())) player->goHome();
    }

private:
    // Warns each player once during the last minute, including those who arrive then.
    void warn() {
        for (Player* const player : battle().players()) {
            if (warned_.insert(player->team->Id()).second) tellOfDungeon(*player, field().id, "lastminute");
        }
    }
    bool isTimeUp() const override { return false; } // it has its hours
    // The ranking of this battle is one of nations.
    uint64_t rankedAs(const Monster&) const override { return static_cast<uint64_t>(Nationality::English); }

    std::set<uint64_t> warned_; // by team ids
};
const Courses globalField(BattleType::GlobalField, Courses::make<GlobalField>);

// --- What guilds open for themselves. Developers also go there without an opening, for ten minutes ---

constexpr uint32_t secondsWithout = 600;

// The guild that has opened the dungeon. It is found by the dungeon's number, because the first player to
// arrive may have left the guild on the way.
template <class Find>
std::shared_ptr<Guild> ownerOf(const std::vector<Player*>& players, Find find) {
    const Player& first = *players.front();
    for (const auto& guild : guilds.of(first).all) {
        if (std::invoke(find, *guild, first.room)) return guild;
    }
    return GuildLife::opponents(players)[0];
}

// Sends home players who do not belong to the guild any more. They would be enemies there.
void leadOutStrangers(const FieldBattle& battle, const Guild& guild) {
    for (Player* const player : std::vector(battle.players())) {
        const auto member = guild.findMember(player->team->Id());
        if (!member || !member->isMember(GuildMemberType::Member)) player->goHome();
    }
}

class GuildRaid : public Raid {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        const Player& first = *players.front();
        server_ = &first.server;
        guild_ = ownerOf(players, &Guild::findRaid);
        raid_ = guild_->findRaid(first.room);
        param_->guildId = guild_->Id();
        param_->raidId = raid_ ? raid_->Id : guild_->Id();
        param_->limitTime = raid_ ? raid_->PlayEndTime() : TimeUtil::GetCurrentUSec() + secondsWithout;
        return param_;
    }
    // The boss has the health that the last attack has left him.
    void addMonsters(int32_t area) override {
        Raid::addMonsters(area);
        Monster* const boss = battle().world().findBoss();
        if (!raid_ || !boss) return;
        raid_->bossMaxHp = boss->getMaxHp();
        boss->setCurHp(boss->getMaxHp() * raid_->remainHp);
        battle().refresh(*boss);
    }
    void hit(Monster& by, Monster& unit, float damage) override {
        Raid::hit(by, unit, damage);
        if (raid_ && by.isPlayer() && unit.boss())
            GuildDungeons::countHit(*server_, *guild_, raid_->Id, by.getUid(), damage);
    }
    bool beginsAnother(const Player&) const override { return false; }
    void update() override {
        if (raid_) param_->limitTime = raid_->PlayEndTime(); // which is later after a standstill
        if (raid_) leadOutStrangers(battle(), *guild_);
        const Monster* const boss = battle().world().findBoss();
        if (raid_ && isFighting() && boss && !boss->IsDead())
            raid_->remainHp = std::max(boss->getCurHpRatio(), 0.0001f); // he lives
        Raid::update();
    }
    void decided(int32_t winTeamFlag) override {
        if (!raid_) return;
        if (winTeamFlag == BattleRules::characterSide) raid_->remainHp = 0;
        GuildDungeons::end(*server_, *guild_, *raid_);
    }
    void tellResult(Player& player, int32_t winTeamFlag) override {
        if (raid_ && guilds.seenBy(player).of(player.team->Id()) == guild_) return; // he has heard it
        GuildRaidBattleResult result;
        result.raidId = param_->raidId;
        result.winTeamFlag = winTeamFlag;
        player.push(result);
    }

private:
    bool isTimeUp() const override { return TimeUtil::GetCurrentUSec() >= param_->limitTime; }

    const std::shared_ptr<GuildRaidBattleParam> param_ = std::make_shared<GuildRaidBattleParam>();
    GameServer* server_ = nullptr;
    std::shared_ptr<Guild> guild_;
    std::shared_ptr<GuildRaidSchema> raid_; // none for developers
};
const Courses guildRaid(BattleType::GuildRaid, Courses::make<GuildRaid>);

// A guild's training ground, whose monsters come back until the time is up.
class GuildExpDungeon : public Course {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        server_ = &players.front()->server;
        guild_ = ownerOf(players, &Guild::findExpDungeon);
        dungeon_ = guild_->findExpDungeon(players.front()->room);
        param_->guildId = guild_->Id();
        param_->dungeonId = param_->id = dungeon_ ? dungeon_->Id : guild_->Id();
        param_->limitTime = dungeon_ ? dungeon_->PlayEndTime() : TimeUtil::GetCurrentUSec() + secondsWithout;
        return param_;
    }
    bool monstersComeBack() const override { return true; }
    bool staysOpenEmpty() const override { return TimeUtil::GetCurrentUSec() < param_->limitTime; }
    bool beginsAnother(const Player&) const override { return false; }
    void update() override {
        if (dungeon_) param_->limitTime = dungeon_->PlayEndTime(); // which is later after a standstill
        if (dungeon_) leadOutStrangers(battle(), *guild_);
        Course::update();
    }
    int32_t winner() const override {
        return TimeUtil::GetCurrentUSec() >= param_->limitTime ? BattleRules::characterSide : -1;
    }
    void decided(int32_t) override {
        if (dungeon_) GuildDungeons::end(*server_, *guild_, *dungeon_);
    }
    void tellResult(Player& player, int32_t) override {
        if (dungeon_ && guilds.seenBy(player).of(player.team->Id()) == guild_) return; // he has heard it
        GuildExpDungeonResult result;
        result.dungeonId = param_->dungeonId;
        player.push(result);
    }

private:
    const std::shared_ptr<GuildExpDungeonBattleParam> param_ = std::make_shared<GuildExpDungeonBattleParam>();
    GameServer* server_ = nullptr;
    std::shared_ptr<Guild> guild_;
    std::shared_ptr<GuildExpDungeonSchema> dungeon_; // none for developers
};
const Courses guildExp(BattleType::GuildExpDungeon, Courses::make<GuildExpDungeon>);

} // namespace
} // namespace game
