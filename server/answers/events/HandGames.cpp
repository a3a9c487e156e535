// Players play rock, paper, scissors against somebody who offers it.
#include "core/random/MersenneTwister.h"
#include "data/events/EventGameRSPTable.h"
#include "data/framework/Data.h"
#include "messages/eventgames/RockPaperScissors.h"
#include "records/mail/MailSchema.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/events/EventGames.h"
#include "server/subjects/events/LiveEvents.h"
#include "state/events/DailyPlays.h"
#include "state/events/HandGameProgress.h"
#include "state/purse/Payment.h"
#include "state/rewards/RewardInfo.h"

namespace game {
namespace {

using namespace NetMsg;
using Outcome = Minigame_RSP::MiniGameResultType;

// Scissors cut paper, rock breaks scissors, paper wraps rock: each beats the one before it.
Outcome outcomeOf(RSPSelectType his, RSPSelectType theirs) {
    // The 3 is added because % keeps the sign of a negative number in C++. A hand two places below
    // the other gives (-2 + 3) % 3 = 1, a win; one two places above gives 5 % 3 = 2, a loss.
    switch ((static_cast<int32_t>(his) - static_cast<int32_t>(theirs) + 3) % 3) {
        case 0:
            return Outcome::Draw;
        case 1:
            return Outcome::Win;
        default:
            return Outcome::Lose;
    }
}

// A win is stored as 0 here, since it is kept apart under HandGameProgress::Wins.
int32_t lastTry(Outcome outcome) {
    if (outcome == Outcome::Lose) return HandGameProgress::Lost;
    return outcome == Outcome::Draw ? HandGameProgress::Drawn : 0;
}

// Merges all rewards of the event, without regard to days or steps. The result is never null, but
// it is empty if no unit has an item.
std::shared_ptr<RewardInfo> rewardOf(const Player& player, const EventDataInfo& event) {
    const auto all = std::make_shared<RewardInfo>();
    for (const auto& unit : *event.rewards) {
        if (unit && unit->rewardItem)
            all->Merge(MailSchema::exConvertToRewardInfo(*unit->rewardItem, player.team->Id()).get());
    }
    return all;
}

// Takes the win off the row before the reward is given, so that one win can't pay twice.
std::shared_ptr<RewardInfo> takeWin(Player& player, const EventDataInfo& event, EventDataSchema& row) {
    row.setProgressByPos(HandGameProgress::Wins, 0, false);
    const auto reward = rewardOf(player, event);
    EventGames::give(player, reward);
    return reward;
}

void play(Player& player, const Minigame_RSP& request, Minigame_RSP::Result& reply) {
    EventGames::needField(player);
    const auto event = EventGames::findActive(player, request.eventId, EventDataType::EventGame_RSP);
    // The event's checkValue chooses the rules: the price and the number of tries.
    const EventRSPInfo* const rules = Data::EventGameRSPTable()->GetRSPInfo(event->checkValue);
    // The pick comes from the client, and outcomeOf would make an outcome of any number, so it
    // must be one of the three hands.
    const bool isHand =
        request.playerPick >= RSPSelectType::Scissor && request.playerPick <= RSPSelectType::Paper;
    require(rules && rules->priceInfo.present() && isHand, "event.over");
    const auto row = LiveEvents::rowOf(player, *event);
    DailyPlays tries(*row, HandGameProgress::Tries, HandGameProgress::Day);
    // With a maxTryCount of 3, he may play at counts 0, 1 and 2.
    require(tries.count() < rules->maxTryCount, "handgame.tomorrow");
    // Too little money is told in payResult, not by a refusal. This stands before the payment and
    // the counting, so such a request uses up no try.
    if (rules->priceInfo->Check(*player.team) < 1) {
        reply.payResult = BuyItemResultType::InsufficientPoint;
        return;
    }
    // The row notes a win as 1 and doesn't add them up. Without this, a second win would overwrite
    // one whose reward was not fetched, and he would get one reward for two.
    if (row->getProgressByPos(HandGameProgress::Wins) > 0) takeWin(player, *event, *row); // left behind
    Payment::pay(*player.team, rules->priceInfo.get(), 1, reply.points.edit());
    // Counted before the outcome is known: wins, draws and losses each use up a try.
    tries.set(tries.count() + 1);
    reply.tryCount = tries.count();
    reply.npcPick = RSPSelectType{MersenneTwister::instance.Next(1, 4)};
    reply.gameResult = outcomeOf(request.playerPick, reply.npcPick);
    // The reward isn't given yet. It waits in the row until takeReward, the next game or
    // leftBehind fetches it. After a draw or a loss the value stays at 0.
    if (reply.gameResult == Outcome::Win) row->setProgressByPos(HandGameProgress::Wins, 1, false);
    row->setProgressByPos(HandGameProgress::LastTry, lastTry(reply.gameResult), false);
}

void takeReward(Player& player, const Minigame_RSP_GetReward& request,
                Minigame_RSP_GetReward::Result& reply) {
    EventGames::needField(player);
    const auto event = EventGames::findBegun(player, request.eventId, EventDataType::EventGame_RSP);
    const auto row = LiveEvents::rowOf(player, *event);
    // takeWin sets this back to 0, so a second request for the same win is refused.
    require(row->getProgressByPos(HandGameProgress::Wins) > 0, "event.notyet");
    reply.reward = takeWin(player, *event, *row); // only to be shown
}

std::shared_ptr<RewardInfo> leftBehind(Player& player, const Leftovers::Event& event,
                                       const Leftovers::Row& row) {
    // Null means that no win is waiting. Unlike takeWin, this only hands the reward back and
    // leaves the giving to its caller.
    if (row->getProgressByPos(HandGameProgress::Wins) <= 0) return nullptr;
    row->setProgressByPos(HandGameProgress::Wins, 0, false);
    return rewardOf(player, *event);
}

const Answers handGames(play, takeReward);
const Leftovers wins(EventDataType::EventGame_RSP, leftBehind);

} // namespace
} // namespace game
