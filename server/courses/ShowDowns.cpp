// All against all, until a storm leaves no room.
#include <algorithm>
#include <array>
#include <cmath>
#include <set>

#include "battle/entities/FieldObjectProxies.h"
#include "battle/entities/Storm.h"
#include "battle/params/ShowDownSingleBattleParam.h"
#include "battle/params/ShowDownSingleBountyBattleParam.h"
#include "battle/world/BattleWorld.h"
#include "core/containers/RandomPicks.h"
#include "core/math/PlaneGeometry.h"
#include "core/random/MersenneTwister.h"
#include "core/text/Format.h"
#include "core/time/GameTime.h"
#include "core/time/TimeUtil.h"
#include "data/combat/DamageInfo.h"
#include "data/field/kinds/ShowDownSingleData.h"
#include "data/framework/Data.h"
#include "data/modes/ShowDownSingleBattleRewardTable.h"
#include "data/modes/ShowDownSingleBountyTable.h"
#include "data/modes/ShowDownSingleTable.h"
#include "messages/showdown/ShowDownSingleBattle.h"
#include "messages/showdown/ShowDownSingleBounty.h"
#include "server/GameServer.h"
#include "server/battle/BattleDeeds.h"
#include "server/battle/FieldBattle.h"
#include "server/courses/Contest.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/contests/ShowDownSeason.h"
#include "server/subjects/contests/Stakes.h"
#include "server/subjects/contests/WeeklyRanking.h"
#include "server/subjects/events/RewardsOfDay.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoCreator.h"

namespace game {
namespace {

using namespace NetMsg;

template <class Param, class Rules, class StateNotify, class StormDamage>
class ShowDown : public Contest {
public:
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        // Each time they begin at other places: some are further from the others.
        const auto shuffled = ContainerExtention::Shuffle(players, MersenneTwister::instance);
        for (const auto& team : gather(shuffled, 3, players.size())) {
            auto member = std::make_shared<typename Param::Member>();
            member->presetInfo = presetOf(*team);
            enlist(*member, *team);
            param_->members.push_back(std::move(member));
        }
        for (const Player* const player : players) {
            if (player->visit.watches) param_->observers.push_back(player->team->Id());
        }
        return param_;
    }
    void hit(Monster& by, Monster&, float damage) override {
        const auto member = param_->FindMember(BattleDeeds::doerOf(&by));
        if (member) member->damageToOthers += damage;
    }
    void tellState(Player& player) override { // for players who begin to watch late
        if (storm_) player.pushLater(stormNews());
    }
    bool bringsBackTheDead() const override { return false; } // a dead player has his final place
    void died(Monster& unit, Monster* killer) override {
        Contest::died(unit, killer);
        if (!param_->FindMember(unit.getUid())) return;
        const uint64_t by = killer != &unit ? BattleDeeds::doerOf(killer) : 0;
        param_->AddKillCount(by);
        leaveOutLate();
        place(unit.getUid(), by);
    }
    void entered(Player& player) override {
        Contest::entered(player);
        came_.insert(player.team->Id());
    }
    // Gives all players who have no place at the end the next one behind the winner, first those who never
    // came.
    void decided(int32_t winTeamFlag) override {
        const auto side = static_cast<std::size_t>(winTeamFlag);
        for (const bool came : {false, true}) {
            for (std::size_t i = 0; i < teams().size(); ++i) {
                if (i != side && isAwaited(*teams()[i]) != came) place(teams()[i]->Id(), 0);
            }
        }
        if (side < teams().size()) place(teams()[side]->Id(), 0);
    }
    void left(Player& player) override {
        Contest::left(player);
        if (isOver() || player.visit.watches) return;
        leaveOutLate();
        // Whoever leaves before the others have come has his place when they do, or never come.
        const bool waitedAlone = !isFighting() && battle().players().size() == 1;
        if (waitedAlone &&
            std::ranges::any_of(teams(), [this](const auto& team) { return isAwaited(*team); })) {
            const bool hasPaid = Stakes::isOpen(server(), player.team->Id());
            if (hasPaid) emptySince_ = GameTime::GetGameTick(); // his stake is open until this one ends
            return;
        }
        place(player.team->Id(), 0);
    }
    void update() override {
        Contest::update();
        if (battle().players().empty()) {
            const int64_t patientUntil = emptySince_ + GameTime::secToTicks(timeToLoad());
            if (emptySince_ != 0 && GameTime::GetGameTick() >= patientUntil) abandoned();
            return;
        }
        for (const auto& team : teams()) { // who never came has the last place
            const bool hasPlace = isOver() || param_->FindMember(team->Id())->resultPositionSet;
            if (!hasPlace && isGone(*team)) place(team->Id(), 0);
        }
        if (!isFighting()) return;
        if (fightSeconds() >= nextStorm_) storm();
        const Rules& rules = Data::LoadedTable<Rules>();
        if (fightSeconds() < rules.GetDropBoxTime(boxes_)) return;
        ++boxes_;
        const DropBoxBuff* const bonus = rules.pickDropBoxBuff();
        if (!bonus) return;
        addBeast(*bonus);
        StateNotify notify;
        notify.evt = StateNotify::EventType::DropBox;
        battle().tell(notify);
    }

protected:
    virtual void enlist(typename Param::Member& member, const TeamInfo& team) = 0;
    virtual void tellPlace(const std::shared_ptr<TeamInfo>& team, uint32_t position, uint64_t killer) = 0;

