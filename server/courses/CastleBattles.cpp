// Towers that have to be built. Who holds the most of them at the end has the castle.
#include <functional>

#include "battle/params/CastleBattleParam.h"
#include "core/text/Format.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/parameters/GuildParameters.h"
#include "engine/loop/FrameLoop.h"
#include "messages/castle/CastleBattle.h"
#include "records/guild/GuildJoinStateSchema.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/battle/FieldBattle.h"
#include "server/courses/GuildBattle.h"
#include "server/subjects/guilds/Castles.h"
#include "server/subjects/guilds/GuildDungeons.h"
#include "server/subjects/guilds/Guilds.h"
#include "state/guild/GuildSimpleInfo.h"

namespace game {
namespace {

using namespace NetMsg;

class CastleBattle : public GuildBattle {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        server_ = &players.front()->server;
        param_->castleId = players.front()->fieldId;
        isSiege_ = players.front()->room == Siege::room;
        isTooLate_ = isSiege_ && !Siege::isOpenFor(120);
        param_->guilds = besiegers(players);
        setTimes(announcedStart_);
        return param_;
    }
    void begin(FieldBattle& battle) override {
        GuildBattle::begin(battle);
        for (const NpcPointData* const point : field().findNpcs(NpcType::CastleBattleTowerPoint)) {
            auto& tower =
                *param_->towerStates.edit().emplace_back(std::make_shared<CastleBattleTowerState>());
            tower.towerId = point->uid();
        }
    }
    int32_t sideOf(uint64_t teamId) const override {
        const auto guild = game::guilds.seenBy(*server_).of(teamId);
        return std::max(guild ? param_->getTeamFlag(guild->Id()) : 0, 0);
    }
    void started(int64_t tick) override {
        isTooLate_ |= isSiege_ && !Siege::isOpenFor(0); // it was held up until all others were gone
        setTimes(tick);
        tell(CastleBattle_StateNotify::EventType::None, 0, 0);
    }
    void fightBegins() override { tell(CastleBattle_StateNotify::EventType::BattleStarted, 0, 0); }
    void update() override {
        if (isSiege_ && FrameLoop::frame() % Chore::onceInSecond == 0) {
            leadOutStrangers();
            freeTowers();
        }
        GuildBattle::update();
    }
    // Ends early only when a single side has captured all towers, and whoever was called has had the time to
    // come. Otherwise a guild and its friends could take them at once, before anybody else arrives.
    int32_t winner() const override {
        constexpr float timeToCome = 90; // seconds
        const auto& all = *param_->towerStates;
        const auto isHis = [&](const auto& tower) {
            return tower->state == State::Captured && tower->teamFlag == all.front()->teamFlag;
        };
        const bool isDecided = fightSeconds() >= timeToCome && std::ranges::all_of(all, isHis);
        if (!isDecided && !isPast(param_->limitTick)) return -1;
        int32_t best = 0;
        for (int32_t side = 0; side < static_cast<int32_t>(param_->guilds.size()); ++side) {
            if (!hasEnded(side) && (hasEnded(best) || scoreOf(side) > scoreOf(best))) best = side;
        }
        return best;
    }
    void decided(int32_t winTeamFlag) override {
        // Clients count no tower that somebody is taking, and would show another winner.
        for (const auto& tower : *param_->towerStates) giveToOwner(*tower);
        tell(CastleBattle_StateNotify::EventType::BattleEnded, 0, winTeamFlag);
        const auto& all = param_->guilds;
        const auto place = static_cast<std::size_t>(winTeamFlag);
        result_.castleId = param_->castleId;
        result_.winnerGuild = place < all.size() ? all[place]->id : 0;
        result_.endTime = TimeUtil::GetCurrentUSec();
        if (!isSiege_) return;
        owner_ = Siege::need(*server_, *param_->castleId).ownerId;
        Siege::take(*server_, *param_->castleId, result_.winnerGuild);
        for (const auto& each : *param_->guilds) payMerits(each->id);
    }
    void tellResult(Player& player, int32_t) override { player.push(result_); }

