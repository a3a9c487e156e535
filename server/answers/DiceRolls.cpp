// Dice for what only one can have.
#include "server/subjects/DiceRolls.h"

#include <algorithm>
#include <map>

#include "core/random/MersenneTwister.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "messages/eventgames/DiceContest.h"
#include "records/mail/MailSenders.h"
#include "server/Answers.h"
#include "server/Chore.h"
#include "server/GameServer.h"
#include "server/Player.h"
#include "server/State.h"
#include "server/accounts/Accounts.h"
#include "server/subjects/Earnings.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoHelper.h"

namespace game {
namespace {

using namespace NetMsg;

constexpr uint32_t rollingSeconds = 20;
constexpr int32_t highest = 100;

struct Roll {
    std::shared_ptr<RewardInfo> reward;
    uint32_t endTime = 0;               // USec
    std::map<uint64_t, int32_t> values; // of each who takes part: 0 until he has rolled
    uint64_t winner = 0;                // so far; 0 for nobody
    std::string fieldId;                // where it has been won
};
struct Rolls {
    std::map<uint64_t, Roll> all;
    uint64_t lastId = 0;
};
const SharedState<Rolls> rolls("dicerolls");

void tell(GameServer& server, const Roll& roll, const NetMsgResult& message) {
    for (const auto& [teamId, value] : roll.values) {
        if (Player* const player = server.findPlayer(teamId)) player->push(message);
    }
}

DiceStartNotify startOf(uint64_t id, const Roll& roll) {
    DiceStartNotify notify;
    notify.diceId = id;
    notify.reward = roll.reward;
    notify.endTime = roll.endTime;
    return notify;
}
DiceRollReq::Result resultOf(uint64_t id, const Text& name, int32_t value) {
    DiceRollReq::Result result;
    result.diceId = id;
    result.teamName = name;
    result.diceVal = value;
    return result;
}

void rollDice(Player& player, const DiceRollReq& request) {
    auto& all = rolls.of(player).all;
    const auto found = all.find(request.diceId);
    const uint64_t teamId = player.team->Id();
    if (found == all.end() || !found->second.values.contains(teamId)) return; // it is over
    Roll& roll = found->second;
    int32_t& value = roll.values[teamId];
    if (value != 0) return;
    value = MersenneTwister::instance.Next(1, highest + 1);
    if (roll.winner == 0 || value > roll.values[roll.winner]) roll.winner = teamId;
    tell(player.server, roll, resultOf(request.diceId, player.team->Name(), value));
}

void end(GameServer& server, uint64_t id, const Roll& roll) {
    Player* const winner = server.findPlayer(roll.winner);
    if (winner) { // it was made for another level
        RewardInfoHelper::renewExp(*roll.reward, *winner->team);
        Earnings::makeRoom(*winner, *roll.reward);
    }
    DiceResultNotify result;
    result.diceId = id;
    result.teamId = roll.winner;
    result.reward = roll.reward;
    tell(server, roll, result);
    if (winner) return winner->reward(roll.reward.get());
    const FieldData* const field = roll.winner != 0 ? Data::FieldTable()->Get(roll.fieldId) : nullptr;
    if (field) // he has lost his connection
        Earnings::send(server, roll.winner, *roll.reward, BatteRewardMailSender(field->type, field->id));
}
void endRolls(GameServer& server) {
    const auto isOver = [](const Roll& roll) {
        const auto hasRolled = [](const auto& each) { return each.second != 0; };
        return roll.endTime <= TimeUtil::GetCurrentUSec() || std::ranges::all_of(roll.values, hasRolled);
    };
    std::erase_if(rolls.of(server).all, [&](const auto& each) {
        if (!isOver(each.second)) return false;
        end(server, each.first, each.second);
        return true;
    });
}

const Chore ending(endRolls);
const Answers dice(rollDice);

} // namespace

void DiceRolls::start(const std::vector<Player*>& players, const std::string& rewardId) {
    if (players.size() < 2) return;
    Rolls& its = rolls.of(*players.front());
    Roll roll;
    roll.reward = Earnings::draw(*players.front(), {rewardId});
    if (!roll.reward) return;
    roll.endTime = TimeUtil::GetCurrentUSec() + rollingSeconds;
    roll.fieldId = players.front()->fieldId;
    for (const Player* const player : players) roll.values[player->team->Id()] = 0;
    tell(players.front()->server, roll, startOf(++its.lastId, roll));
    its.all[its.lastId] = std::move(roll);
}

void DiceRolls::offerAgain(Player& player) {
    for (const auto& [id, roll] : rolls.of(player).all) {
        const auto own = roll.values.find(player.team->Id());
        if (own == roll.values.end() || own->second != 0) continue;
        player.pushLater(startOf(id, roll));
        const auto best = roll.winner == 0 ? nullptr : player.server.accounts.character(roll.winner);
        if (best) player.pushLater(resultOf(id, best->Name(), roll.values.at(roll.winner)));
    }
}

} // namespace game