    const std::shared_ptr<Param> param_ = std::make_shared<Param>();

private:
    // Whether he has never come, and has no place yet.
    bool isAwaited(const TeamInfo& team) const {
        return isPlayed(team) && !came_.contains(team.Id()) &&
               !param_->FindMember(team.Id())->resultPositionSet;
    }
    // Players who are still on their way when the first one falls are placed behind all who have fought.
    // Otherwise it would pay to arrive when only one is left.
    void leaveOutLate() {
        if (!isFighting()) return;
        for (const auto& team : teams()) {
            if (!isPlayed(*team) || battle().playerOf(team->Id())) continue;
            const bool isOnHisWay = !isGone(*team);
            place(team->Id(), 0);
            if (isOnHisWay) server().findPlayer(team->Id())->goHome();
        }
    }

    void place(uint64_t teamId, uint64_t killer) {
        const auto team = std::ranges::find(teams(), teamId, [](const auto& each) { return each->Id(); });
        if (team == teams().end() || param_->FindMember(teamId)->resultPositionSet) return;
        const auto position = static_cast<uint32_t>(param_->GetRemainTeamCount());
        param_->SetResult(teamId, position);
        battle().later([this, teamId, position] {
            Player* const player = match() ? nullptr : battle().playerOf(teamId);
            if (player) BattleDeeds::fight(*player, field(), position == 1);
        });
        tellPlace(presentRecord(static_cast<std::size_t>(team - teams().begin())), position, killer);
    }
    bool counts() const override { return false; } // each has his place at once
    // The storm leaves less and less room around one of its points, or the middle. It hurts everybody
    // outside, more and more.
    void storm() {
        const Rules& rules = Data::LoadedTable<Rules>();
        if (!storm_) open(rules);
        nextStorm_ += std::max(rules.StormDamageInterval, 1.0f);
        const float part =
            std::min((fightSeconds() - rules.stormTime) / std::max(rules.stormDamageIncMaxTime, 1.0f), 1.0f);
        const float rate = std::lerp(rules.stormDamageRate_Min, rules.stormDamageRate_Max, part);
        const float least = std::lerp(rules.stormDamageFixed_Min, rules.stormDamageFixed_Max, part);
        // Several may fall at once. The weakest is the first: it decides their places, and what these bring.
        auto units = fighters();
        std::ranges::stable_sort(units, {}, [](const Monster* unit) { return unit->getCurHpRatio(); });
        for (Monster* const unit : units) {
            const bool isSafe = MathHelper::CalcDist2D(unit->getPos(), storm_->getPos()) < storm_->radius();
            if (unit->IsDead() || isSafe) continue;
            StormDamage notify;
            notify.teamId = unit->getUid();
            notify.damage = std::max(unit->getMaxHp() * rate, least);
            battle().tell(notify);
            DamageInfo hit(AttributeType::System, notify.damage, false, false);
            unit->takeDamage(unit, hit, false, true);
        }
    }
    void open(const Rules& rules) {
        const auto* const place = dynamic_cast<const ShowDownFieldData&>(field()).GetStormPosition();
        storm_ =
            std::make_shared<Storm>(nullProxy<IStormProxy>(), battle().world(), TimeUtil::GetCurrentTick(),
                                    rules.StormRadius, rules.StormReduceSpeed, rules.StormDamageInterval);
        storm_->setPos(place ? place->pos : field().getCenterPos().pos);
        battle().world().addEntity(storm_, 0, false);
        battle().tell(stormNews());
    }
    static StateNotify stormNews() {
        StateNotify notify;
        notify.evt = StateNotify::EventType::Storm;
        return notify;
    }

