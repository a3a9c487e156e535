// A flag that has to be carried home. The first to have done so often wins.
#include <algorithm>
#include <set>

#include "battle/entities/Flag.h"
#include "battle/params/GuildPvPBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "battle/world/WayOut.h"
#include "core/math/PlaneGeometry.h"
#include "core/text/Format.h"
#include "core/time/GameTime.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "messages/guildbattles/GuildPvP.h"
#include "records/competition/BattleTeamInfo.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Answers.h"
#include "server/accounts/Accounts.h"
#include "server/battle/BattleDeeds.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/ways/Tickets.h"
#include "server/courses/GuildBattle.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/events/RewardsOfDay.h"
#include "server/subjects/guilds/FlagSeason.h"
#include "server/subjects/guilds/Guilds.h"
#include "state/guild/GuildSimpleInfo.h"

namespace game {
namespace {

using namespace NetMsg;

// Red is side 0 and blue side 1 throughout. A character works on the free flag until workEnds
// hands it to him, update() watches him until he dies or reaches his goal, and winner() reads the
// score that results. The score lives in param_, which goes out with each notice, so it has to be
// changed before tell().
class FlagBattle : public GuildBattle {
public:
    static constexpr int32_t scoreToWin = 3;

    // Needs at least one player. Whoever belongs to the second guild becomes blue and everybody
    // else red, so the order of param_->guilds decides what a team flag means later on.
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        server_ = &players.front()->server;
        both_ = GuildLife::opponents(players);
        param_->guilds = guildsOf(players);
        for (const Player* const player : players) {
            const auto state = guilds.seenBy(*player).membershipOf(player->team->Id());
            auto member =
                std::make_shared<BattleTeamInfo>(BattleTeamInfo::create(player->team->team, state.get()));
            const bool isBlue = member->guildId == param_->guilds[1]->id;
            (isBlue ? param_->blueTeams : param_->redTeams).edit().push_back(std::move(member));
        }
        // Preliminary times, counted from the announced start. started() sets them again from the
        // tick at which the fight really begins, so that a late start costs no playing time.
        setTimes(announcedStart_);
        return param_;
    }
    // Players who had lost their connections at the beginning get no side: they could fight for their guild's
    // enemies.
    int32_t sideOf(uint64_t teamId) const override { return param_->getTeamFlag(teamId); }
    void begin(FieldBattle& battle) override {
        GuildBattle::begin(battle);
        // tell() reads the uid and position of the flag, so it has to exist before the first
        // notice goes out.
        flag_ = std::make_shared<Flag>(1, battle.world());
        flag_->setPos(home());
        battle.world().addEntity(flag_, 0, false);
    }
    // The season is looked up once here and kept, so a season that starts or ends during the fight
    // changes nothing for it.
    void started(int64_t tick) override {
        isInSeason_ = FlagSeason::now().counts();
        setTimes(tick);
        tell(Event::None, 0);
    }
    // Whoever leaves early is no longer among the players when the battle is decided, so he is
    // noted here. The set keeps him once even if he comes back.
    void left(Player& player) override {
        GuildBattle::left(player);
        fighters_.insert(player.team->Id());
    }
    void fightBegins() override { tell(Event::BattleStarted, 0); }
    // -1 lets the fight go on. Three points end it at once; otherwise the leader wins at
    // limitTick, while a tie runs on until extendedTick. At 1:1 the limit passes without a result,
    // and a point for red in the extension makes it 2:1: now limitTick applies, which is past, and
    // red has won.
    int32_t winner() const override {
        const int32_t red = param_->redScore, blue = param_->blueScore;
        const bool isDecided = std::max(red, blue) >= scoreToWin;
        if (!isDecided && !isPast(red == blue ? param_->extendedTick : param_->limitTick)) return -1;
        return red == blue ? MonsterTeamFlagType::Draw : red > blue ? 0 : 1;
    }
    void decided(int32_t winTeamFlag) override {
        tell(Event::BattleEnded, param_->getTeamByTeamFlag(winTeamFlag));
        for (const Player* const player : battle().players()) fighters_.insert(player->team->Id());
        const bool haveMet = !param_->redTeams.empty() && !param_->blueTeams.empty();
        // The order matters, as isOneOfFirst uses up tries of today: they are only touched when
        // both sides had players and the season was on. The season's count comes last, after all
        // other conditions hold.
        const bool counts = haveMet && isInSeason_ && isOneOfFirst(*param_->redTeams, *both_[1]) &&
                            isOneOfFirst(*param_->blueTeams, *both_[0]) &&
                            FlagSeason::count(*server_, *both_[0], *both_[1], winTeamFlag,
                                              {fighters_.begin(), fighters_.end()});
        // Clients show the points that a battle usually brings.
        if (!counts) battle().tell(*refusal(nullptr, "guildpvp.nopoints"));
        // Those who were cut off get by mail what tellResult draws for players who are here.
        for (const uint64_t teamId : cutOff()) mailReward(teamId, winTeamFlag);
    }
    // The result goes out in any case. When takeReward refuses, it merely carries no reward.
    void tellResult(Player& player, int32_t winTeamFlag) override {
        const int32_t side = sideOf(player.team->Id());
        GuildPvPBattle_Result result;
        result.winTeamFlag = winTeamFlag;
        if (takeReward(player, field().id, 10))
            result.reward = Earnings::draw(player, {rewardOf(side, winTeamFlag)});
        Earnings::bring(player, std::move(result), GuildPvPRewardMailSender(side == winTeamFlag));
    }
    void update() override {
        GuildBattle::update();
        // Without a holder there is nothing to follow, and goals count for nothing outside the
        // fight.
        if (!isFighting() || flag_->holder() == 0) return;
        const Monster* const carrier = battle().world().findMonster(flag_->holder());
        // A carrier who has left the world is not found and is treated like a dead one. The flag
        // then lies near its last position, at a point that wayOut picks.
        if (!carrier || carrier->IsDead())
            return drop(Event::FlagDropped, wayOut(battle().world(), flag_->getPos()));
        // Distance on the ground: a difference in height does not keep him from scoring.
        if (MathHelper::CalcDist2D(carrier->getPos(), goalOf(carrier->teamFlag)) > 3) return;
        // The point comes before drop(), whose notice carries param_ and so already shows the new
        // score.
        param_->addScore(carrier->teamFlag);
        drop(Event::Scored, home());
    }
    // 0 means that the thing cannot be worked on, and GuildBattle then does not note the work.
    // This keeps a carried flag from being taken out of somebody's hands.
    float workSeconds(const Monster&, const Entity& thing) const override {
        const bool isFree = &thing == flag_.get() && flag_->holder() == 0 && isFighting();
        return isFree ? Data::GameParameters()->guildPvP.captureFlagDuration : 0;
    }

private:
    using Event = GuildPvPBattle_StateNotify::EventType;