    void died(Monster& unit, Monster* killer) override {
        if (!unit.isPlayer()) return;
        const uint64_t by = killer ? killer->getUid() : 0;
        tell(CastleBattle_StateNotify::EventType::PlayerDied, by, killer ? killer->teamFlag : -1,
             unit.getUid());
    }
    // Several of a side can build the same tower. Otherwise one of them could keep it from all others, who
    // cannot strike him, by beginning over and over again.
    float workSeconds(const Monster& unit, const Entity& thing) const override {
        const auto tower = param_->GetTowerState(thing.getUid());
        const bool isFree = tower && (tower->state == State::Building) == (tower->teamFlag == unit.teamFlag);
        return isFree && isFighting() ? Data::GameParameters()->castleBattle.buildTowerDuration : 0;
    }
    const char* whyNoWork(const Monster& unit, const Entity& thing) const override {
        const auto tower = param_->GetTowerState(thing.getUid());
        if (!tower || !isFighting()) return GuildBattle::whyNoWork(unit, thing);
        return tower->state == State::Building ? "castle.towertaken" : "castle.ourtower";
    }

private:
    using State = CastleBattleTowerState::State;

    void payMerits(uint64_t guildId) const {
        const auto guild = game::guilds.of(*server_).find(guildId);
        std::vector<uint64_t> members = cutOff();
        for (const Player* const player : battle().players()) members.push_back(player->team->Id());
        std::erase_if(members, [&](uint64_t teamId) { return !guild || !guild->findMember(teamId); });
        if (members.empty()) return; // nobody of them has come
        if (guildId != result_.winnerGuild && guildId != owner_)
            GuildLife::report(*server_, *guild, GuildNewsType::CastleFailedtoAcqurire, 0, *param_->castleId);
        const GuildParameters& rules = GuildLife::rules();
        const bool isWon = guildId == result_.winnerGuild;
        const auto counts = [&](uint64_t whose) {
            return GuildMerits::countBattle(*server_, format("{0} {1}", *param_->castleId, whose), 3);
        };
        // Each for himself: one who fights alone before the others come would use up theirs.
        std::erase_if(members, std::not_fn(counts));
        GuildMerits::add(*server_, *guild, members,
                         isWon ? rules.contribution_castlebattle_win : rules.contribution_castlebattle_lose);
        if (!counts(guildId)) return;
        GuildLife::gainExp(*server_, *guild, isWon ? rules.exp_castleBattleWin : rules.exp_castleBattleLose);
        GuildMerits::addActivity(*guild, rules.activepoint_castlebattle);
    }

    // Sends home players who do not belong to any of the guilds, for example because they have left it on the
    // way. They would fight for the owner, whose side is limited. If the siege has begun too late in the
    // evening, everybody goes home.
    void leadOutStrangers() const {
        std::vector<std::shared_ptr<Guild>> all;
        for (const auto& each : *param_->guilds) all.push_back(game::guilds.seenBy(*server_).find(each->id));
        for (Player* const player : std::vector(battle().players())) {
            const bool isIn = std::ranges::any_of(all, [&](const auto& guild) {
                const auto member = guild ? guild->findMember(player->team->Id()) : nullptr;
                return member && member->isMember(GuildMemberType::Member);
            });
            if (!isIn || isTooLate_) player->goHome();
            if (isTooLate_) player->push(*refusal(nullptr, "castle.toolate"));
        }
    }

