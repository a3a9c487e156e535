// Guilds against each other.
#include <set>

#include "battle/entities/Flag.h"
#include "battle/entities/SkyLightTower.h"
#include "battle/params/CastleBattleParam.h"
#include "battle/params/GuildPvPBattleParam.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "core/math/PlaneGeometry.h"
#include "core/text/Format.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/modes/GuildBattleFieldTable.h"
#include "data/parameters/GameParameters.h"
#include "data/parameters/GuildParameters.h"
#include "data/states/MonsterStateType.h"
#include "data/states/SkillBuffUnit.h"
#include "engine/loop/FrameLoop.h"
#include "messages/castle/CastleBattle.h"
#include "messages/guildbattles/GuildBattleField.h"
#include "messages/guildbattles/GuildPvP.h"
#include "records/competition/BattleTeamInfo.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Chore.h"
#include "server/battle/Course.h"
#include "server/battle/FieldBattle.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/events/Deeds.h"
#include "server/subjects/events/RewardsOfDay.h"
#include "server/subjects/guilds/Castles.h"
#include "server/subjects/guilds/FlagSeason.h"
#include "server/subjects/guilds/GuildDungeons.h"
#include "server/subjects/guilds/Guilds.h"
#include "state/guild/GuildSimpleInfo.h"

namespace game {
namespace {

using namespace NetMsg;

// Counted from the creation of the battle, see announced_.
constexpr float gatherSeconds = 12; // in which all arrive

// What all of these share: they begin when it was announced, and players work on things.
class GuildBattle : public Course {
public:
    // Listens to the world for work that begins or ends. Both handlers keep `this`, so the battle
    // must live as long as the world can raise these events.
    void begin(FieldBattle& battle) override {
        Course::begin(battle);
        battle.world().events.onOperateStarted.add(
            [this](OperateType, Monster& unit, Entity* thing, float, int32_t, int32_t) {
                const auto last = works_.find(unit.getUid()); // he turns away from it
                // The former work ends before the new one is noted, as works_ has room for one
                // thing per unit. It counts as broken off, even if the unit turns to the same
                // thing again.
                if (last != works_.end()) endWork(last->first, last->second, false);
                // A thing that gives 0 seconds cannot be worked on now, and workBegins does not
                // hear of it.
                if (!thing || workSeconds(unit, *thing) <= 0) return;
                works_[unit.getUid()] = thing->getUid();
                workBegins(unit, *thing);
            });
        battle.world().events.onOperateEnded.add(
            [this](OperateType, Monster& unit, Entity* thing, bool finished) {
                if (!thing) return;
                // The end is handled later rather than within the event. Only uids are kept for
                // that, since pointers to a unit or thing could be invalid by then.
                this->battle().later([this, unit = unit.getUid(), thing = thing->getUid(), finished] {
                    endWork(unit, thing, finished);
                });
            });
    }
    // His work is broken off at once, so that a tower he was building does not stay under
    // construction.
    void left(Player& player) override {
        Course::left(player);
        const auto work = works_.find(player.team->Id());
        if (work != works_.end()) endWork(work->first, work->second, false);
    }
    // Takes the later of both times: clients were told the announced one, but players who are not
    // ready may still delay it.
    int64_t nextStart() const override { return std::max(announced_, Course::nextStart()); }
    bool levelsHeal() const override { return false; }
    bool beginsAnewFor(const Player&) const override { return false; }
    void update() override {
        Course::update();
        // Compares with the last frame, so fightBegins is called once when the fight starts and
        // not in every frame of it.
        if (!hasBegun_ && isFighting()) fightBegins();
        hasBegun_ = isFighting();
    }

protected:
    virtual void fightBegins() {}
    virtual void workBegins(Monster& /*by*/, Entity& /*thing*/) {}
    // Each battle decides here what finished or broken work changes. It can be called again for
    // work that has ended already, so it has to look at the present state first.
    virtual void workEnds(Monster& by, Entity& thing, bool finished) = 0;

