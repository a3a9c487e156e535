#include "server/battle/deaths/Spoils.h"

#include <algorithm>
#include <map>
#include <set>

#include "core/random/MersenneTwister.h"
#include "core/time/GameTime.h"
#include "data/abilities/AbilityCalcParameter.h"
#include "data/field/FieldData.h"
#include "data/field/FieldRewardTable.h"
#include "data/field/spawns/SpawnInfoData.h"
#include "data/framework/Data.h"
#include "messages/battle/Deaths.h"
#include "messages/system/CharacterMsgs.h"
#include "messages/system/ServerMsgs.h"
#include "records/units/MonsterInfo.h"
#include "server/GameServer.h"
#include "server/accounts/Accounts.h"
#include "server/battle/BattleDeeds.h"
#include "server/battle/FieldBattle.h"
#include "server/battle/Strikes.h"
#include "server/subjects/Announcements.h"
#include "server/subjects/Beginners.h"
#include "server/subjects/DiceRolls.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/events/RewardsOfDay.h"
#include "server/subjects/guilds/Guilds.h"
#include "server/subjects/social/Parties.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoHelper.h"

namespace game {

// Remembers who has done how much damage. When a monster has fully recovered, earlier damage does not count
// any more.
void Spoils::hit(const Monster& unit, uint64_t by, float damage) {
    if (!battle_.rules.pointOf(unit)) return;
    auto& harm = harm_[unit.getUid()];
    if (unit.getCurHp() + damage >= unit.getMaxHp()) {
        for (auto& [id, sum] : harm) sum = 0;
    }
    harm[by] += damage;
}

float Spoils::hunters() {
    constexpr float seconds = 60;
    const int64_t since = GameTime::GetGameTick() - GameTime::secToTicks(seconds);
    while (!kills_.empty() && kills_.front().tick < since) kills_.pop_front();
    std::map<uint64_t, std::size_t> counts;
    std::size_t most = 1;
    for (const Kill& each : kills_) most = std::max(most, ++counts[each.by]);
    return std::max(static_cast<float>(kills_.size()) / static_cast<float>(most), 1.0f);
}

Spoils::Fighters Spoils::takeFighters(const Monster& killed, uint64_t killer) {
    std::map<uint64_t, float> harm = std::move(harm_[killed.getUid()]);
    harm_.erase(killed.getUid());
    if (killer != 0) harm.try_emplace(killer, 0.0f);
    Fighters all;
    for (const auto& [id, sum] : harm) all.push_back({id, sum});
    std::ranges::stable_sort(all, std::ranges::greater(), &Fighter::harm);
    return all;
}

void Spoils::share(const Monster& killed, uint64_t lastBlow) {
    const Fighters all = takeFighters(killed, lastBlow);
    // If the killer has left, for example after poisoning it, the kill goes to the player who has done the
    // most damage.
    const auto isThere = [&](const Fighter& each) { return each.harm > 0 && battle_.playerOf(each.id); };
    const auto first = std::ranges::find_if(all, isThere);
    const uint64_t killer = battle_.playerOf(lastBlow) || first == all.end() ? lastBlow : first->id;
    kills_.push_back({killer, GameTime::GetGameTick()});
    const SpawnPointData& point = *battle_.rules.pointOf(killed);
    const ISpawnInfoData& spawn = *point.spawnInfoData();
    pay(killed, spawn, all, killer);
    const bool isBoss = BattleRules::isForBoss(point);
    payRanks(killed, spawn, isBoss, all);
    if (isBoss && !battle_.course) announceBoss(killed, killer);
    std::vector<Player*> present;
    for (const Fighter& each : all) {
        if (Player* const player = battle_.playerOf(each.id)) present.push_back(player);
    }
    count(killed, isBoss, present);
    if (!spawn.rewardIdByDice.empty() && !present.empty()) offerDice(all, killer, spawn.rewardIdByDice);
}

void Spoils::offerDice(const Fighters& all, uint64_t killer, const std::string& rewardId) const {
    // Beginners do not roll dice: a program could bring any number of them, each for one blow. Nor does who
    // has struck only before the monster recovered.
    const auto mayRoll = [&](const Fighter& each, const std::shared_ptr<TeamInfo>& team) {
        return (each.harm > 0 || each.id == killer) && team && !isBeginner(*team);
    };
    std::vector<Player*> rolling;
    for (const Fighter& each : all) {
        Player* const player = battle_.playerOf(each.id);
        if (player && mayRoll(each, player->team)) rolling.push_back(player);
    }
    // Only those who fight together roll dice. When one of two has gone meanwhile, the other one rolls alone.
    const auto hasGone = [&](const Fighter& each) {
        return !battle_.playerOf(each.id) &&
               mayRoll(each, battle_.players().front()->server.accounts.character(each.id));
    };
    if (rolling.size() > 1 || std::ranges::any_of(all, hasGone)) DiceRolls::start(rolling, rewardId);
}

// --- Who gets what ---

// Who earns a monster that is no boss: the player with the last blow. A stranger who has done less than half
// as much as others does not: a program would strike all that they hunt just before it falls, and they would
// have nothing. What a party does together counts as one: else a stranger could do more than each of them.
static uint64_t earnerOf(const FieldBattle& battle, const auto& fighters, uint64_t killer) {
    std::map<uint64_t, uint64_t> parties; // of those who are there
    std::map<uint64_t, float> harm;       // by all of a party
    for (const auto& each : fighters) {   // hundreds may have struck it
        const Player* const player = battle.playerOf(each.id);
        if (player) harm[parties[each.id] = player->server.parties.idFor(*player)] += each.harm;
    }
    uint64_t first = killer; // of the party that has done the most, who has done the most
    float most = 2 * harm[parties[killer]];
    for (const auto& each : fighters) {
        const auto party = parties.find(each.id);
        if (party == parties.end() || harm[party->second] <= most) continue;
        first = each.id;
        most = harm[party->second];
    }
    return first;
}

void Spoils::pay(const Monster& killed, const ISpawnInfoData& spawn, const Fighters& all, uint64_t killer) {
    const Player* const player = battle_.playerOf(killer);
    if (!player) return;
    switch (spawn.rewardDistributeType) {
        case KillRewardDistributeType::KillerOnly:
            payKill(killer, killed);
            return;
        case KillRewardDistributeType::MostOnly:
            return payKillWithParty(all.front().harm > 0 ? all.front().id : killer, killed);
        case KillRewardDistributeType::KillerGuildCN:
            if (const auto guild = guilds.seenBy(*player).of(killer)) {
                for (const Player* const each : std::vector(battle_.players())) {
                    if (guilds.seenBy(*each).of(each->team->Id()) == guild) payKill(each->team->Id(), killed);
                }
                return;
            }
            break;
        case KillRewardDistributeType::Normal:
            break;
    }
    payKillWithParty(killed.boss() ? killer : earnerOf(battle_, all, killer), killed);
}

static void mail(GameServer& server, const TeamInfo& team, const std::string& fieldId,
                 const std::shared_ptr<RewardInfo>& reward) {
    if (reward) Earnings::send(server, team.Id(), *reward, BatteRewardMailSender(BattleType::Field, fieldId));
}

// Who is far above the others earns less for them, as their lists of the party say.
static void reduceShare(RewardInfo* share, const TeamInfo& team, int32_t levelOfKiller) {
    const float rate = AbilityCalcParameter::calcExpRateByLevelForParty(team.level(), levelOfKiller);
    if (!share || share->exp.absent() || share->exp->expRate <= rate) return;
    RewardInfoHelper::renewExp(*share, team, rate / share->exp->expRate);
    share->exp.edit().expRate = rate;
}

// Only members who fight here get a share. Otherwise further accounts of a player could grow by just standing
// beside him. In a dungeon they would even have their entry back.
static bool helps(const Player& member) {
    return Strikes::hasFoughtLately(member) && (!member.battle->course || Strikes::hasFoughtHere(member));
}

std::shared_ptr<TeamInfo> Spoils::payKill(uint64_t teamId, const Monster& killed) {
    Player* const player = battle_.playerOf(teamId);
    if (!player) {
        GameServer& server = battle_.players().front()->server;
        const auto team = server.accounts.character(teamId);
        if (team)
            mail(server, *team, battle_.world().fieldData.id, battle_.rules.createReward(*team, killed));
        return team;
    }
    std::shared_ptr<RewardInfo> reward =
        battle_.rules.createReward(*player->team, killed, Earnings::ofKill(*player));
    if (!reward) return nullptr;
    Earnings::addDropsOfEvents(*player, *reward);
    give(*player, killed, std::move(reward));
    return player->team;
}

void Spoils::payKillWithParty(uint64_t teamId, const Monster& killed) {
    const auto earner = payKill(teamId, killed);
    if (!earner) return;
    for (Player* const other : battle_.players().front()->server.parties.membersWith(teamId)) {
        if (other->battle != &battle_ || !helps(*other)) continue;
        NetMsg::RewardNotify share;
        share.partyMemberUid = other->team->Id();
        share.reward = battle_.rules.createShare(*other->team, killed, Earnings::ofKill(*other));
        reduceShare(share.reward.get(), *other->team, earner->level());
        other->push(share);
        other->reward(share.reward.get());
    }
}

// Gives the reward. What does not fit into the bag waits in the temporary bag or, for a boss, comes by mail.
void Spoils::give(Player& player, const Monster& killed, std::shared_ptr<RewardInfo> reward) {
    NetMsg::RewardNotify message;
    message.deadMonsterUid = killed.getUid();
    if (killed.boss()) {
        Earnings::makeRoom(player, *reward);
    } else {
        message.inventoryFull = player.team->makeWait(*reward);
    }
    message.reward = std::move(reward);
    player.push(message);
    player.reward(message.reward.get());
}

// Whether the player can still get prizes of this boss today. There is a limit, because he could go from
// channel to channel and find one in each.
static bool hasPrizeLeft(GameServer& server, uint64_t teamId, const std::string& field) {
    return server.accounts.isThere(teamId) && takeReward(server, teamId, field, 20);
}

void Spoils::payRanks(const Monster& killed, const ISpawnInfoData& spawn, bool isBoss, const Fighters& all) {
    const auto rows = spawn.GetRewardsByRank();
    const std::string& field = battle_.world().fieldData.id;
    for (int32_t i = 0; i < std::ssize(all) && all[i].harm > 0; ++i) {
        if (i < spawn.rankRewardCount && !rows.empty())
            payRank(all[i].id, killed, rows[std::min<std::size_t>(i, rows.size() - 1)]);
        const RewardData* const prize =
            isBoss && !battle_.course ? Data::FieldRewardTable()->GetRewardByRank(field, 0, i + 1) : nullptr;
        if (prize && !battle_.players().empty() &&
            hasPrizeLeft(battle_.players().front()->server, all[i].id, field))
            payRank(all[i].id, killed, prize);
    }
}

void Spoils::payRank(uint64_t teamId, const Monster& killed, const RewardData* row) {
    if (!row || battle_.players().empty()) return;
    GameServer& server = battle_.players().front()->server;
    Player* const player = battle_.playerOf(teamId);
    const auto team = player ? player->team : server.accounts.character(teamId);
    if (!team) return; // a monster
    std::shared_ptr<RewardInfo> reward = RewardInfoCreator::createRewardInfo(
        MersenneTwister::instance, *team, -1, RewardInfoCreator::BonusInfo::Null, row, 0);
    if (!reward) return;
    player ? give(*player, killed, std::move(reward))
           : mail(server, *team, battle_.world().fieldData.id, reward);
}

// --- What else comes of it ---

void Spoils::count(const Monster& killed, bool isBoss, const std::vector<Player*>& present) {
    std::set<Player*> parties;
    for (Player* const hunter : present) {
        BattleDeeds::kill(*hunter, killed, isBoss);
        parties.insert(hunter);
        for (Player* const other : hunter->server.parties.membersWith(*hunter)) {
            if (other->battle == &battle_ && helps(*other)) parties.insert(other);
        }
    }
    for (Player* const each : parties) BattleDeeds::killTogether(*each, killed);
}

void Spoils::announceBoss(const Monster& killed, uint64_t killer) const {
    const Player* const player = battle_.playerOf(killer);
    if (!player) return;
    const auto news = std::make_shared<NetMsg::FieldBossKilledNotify>();
    news->fieldId = player->fieldId;
    news->bossType = killed.getInfo()->raceType;
    news->killer = GuildLife::cardOf(player->server, killer);
    announce(player->server, news);
}

} // namespace game