    // The guilds that have a place in the siege.
    std::vector<std::shared_ptr<GuildSimpleInfo>> besiegers(const std::vector<Player*>& players) const {
        if (!isSiege_) return guildsOf(players);
        std::vector<std::shared_ptr<GuildSimpleInfo>> made;
        for (const auto& guild : Siege::guildsOf(*server_, *param_->castleId))
            made.push_back(guild->GetSimpleInfo());
        return made;
    }
    // Whether the guild of that side has ended.
    bool hasEnded(int32_t side) const {
        return !game::guilds.seenBy(*server_).find(param_->guilds[static_cast<std::size_t>(side)]->id);
    }
    // The others can take the towers of a guild that has ended.
    void freeTowers() {
        if (std::erase_if(owners_, [this](const auto& each) { return hasEnded(each.second); }) == 0) return;
        for (const auto& tower : *param_->towerStates) {
            if (tower->state == State::Captured) giveToOwner(*tower);
        }
        countTowers();
        tell(CastleBattle_StateNotify::EventType::None, 0, 0);
    }
    void countTowers() {
        param_->scores.clear();
        for (const auto& [id, side] : owners_) ++param_->scores[side];
    }
    int32_t scoreOf(int32_t side) const {
        const int32_t* const towers = param_->scores.find(side);
        return towers ? *towers : 0;
    }

    void setTimes(int64_t start) {
        constexpr float duration = 180;
        param_->startTick = start;
        param_->limitTick = start + GameTime::secToTicks(duration);
    }
    // How far its building is. Clients let it grow from there.
    float rateOf(const CastleBattleTowerState& tower) const {
        const int64_t ticks = GameTime::GetGameTick() - workedOnSince(tower.towerId, tower.teamFlag);
        return std::min(GameTime::ticksToSec(ticks) / Data::GameParameters()->castleBattle.buildTowerDuration,
                        1.0f);
    }
    void tell(CastleBattle_StateNotify::EventType event, uint64_t about, int32_t teamFlag,
              uint64_t victim = 0) {
        for (const auto& tower : *param_->towerStates) {
            if (tower->state == State::Building) tower->buildingRate = rateOf(*tower);
        }
        CastleBattle_StateNotify notify;
        notify.evt = event;
        notify.evtArg = about;
        notify.evtArg02 = victim;
        notify.teamFlag = teamFlag;
        notify.param = param_;
        battle().tell(notify);
    }
    void workBegins(Monster& by, Entity& thing) override {
        const auto tower = param_->GetTowerState(thing.getUid());
        tower->state = State::Building;
        tower->teamFlag = by.teamFlag;
        tell(CastleBattle_StateNotify::EventType::TowerBuildStarted, tower->towerId, tower->teamFlag);
    }
    void workEnds(Monster& by, Entity& thing, bool finished) override {
        const auto tower = param_->GetTowerState(thing.getUid());
        if (!tower || tower->state != State::Building || tower->teamFlag != by.teamFlag) return;
        if (!finished && workedOnSince(thing.getUid(), by.teamFlag) != 0) // others go on
            return tell(CastleBattle_StateNotify::EventType::None, 0, 0);
        using Event = CastleBattle_StateNotify::EventType;
        if (finished) owners_[thing.getUid()] = by.teamFlag;
        giveToOwner(*tower);
        countTowers();
        tell(finished ? Event::TowerBuildCompleted : Event::TowerBuildFailed, tower->towerId,
             tower->teamFlag);
    }
    // Nobody works on it any more.
    void giveToOwner(CastleBattleTowerState& tower) const {
        const auto owner = owners_.find(tower.towerId);
        const bool isOwned = owner != owners_.end();
        tower.state = isOwned ? State::Captured : State::Empty;
        tower.teamFlag = isOwned ? owner->second : -1;
        tower.buildingRate = isOwned ? 1 : 0;
    }

    const std::shared_ptr<CastleBattleParam> param_ = std::make_shared<CastleBattleParam>();
    CastleBattle_Result result_;
    // Which side has captured each tower. It changes only when another side has finished building there, not
    // when it begins.
    std::map<uint64_t, int32_t> owners_;
    GameServer* server_ = nullptr;
    uint64_t owner_ = 0;   // before the end; 0 for none
    bool isSiege_ = false; // whether the castle goes to the winner
    bool isTooLate_ = false;
};
const Courses castle(BattleType::CastleBattle, Courses::make<CastleBattle>);

} // namespace
} // namespace game