    static std::vector<std::shared_ptr<GuildSimpleInfo>> guildsOf(const std::vector<Player*>& players) {
        std::vector<std::shared_ptr<GuildSimpleInfo>> made;
        for (const auto& guild : GuildLife::opponents(players)) made.push_back(guild->GetSimpleInfo());
        return made;
    }
    // The tick itself already counts as over.
    bool isOver(int64_t tick) const { return GameTime::GetGameTick() >= tick; }

    // Set when the battle object is made, before createParam runs, which hands it to the clients
    // as the start.
    const int64_t announced_ = GameTime::GetGameTick() + GameTime::secToTicks(gatherSeconds);

private:
    // Whoever has gone elsewhere in the meantime has not done it.
    void endWork(uint64_t unit, uint64_t thing, bool finished) {
        // Erases only if the unit still works on this very thing. If it has begun something else
        // before a delayed ending arrives, the new entry stays.
        std::erase_if(works_, [=](const auto& each) { return each.first == unit && each.second == thing; });
        // Either of them may have left the world in the meantime. Then nobody is told, as workEnds
        // needs both.
        Monster* const by = battle().world().findMonster(unit);
        Entity* const on = battle().world().findEntity(thing);
        // Finished work turns into broken work when the unit no longer stands near the thing.
        if (by && on) workEnds(*by, *on, finished && Gathering::isNear(*by, *on));
    }

    // Whether the fight was on in the last frame. It falls back to false when the fight stops.
    bool hasBegun_ = false;
    std::map<uint64_t, uint64_t> works_; // who works on which thing
};

// --- Towers that have to be built. Who holds the most of them at the end has the castle ---

class Castle : public GuildBattle {
public:
    // besiegers() reads server_, the castle id and isSiege_, so all of them have to be set before
    // it is called. Field and room are taken from the first player, so there has to be one.
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        server_ = &players.front()->server;
        param_->castleId = players.front()->fieldId;
        isSiege_ = players.front()->room == Siege::room;
        // Judged once, when the battle is made: one that begins during the hours of sieges is not
        // too late if they end meanwhile.
        isTooLate_ = isSiege_ && Siege::now().phase != CastlePhase::Battle;
        param_->guilds = besiegers(players);
        setTimes(announced_);
        return param_;
    }
    void begin(FieldBattle& battle) override {
        GuildBattle::begin(battle);
        for (const NpcPointData* const point : field().findNpcs(NpcType::CastleBattleTowerPoint)) {
            // The state bears the uid of its point in the field. workSeconds and set() find it
            // again by the uid of the thing that a character works on.
            auto& tower =
                *param_->towerStates.edit().emplace_back(std::make_shared<CastleBattleTowerState>());
            tower.towerId = point->uid();
        }
    }
    // Who has no guild, or one that does not fight here, gets side 0, since a flag of -1 is raised
    // to 0. In sieges leadOutStrangers sends such players away.
    int32_t sideOf(uint64_t teamId) const override {
        const auto guild = game::guilds.of(*server_).of(teamId);
        return std::max(guild ? param_->getTeamFlag(guild->Id()) : 0, 0);
    }
    // Moves the end along with the real start, so that waiting for players does not shorten the
    // fight.
    void started(int64_t tick) override {
        setTimes(tick);
        tell(CastleBattle_StateNotify::EventType::None, 0, 0);
    }
    void fightBegins() override { tell(CastleBattle_StateNotify::EventType::BattleStarted, 0, 0); }
    void update() override {
        // Once in a second is enough for this, as it looks up the guilds and goes through all
        // players.
        if (isSiege_ && FrameLoop::frame() % Chore::onceInSecond == 0) leadOutStrangers();
        GuildBattle::update();
    }
    // It ends early for who holds all of them. Else friends of who has the first one would take the others at
    // once, and nobody could come in time.
    int32_t winner() const override {
        const auto& all = *param_->towerStates;
        // A tower under construction is not captured, so an opponent who begins to work on the
        // last one keeps the battle from ending early.
        const bool isDecided = std::ranges::all_of(all, [&](const auto& tower) {
            return tower->state == State::Captured && tower->teamFlag == all.front()->teamFlag;
        });
        if (!isDecided && !isOver(param_->limitTick)) return -1;
        // Side 0 stays the winner if nobody has built a tower.
        int32_t best = 0;
        // More towers win, and on equal numbers the lower side. With two towers each for sides 1
        // and 2, side 1 first beats the 0 of side 0, then side 2 is equal but not lower, so side 1
        // wins. The order in which scores are visited does not matter for this.
        for (const auto& [side, towers] : param_->scores) {
            if (towers > scoreOf(best) || (towers == scoreOf(best) && side < best)) best = side;
        }
        return best;
    }
    // Fills result_, which payMerits needs below and tellResult sends to the players. It therefore
    // has to run before both.
    void decided(int32_t winTeamFlag) override {
        tell(CastleBattle_StateNotify::EventType::BattleEnded, 0, winTeamFlag);
        const auto& all = param_->guilds;
        // A negative side becomes a huge number here, so the comparison below also catches it and
        // the winner is guild 0, which means none.
        const auto place = static_cast<std::size_t>(winTeamFlag);
        result_.castleId = param_->castleId;
        result_.winnerGuild = place < all.size() ? all[place]->id : 0;
        result_.endTime = TimeUtil::GetCurrentUSec();
        // From here on the battle has consequences: outside of sieges the castle stays with its
        // owner and no merits are paid.
        if (!isSiege_) return;
        Siege::take(*server_, *param_->castleId, result_.winnerGuild);
        for (const auto& each : *param_->guilds) payMerits(each->id);
    }
    void tellResult(Player& player, int32_t) override { player.push(result_); }