    // Whether it is among the first five of today with that guild for anybody of a side. Else a friend would
    // lose to it all day, each time in a new guild of his own. Each call uses up one of all.
    bool isOneOfFirst(const std::vector<std::shared_ptr<BattleTeamInfo>>& side, const Guild& other) const {
        // With a limit of five, the sixth battle of a day against the same guild no longer passes
        // for that player. The key holds the id of the other guild, so battles against different
        // guilds are counted apart.
        constexpr int32_t most = 5;
        const std::string battle = format("flag {0}", other.Id());
        // Counts instead of asking any_of, which would stop at the first success and leave the
        // tries of the others untouched.
        return std::ranges::count_if(side, [&](const auto& each) {
                   // Who has no account here passes without using up a try.
                   return !server_->accounts.isThere(each->teamId) ||
                          rewardsOfDay.of(*server_, each->teamId).take(battle, most);
               }) > 0;
    }
    // A win is checked first, then a draw; what remains is a defeat.
    static std::string rewardOf(int32_t side, int32_t winTeamFlag) {
        const auto& rewards = Data::GameParameters()->guildPvP;
        return side == winTeamFlag                        ? rewards.winner_reward
               : winTeamFlag == MonsterTeamFlagType::Draw ? rewards.draw_reward
                                                          : rewards.loser_reward;
    }
    // Works with the id alone, since there is no Player for somebody who is cut off. Without an
    // account here nothing of it can be done.
    void mailReward(uint64_t teamId, int32_t winTeamFlag) const {
        if (!server_->accounts.isThere(teamId)) return;
        Tickets::settle(*server_, teamId, battle()); // else he has his ticket back, too
        const int32_t side = sideOf(teamId);
        BattleDeeds::fightAway(*server_, teamId, field(), side == winTeamFlag);
        if (takeReward(*server_, teamId, field().id, 10))
            Earnings::sendDrawn(*server_, teamId, rewardOf(side, winTeamFlag),
                                GuildPvPRewardMailSender(side == winTeamFlag));
    }
    void setTimes(int64_t start) {
        const auto& times = Data::GameParameters()->guildPvP;
        // Both ends hang on the start: with a duration of 300 and an extension of 60 seconds, a
        // tie may last until 360 seconds after it.
        param_->startTick = start;
        param_->limitTick = start + GameTime::secToTicks(times.gameDuration);
        param_->extendedTick = param_->limitTick + GameTime::secToTicks(times.extentDuration);
    }
    // Where a side brings the flag: its own goal, or the place where it begins in a field without goals.
    Vector3 goalOf(int32_t side) const {
        // The remainder keeps the index valid for any number of goals: with two, side 1 gets the
        // second, with one, 1 % 1 = 0 and both sides share it. A negative side is treated as side
        // 0.
        const auto goals = field().findNpcs(NpcType::FlagGoalArea);
        return goals.empty() ? battle().placeOf(side).pos
                             : goals[static_cast<std::size_t>(std::max(side, 0)) % goals.size()]->pos;
    }
    // A field without a spawn point for the flag uses the place where side 0 begins.
    Vector3 home() const {
        const NpcPointData* const point = field().findNpc(NpcType::FlagSpawnPoint);
        return point ? point->pos : battle().placeOf(0).pos;
    }
    // What teamId means depends on the event: the carrier when the flag is taken, dropped or
    // scored with, the winning team at the end, and 0 otherwise.
    void tell(Event event, uint64_t teamId) {
        GuildPvPBattle_StateNotify notify;
        notify.evt = event;
        notify.teamId = teamId;
        notify.flagId = flag_->getUid();
        notify.flagPos = flag_->getPos();
        notify.param = param_;
        battle().tell(notify);
    }
    void workEnds(Monster& by, Entity& thing, bool finished) override {
        // Several may work on the flag at once. The first to finish gets it, and the others then
        // find a holder and go away empty-handed.
        if (!finished || &thing != flag_.get() || flag_->holder() != 0) return;
        by.addLegacyState(battle().rules.newUid(), MonsterStateType::FlagHolder, true, {}, 0, nullptr);
        flag_->Hold(by.getUid());
        tell(Event::FlagCaptured, by.getUid());
    }
    void drop(Event event, const Vector3& pos) {
        // Read before Drop, because the notice still has to name who carried it.
        const uint64_t carrier = flag_->holder();
        flag_->Drop(pos);
        tell(event, carrier);
    }

    const std::shared_ptr<GuildPvPBattleParam> param_ = std::make_shared<GuildPvPBattleParam>();
    std::shared_ptr<Flag> flag_;
    GameServer* server_ = nullptr;
    std::vector<std::shared_ptr<Guild>> both_; // stays when one of them ends during the battle
    std::set<uint64_t> fighters_;              // of them, who have come
    bool isInSeason_ = false; // when it began: else friends would wait outside until its ranks bring rewards
};
const Courses flag(BattleType::GuildPvP, Courses::make<FlagBattle>);

} // namespace
} // namespace game
