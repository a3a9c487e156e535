// Dice for what only one can have.
#include "server/subjects/DiceRolls.h"

#include <algorithm>
#include <functional>

#include "core/containers/Dictionary.h"
#include "core/random/MersenneTwister.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/loop/FrameLoop.h"
#include "messages/eventgames/DiceContest.h"
#include "records/base/SyncRows.h"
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

// Added directly to GetCurrentUSec, which therefore counts in seconds here.
constexpr uint32_t rollingSeconds = 20;
constexpr int32_t highest = 100;

// One contest, from start until endRolls takes it out. The keys of values are fixed at the start
// and decide who may roll and who is told.
struct Roll : ISyncObjectNullable {
    uint64_t id = 0;
    std::shared_ptr<RewardInfo> reward;
    uint32_t endTime = 0;                 // USec
    Dictionary<uint64_t, int32_t> values; // of each who takes part: 0 until he has rolled
    uint64_t winner = 0;                  // so far; 0 for nobody
    std::string fieldId;                  // where it has been won

    // Ends early once everybody has rolled. A single participant who never rolls holds it open
    // until endTime.
    bool isOver() const {
        const auto hasRolled = [](const auto& each) { return each.second != 0; };
        return endTime <= TimeUtil::GetCurrentUSec() || std::ranges::all_of(values, hasRolled);
    }
    void sync(ISynchronizer& s) override {
        constexpr uint32_t secondsToComeBack = 60; // the server has ended meanwhile
        s.sync("id", id);
        s.sync("reward", reward);
        s.sync("values", values);
        s.sync("winner", winner);
        s.sync("fieldId", fieldId);
        // The end time is not saved but set anew on loading: a contest loaded at 1000 ends at
        // 1060, however long the server was down.
        if (s.reading()) endTime = TimeUtil::GetCurrentUSec() + secondsToComeBack;
    }
};
// lastId is saved along with the contests, so that numbers go on after a restart and a new contest
// cannot take the id of a loaded one.
struct Rolls {
    std::vector<std::shared_ptr<Roll>> all;
    uint64_t lastId = 0;
    void sync(ISynchronizer& s) {
        syncRows(s, "all", all);
        s.sync("lastId", lastId);
    }
};
const SharedState<Rolls> rolls("dicerolls");

// Participants who are not connected are passed over; offerAgain tells them the state later if
// they have yet to roll.
void tell(GameServer& server, const Roll& roll, const NetMsgResult& message) {
    for (const auto& [teamId, value] : roll.values) {
        if (Player* const player = server.findPlayer(teamId)) player->push(message);
    }
}

DiceStartNotify startOf(const Roll& roll) {
    DiceStartNotify notify;
    notify.diceId = roll.id;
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

// Requests that come too late, from strangers or for a second time are dropped without an answer.
void rollDice(Player& player, const DiceRollReq& request) {
    auto& all = rolls.of(player).all;
    const auto found = std::ranges::find(all, request.diceId, &Roll::id);
    const uint64_t teamId = player.team->Id();
    if (found == all.end() || !(*found)->values.contains(teamId)) return; // it is over
    Roll& roll = **found;
    int32_t& value = roll.values[teamId];
    if (value != 0) return;
    // The lowest roll is 1, which keeps 0 free as the mark of somebody who has not rolled.
    value = MersenneTwister::instance.Next(1, highest + 1);
    // Only a higher value takes the lead, so a tie stays with whoever rolled first: after a 73,
    // another 73 changes nothing and a 74 wins. The winner is already a key of values, so this
    // lookup adds no entry.
    if (roll.winner == 0 || value > roll.values[roll.winner]) roll.winner = teamId;
    // Even the last roll only announces its value here; endRolls hands out the reward.
    tell(player.server, roll, resultOf(request.diceId, player.team->Name(), value));
}

// Tells the result and hands the reward to the winner, directly if he is connected and otherwise
// by mail. If nobody has rolled, the participants are told a winner of 0 and the reward goes to no
// one.
void end(GameServer& server, const Roll& roll) {
    Player* const winner = server.findPlayer(roll.winner);
    if (winner) { // it was made for another level
        RewardInfoHelper::renewExp(*roll.reward, *winner->team);
        Earnings::makeRoom(*winner, *roll.reward);
    }
    DiceResultNotify result;
    result.diceId = roll.id;
    result.teamId = roll.winner;
    result.reward = roll.reward;
    // Sent after the reward has been fitted to the winner, so that everybody sees what he really
    // gets.
    tell(server, roll, result);
    if (winner) return winner->reward(roll.reward.get());
    // The mail names the field, so nothing is sent if the stored id has no row.
    const FieldData* const field = roll.winner != 0 ? Data::FieldTable()->Get(roll.fieldId) : nullptr;
    if (field) // he has lost his connection
        Earnings::send(server, roll.winner, *roll.reward, BatteRewardMailSender(field->type, field->id));
}
void endRolls(GameServer& server) {
    // Looks through seenBy first and asks for the changeable state only when something has ended.
    if (std::ranges::none_of(rolls.seenBy(server).all, &Roll::isOver)) return;
    auto& all = rolls.of(server).all;
    // The predicate is negated, so running contests move to the front in their old order, and the
    // returned range holds the ended ones.
    const auto over = std::ranges::stable_partition(all, std::not_fn(&Roll::isOver));
    // Copied and erased before any reward is given, so that a failure in end cannot make the same
    // contest end again.
    const std::vector ended(over.begin(), over.end());
    all.erase(over.begin(), over.end());
    for (const auto& each : ended) { // one whose winner is gone keeps nobody else waiting
        FrameLoop::guarded("the end of a dice roll", [&] { end(server, *each); });
    }
}

const Chore ending(endRolls);
const Answers dice(rollDice);

} // namespace

// Draws the reward for the first player and opens the contest for all who are named. An empty
// list, or a draw that gives nothing, starts none.
void DiceRolls::start(const std::vector<Player*>& players, const std::string& rewardId) {
    if (players.empty()) return;
    const auto roll = std::make_shared<Roll>();
    roll->reward = Earnings::draw(*players.front(), {rewardId});
    if (!roll->reward) return;
    Rolls& known = rolls.of(*players.front());
    // Counted up before use, so the first id is 1.
    roll->id = ++known.lastId;
    roll->endTime = TimeUtil::GetCurrentUSec() + rollingSeconds;
    roll->fieldId = players.front()->fieldId;
    // The zeros enter the participants; this must come before tell, which reads the receivers from
    // these keys.
    for (const Player* const player : players) roll->values[player->team->Id()] = 0;
    tell(players.front()->server, *roll, startOf(*roll));
    known.all.push_back(roll);
}

// Shows a returning player each contest in which he has yet to roll, followed by the leading roll
// if there is one. Those in which he has rolled, or does not take part, are left out.
void DiceRolls::offerAgain(Player& player) {
    for (const auto& roll : rolls.seenBy(player).all) {
        const int32_t* const own = roll->values.find(player.team->Id());
        if (!own || *own != 0) continue;
        player.pushLater(startOf(*roll));
        // The name comes from the accounts, because the leader may have gone offline since.
        const auto best = roll->winner == 0 ? nullptr : player.server.accounts.character(roll->winner);
        if (best) player.pushLater(resultOf(roll->id, best->Name(), *roll->values.find(roll->winner)));
    }
}

} // namespace game