    // Clients only hear of players who fall. Without a killer the notice names 0 and side -1.
    void died(Monster& unit, Monster* killer) override {
        if (!unit.isPlayer()) return;
        const uint64_t by = killer ? killer->getUid() : 0;
        tell(CastleBattle_StateNotify::EventType::PlayerDied, by, killer ? killer->teamFlag : -1,
             unit.getUid());
    }
    // An empty tower or one of another side can be worked on, but neither an own one nor one under
    // construction. So a tower has a single builder at a time, and 0 turns everybody else away.
    float workSeconds(const Monster& unit, const Entity& thing) const override {
        const auto tower = param_->GetTowerState(thing.getUid());
        const bool isFree = tower && tower->state != State::Building && tower->teamFlag != unit.teamFlag;
        return isFree && isFighting() ? Data::GameParameters()->castleBattle.buildTowerDuration : 0;
    }

private:
    using State = CastleBattleTowerState::State;

    // Pays a guild for the battle, with those of its members who are here at the end. Relies on
    // decided() having set the winner in result_.
    void payMerits(uint64_t guildId) const {
        const auto guild = game::guilds.of(*server_).find(guildId);
        std::vector<uint64_t> members;
        for (const Player* const player : battle().players()) {
            // Without a guild the list stays empty and the return below is taken, so `*guild` is
            // only reached when there is one.
            if (guild && guild->findMember(player->team->Id())) members.push_back(player->team->Id());
        }
        if (members.empty()) return; // nobody of them has come
        // Counted for each castle and guild apart. Once the count refuses, neither experience nor
        // merits are given.
        if (!GuildMerits::countBattle(*server_, format("{0} {1}", *param_->castleId, guildId), 3)) return;
        const GuildParameters& rules = GuildLife::rules();
        const bool isWon = guildId == result_.winnerGuild;
        GuildLife::gainExp(*server_, *guild, isWon ? rules.exp_castleBattleWin : rules.exp_castleBattleLose);
        GuildMerits::addActivity(*guild, rules.activepoint_castlebattle);
        GuildMerits::add(*server_, *guild, members,
                         isWon ? rules.contribution_castlebattle_win : rules.contribution_castlebattle_lose);
    }