    std::set<uint64_t> came_; // who has been there
    int64_t emptySince_ = 0;  // game ticks: when he left who had waited alone, with a stake; 0 for nobody
    int32_t boxes_ = 0;       // how many have come so far
    float nextStorm_ = Data::LoadedTable<Rules>().stormTime; // in seconds of the fight
    std::shared_ptr<Storm> storm_;                           // none before it begins
};

class Weekly : public ShowDown<ShowDownSingleBattleParam, ShowDownSingleTable, ShowDownSingle_StateNotify,
                               ShowDownSingle_StormDamage> {
    void started(int64_t tick) override {
        ShowDown::started(tick);
        isInSeason_ = ShowDownSeason::now().counts();
    }
    std::shared_ptr<RewardInfo> rewardOf(const TeamInfo& team, int32_t position) const {
        int32_t topaz = 0, gold = 0, skylight = 0; // the last one is for guilds
        const auto players =
            std::ranges::count_if(teams(), [this](const auto& each) { return isPlayed(*each); });
        Data::LoadedTable<ShowDownSingleBattleRewardTable>().GetBattleRewards(
            position, static_cast<int32_t>(players), topaz, gold, skylight);
        const std::array points{RewardInfoCreator::PointDefInfo{RewardType::Gold, gold},
                                RewardInfoCreator::PointDefInfo{RewardType::Topaz, topaz}};
        return RewardInfoCreator::createRewardInfo(team, points, {}, "showdown");
    }
    // Whether this showdown counts for the player's rating: five times a day, and more often the more other
    // players he meets who are no beginners. Otherwise the player with the most accounts would lead the
    // ranking. Each call uses up one.
    bool countsToday(const TeamInfo& team) const {
        constexpr int32_t alone = 5, inAll = 30;
        if (!isPlayed(team)) return true;
        RewardsOfDay& today = rewardsOfDay.of(server(), team.Id());
        const bool isNew =
            today.take("showdown", alone) || std::ranges::any_of(teams(), [&](const auto& other) {
                return isPlayed(*other) && other->Id() != team.Id() && !isBeginner(*other) &&
                       today.take(format("showdown {0}", other->Id()), alone);
            });
        return isNew && today.take("showdowns", inAll);
    }
    // Counts the result. The player who fell first gets nothing, or it would pay to do that again and again.
    void count(TeamInfo& team, ShowDownSingle_Result& result) const {
        const auto position = static_cast<int32_t>(result.position);
        if (result.position == param_->members.size()) return;
        if (isInSeason_ && countsToday(team)) result.getRating = param_->GetRewardPoint(position);
        team.showDownSingle.AddRating(result.season, result.getRating);
        if (isInSeason_) rank(showDownRanking, team, team.showDownSingle.GetRating(result.season));
        Player* const player = battle().playerOf(team.Id());
        if (player && !takeReward(*player, field().id, 10)) return;
        result.reward = rewardOf(team, position);
        if (player) player->reward(result.reward.get());
    }
    void enlist(ShowDownSingleMember& member, const TeamInfo& team) override {
        member.showdown = std::make_shared<ShowDownSingleTeamSchema>(team.showDownSingle);
        member.showdown->teamId = team.Id();
    }
    void tellPlace(const std::shared_ptr<TeamInfo>& team, uint32_t position, uint64_t killer) override {
        ShowDownSingle_Result result;
        result.killerId = killer;
        result.position = position;
        result.season = TimeUtil::getGameWeek();
        if (!match()) count(*team, result);
        result.newInfo = std::make_shared<ShowDownSingleTeamSchema>(team->showDownSingle);
        result.param = param_;
        battle().tell(result);
    }

    // Whether the season was still running when the fight began.
    bool isInSeason_ = false;
};
const Courses weekly(BattleType::ShowDown_Single, Courses::make<Weekly>);

class Bounty : public ShowDown<ShowDownSingleBountyBattleParam, ShowDownSingleBountyTable,
                               ShowDownSingleBounty_StateNotify, ShowDownSingleBounty_StormDamage> {
    std::shared_ptr<BattleParam> createParam(const std::vector<Player*>& players) override {
        ShowDown::createParam(players);
        PriceInfo pot = Data::LoadedTable<ShowDownSingleBountyTable>().startReqPrice;
        // All players have paid before. One who comes after the end has lost his stake. One whom all others
        // have left alone gets his back: against a rival of the server he would play for his own gold.
        const bool isAlone =
            std::ranges::count_if(teams(), [this](const auto& team) { return isPlayed(*team); }) < 2;
        pot.point *= std::ranges::count_if(
            teams(), [&](const auto& team) { return !isAlone && Stakes::join(server(), team->Id()); });
        if (match()) param_->totalBounty = pot;
        return param_;
    }
    // Otherwise two friends could fight it out before he has loaded, and share what he has paid.
    float timeToLoad() const override { return 60; }
    void enlist(ShowDownSingleBountyMember& member, const TeamInfo& team) override {
        member.showdownbounty = std::make_shared<ShowDownSingleBountyTeamSchema>(team.Id());
    }
    void tellPlace(const std::shared_ptr<TeamInfo>& team, uint32_t position, uint64_t) override {
        ShowDownSingleBounty_Result result;
        result.resultTeamID = team->Id();
        result.position = position;
        if (!match() || Stakes::isOpen(server(), team->Id()))
            result.reward = param_->GetRewardResult(static_cast<int32_t>(position));
        // Who has just lost his line would not hear what he gets: he finds a letter when he is back.
        Player* const player = battle().playerOf(team->Id());
        if (player && player->connection.isOpen()) {
            player->reward(result.reward.get());
        } else if (result.reward && isPlayed(*team)) {
            Earnings::send(server(), team->Id(), *result.reward, BatteRewardMailSender(type(), field().id));
        }
        if (match()) Stakes::settle(server(), team->Id());
        battle().tell(result);
    }
};
const Courses bounty(BattleType::ShowDown_SingleBounty, Courses::make<Bounty>);

} // namespace
} // namespace game