    // Who has left his guild on the way would fight for the owner, who may only have so many members. And who
    // arrives when the hours of sieges are over would take the castle alone: nobody else may come then.
    void leadOutStrangers() const {
        std::vector<std::shared_ptr<Guild>> all;
        // find may give nothing for a guild that has ended, which is why the pointer is checked
        // below before its members are.
        for (const auto& each : *param_->guilds) all.push_back(game::guilds.of(*server_).find(each->id));
        // Goes through a copy, as going home may change the list of players.
        for (Player* const player : std::vector(battle().players())) {
            const bool isIn = std::ranges::any_of(all, [&](const auto& guild) {
                const auto member = guild ? guild->findMember(player->team->Id()) : nullptr;
                // Being listed in the guild is not enough: the entry must also hold the rank of a
                // member.
                return member && member->isMember(GuildMemberType::Member);
            });
            // After the hours of sieges everybody has to go, members included.
            if (!isIn || isTooLate_) player->goHome();
        }
    }

    // Those who have a place there.
    std::vector<std::shared_ptr<GuildSimpleInfo>> besiegers(const std::vector<Player*>& players) const {
        // Only a siege has guilds with places of their own. Any other battle takes those of the
        // players.
        if (!isSiege_) return guildsOf(players);
        std::vector<std::shared_ptr<GuildSimpleInfo>> made;
        for (const auto& guild : Siege::guildsOf(*server_, *param_->castleId))
            made.push_back(guild->GetSimpleInfo());
        return made;
    }
    // scores only has entries for sides that own a tower, so a missing one means 0.
    int32_t scoreOf(int32_t side) const {
        const int32_t* const towers = param_->scores.find(side);
        return towers ? *towers : 0;
    }

    void setTimes(int64_t start) {
        // In seconds. Called with the announced start first and with the real one later, which
        // then replaces both ticks.
        constexpr float duration = 180;
        param_->startTick = start;
        param_->limitTick = start + GameTime::secToTicks(duration);
    }
    // What `about` and `teamFlag` mean depends on the event: the tower and its side for building,
    // the killer and his side for a death, and 0 with the winning side at the end. `victim` is
    // only given for deaths.
    void tell(CastleBattle_StateNotify::EventType event, uint64_t about, int32_t teamFlag,
              uint64_t victim = 0) {
        CastleBattle_StateNotify notify;
        notify.evt = event;
        notify.evtArg = about;
        notify.evtArg02 = victim;
        notify.teamFlag = teamFlag;
        notify.param = param_;
        battle().tell(notify);
    }
    // The tower shows the side of the builder while he works, but owners_ is left alone. So the
    // former owner is still known if the work fails.
    void workBegins(Monster& by, Entity& thing) override {
        set(thing, State::Building, by.teamFlag, CastleBattle_StateNotify::EventType::TowerBuildStarted);
    }
    void workEnds(Monster& by, Entity& thing, bool finished) override {
        const auto tower = param_->GetTowerState(thing.getUid());
        // Lets nothing through but the end of work that is really going on here. A second ending
        // for the same work finds the tower no longer under construction and changes nothing.
        if (!tower || tower->state != State::Building || tower->teamFlag != by.teamFlag) return;
        using Event = CastleBattle_StateNotify::EventType;
        // The one place where a tower changes its owner.
        if (finished) owners_[thing.getUid()] = by.teamFlag;
        // Falls back on the last owner if the work failed. Say side 0 has the tower and side 1
        // starts to build: it shows side 1 until the work breaks off, then owners_ still says 0
        // and it is captured by side 0 again.
        const auto owner = owners_.find(thing.getUid());
        const Event event = finished ? Event::TowerBuildCompleted : Event::TowerBuildFailed;
        // Nobody has ever finished this tower, so it becomes empty again and belongs to no side.
        if (owner == owners_.end()) return set(thing, State::Empty, -1, event);
        set(thing, State::Captured, owner->second, event);
    }
    // Changes a tower, counts the scores and tells everybody. There has to be a state for the
    // thing: both callers have checked this, one through workSeconds.
    void set(const Entity& thing, State state, int32_t teamFlag, CastleBattle_StateNotify::EventType event) {
        const auto tower = param_->GetTowerState(thing.getUid());
        tower->state = state;
        tower->teamFlag = teamFlag;
        tower->buildingRate = state == State::Captured ? 1 : 0;
        // Counted anew from owners_ instead of being adjusted. With two towers of side 0 and one
        // of side 1, scores are 2 and 1, and a tower under attack still counts for its owner until
        // the new one is finished.
        param_->scores.clear();
        for (const auto& [id, side] : owners_) ++param_->scores[side];
        tell(event, thing.getUid(), teamFlag);
    }

    const std::shared_ptr<CastleBattleParam> param_ = std::make_shared<CastleBattleParam>();
    // Filled by decided() and the same for all players.
    CastleBattle_Result result_;
    // The sides of towers that were built. Each keeps its own until another one is done there: a touch takes
    // none.
    std::map<uint64_t, int32_t> owners_;
    GameServer* server_ = nullptr;
    bool isSiege_ = false; // the castle goes to the winner
    // The siege was already over when this battle was made.
    bool isTooLate_ = false;
};
const Courses castle(BattleType::CastleBattle, Courses::make<Castle>);

// --- A flag that has to be carried home. The first to have done so often wins ---

class FlagBattle : public GuildBattle {
public:
    // A side that has carried the flag home this often wins without waiting for the end of the
    // time.
    static constexpr int32_t scoreToWin = 3;

    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        server_ = &players.front()->server;
        // Kept from the creation of the battle on, and read again only when it is decided.
        isInSeason_ = FlagSeason::now().phase == GuildPvPSeasonPhase::InBattle;
        param_->guilds = guildsOf(players);
        for (const Player* const player : players) {
            // The membership goes into the team's info, and the guild found there decides the
            // side: the second of param_->guilds is blue, all others are red. There have to be two
            // guilds for this.
            const auto state = guilds.of(*player).membershipOf(player->team->Id());
            auto member =
                std::make_shared<BattleTeamInfo>(BattleTeamInfo::create(player->team->team, state.get()));
            const bool isBlue = member->guildId == param_->guilds[1]->id;
            (isBlue ? param_->blueTeams : param_->redTeams).edit().push_back(std::move(member));
        }
        setTimes(announced_);
        return param_;
    }
    void begin(FieldBattle& battle) override {
        // The flag joins the world after the shared part has set up its listeners. The notices of
        // tell() need it, so nothing may be told earlier.
        GuildBattle::begin(battle);
        flag_ = std::make_shared<Flag>(1, battle.world());
        flag_->setPos(home());
        battle.world().addEntity(flag_, 0, false);
    }
    void started(int64_t tick) override {
        setTimes(tick);
        tell(Event::None, 0);
    }
    void left(Player& player) override {
        // The shared part breaks off his work first; then he is remembered as a fighter, since
        // battle().players() may no longer hold him at the end.
        GuildBattle::left(player);
        fighters_.insert(player.team->Id());
    }
    void fightBegins() override { tell(Event::BattleStarted, 0); }
    int32_t winner() const override {
        const int32_t red = param_->redScore, blue = param_->blueScore;
        const bool isDecided = std::max(red, blue) >= scoreToWin;
        // Equal scores get the longer time. A side that takes the lead after limitTick therefore
        // wins at the next check, while a tie that lasts until extendedTick is a draw.
        if (!isDecided && !isOver(red == blue ? param_->extendedTick : param_->limitTick)) return -1;
        return red == blue ? MonsterTeamFlagType::Draw : red > blue ? 0 : 1;
    }
    void decided(int32_t winTeamFlag) override {
        tell(Event::BattleEnded, param_->getTeamByTeamFlag(winTeamFlag));
        // Looked up again by id, since a guild may have ended during the battle. Then there is
        // nothing to count for the season.
        const auto first = guilds.of(*server_).find(param_->guilds[0]->id),
                   second = guilds.of(*server_).find(param_->guilds[1]->id);
        for (const Player* const player : battle().players()) fighters_.insert(player->team->Id());
        // Guards against a battle with one side empty, which would otherwise count as a win for
        // the guild that did show up.
        const bool haveMet = !param_->redTeams.empty() && !param_->blueTeams.empty();
        if (first && second && haveMet && isInSeason_)
            FlagSeason::count(*server_, *first, *second, winTeamFlag, {fighters_.begin(), fighters_.end()});
    }
    void tellResult(Player& player, int32_t winTeamFlag) override {
        const auto& rewards = Data::GameParameters()->guildPvP;
        // A win is checked before a draw when the reward is chosen; whoever has neither gets the
        // one for losers.
        const bool isWon = sideOf(player.team->Id()) == winTeamFlag;
        const bool isDraw = winTeamFlag == MonsterTeamFlagType::Draw;
        GuildPvPBattle_Result result;
        result.winTeamFlag = winTeamFlag;
        // Only the reward depends on this. The result with the winner is brought to the player
        // even when he has used up his share.
        if (takeReward(player, field().id, 10))
            result.reward = Earnings::draw(player, {isWon    ? rewards.winner_reward
                                                    : isDraw ? rewards.draw_reward
                                                             : rewards.loser_reward});
        Earnings::bring(player, std::move(result), GuildPvPRewardMailSender(isWon));
    }
    void update() override {
        GuildBattle::update();
        // May find nothing simply because nobody holds the flag. The next line sorts that out, so
        // a missing carrier below means that he has vanished.
        const Monster* const carrier = battle().world().findMonster(flag_->holder());
        if (flag_->holder() == 0) return;
        // The flag stays where it was last and can be taken from there by either side.
        if (!carrier || carrier->IsDead()) return drop(Event::FlagDropped, flag_->getPos());
        // A side scores at the place where it began, within a distance of 3 on the ground.
        const Vector3 goal = battle().placeOf(carrier->teamFlag).pos;
        if (MathHelper::CalcDist2D(carrier->getPos(), goal) > 3) return;
        // Adds the point before the flag goes home, as the notice sent by drop() carries the
        // scores.
        param_->addScore(carrier->teamFlag);
        drop(Event::Scored, home());
    }
    float workSeconds(const Monster&, const Entity& thing) const override {
        // Compares addresses: only this very flag counts, and only while it is free and the fight
        // is on. Once it is taken, work on it can no longer begin.
        const bool isFree = &thing == flag_.get() && flag_->holder() == 0 && isFighting();
        return isFree ? Data::GameParameters()->guildPvP.captureFlagDuration : 0;
    }

private:
    using Event = GuildPvPBattle_StateNotify::EventType;

    void setTimes(int64_t start) {
        const auto& times = Data::GameParameters()->guildPvP;
        param_->startTick = start;
        // The extension is added to the normal end, not to the start, so extendedTick does not
        // come before limitTick unless the extension is negative.
        param_->limitTick = start + GameTime::secToTicks(times.gameDuration);
        param_->extendedTick = param_->limitTick + GameTime::secToTicks(times.extentDuration);
    }
    Vector3 home() const {
        // Fields without such a point put the flag where side 0 begins.
        const NpcPointData* const point = field().findNpc(NpcType::FlagSpawnPoint);
        return point ? point->pos : battle().placeOf(0).pos;
    }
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
        // The holder is checked again at the end of the work, because somebody else who began
        // earlier may have finished meanwhile.
        if (!finished || &thing != flag_.get() || flag_->holder() != 0) return;
        by.addLegacyState(battle().rules.newUid(), MonsterStateType::FlagHolder, true, {}, 0, nullptr);
        // Comes before the notice, so that clients are told of the capture when the flag already
        // has its holder.
        flag_->Hold(by.getUid());
        tell(Event::FlagCaptured, by.getUid());
    }
    void drop(Event event, const Vector3& pos) {
        // Has to be kept before Drop, or the notice could no longer say who had the flag.
        const uint64_t carrier = flag_->holder();
        flag_->Drop(pos);
        tell(event, carrier);
    }

    const std::shared_ptr<GuildPvPBattleParam> param_ = std::make_shared<GuildPvPBattleParam>();
    std::shared_ptr<Flag> flag_;
    GameServer* server_ = nullptr;
    std::set<uint64_t> fighters_; // of both guilds, who have come
    bool isInSeason_ = false; // when it began: else friends would wait outside until its ranks bring rewards
};
const Courses flag(BattleType::GuildPvP, Courses::make<FlagBattle>);

// --- Towers with something in them, for a minute ---

class SkyLight : public GuildBattle {
public:
    // Puts a small tower at each of the field's points for them. Work on such a tower empties it
    // bit by bit, and every finished work brings the player a reward until CheckValid refuses.
    void begin(FieldBattle& battle) override {
        GuildBattle::begin(battle);
        for (const NpcPointData* const point : field().findNpcs(NpcType::SkyLightTowerPoint)) {
            const auto tower = std::make_shared<SkyLightTower>(nullptr, battle.world(), "small");
            tower->setPos(point->pos);
            battle.world().addEntity(tower, 0, false);
        }
    }
    // There is no real winner: after 60 seconds side 0 is given only so that the battle ends, and
    // -1 lets it run until then.
    int32_t winner() const override { return fightSeconds() >= 60 ? 0 : -1; }
    void abandoned() override { end(0); } // or who is still on his way would begin it anew
    // The result is empty, since players already got their rewards during the fight.
    void tellResult(Player& player, int32_t) override { player.push(GuildBattleField_Result()); }
    float workSeconds(const Monster&, const Entity& thing) const override {
        // Gives null for things that are no such tower, which then take 0 seconds and so cannot be
        // worked on.
        const auto* const tower = dynamic_cast<const SkyLightTower*>(&thing);
        const bool isOpen = tower && tower->CheckValid() && isFighting();
        return isOpen ? Data::LoadedTable<GuildBattleFieldTable>().SkyLightTowerDuration : 0;
    }

private:
    void workEnds(Monster& by, Entity& thing, bool finished) override {
        auto* const tower = dynamic_cast<SkyLightTower*>(&thing);
        Player* const player = battle().playerOf(by.getUid());
        // Checks the tower once more, as others may work on it at the same time and take the last
        // of it first. Units that are no players get nothing and do not use it up.
        if (!finished || !player || !tower || !tower->CheckValid()) return;
        // Has to come before the count is read, so that everybody is told what remains after this
        // capture.
        tower->OnCaptured();
        GuildBattleField_SkyLightTowerStateNotify state;
        state.towerUid = tower->getUid();
        state.remainCount = tower->GetRemainCount();
        // All players hear how much is left, but only the one who did the work is told of the
        // reward.
        battle().tell(state);
        GuildBattleField_SkyLightTowerRewardNotify reward;
        reward.towerUid = tower->getUid();
        reward.reward = createReward(*player, "SkyLightTower");
        player->push(reward);
        // The reward that was just shown is the one that is given: both use the same object, so
        // the message and the goods cannot differ.
        player->reward(reward.reward.get());
        Deed{AchievementTaskType::GuildBattleFieldHarvest}.tell(*player);
    }
};
const Courses skyLight(BattleType::GuildBattleField, Courses::make<SkyLight>);

} // namespace
} // namespace game
