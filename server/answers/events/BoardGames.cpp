// Players roll the dice of a board game, and take what a lap has brought.
#include "core/random/MersenneTwister.h"
#include "messages/eventgames/BoardGame.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/events/EventGames.h"
#include "server/subjects/events/LiveEvents.h"
#include "state/events/BoardGameProgress.h"

namespace game {
namespace {

using namespace NetMsg;

// Runs a board game in two phases: rolls move the player on until a lap brings its reward, and
// taking that reward begins the next lap. Each request builds a BoardGameProgress over the event
// and the player's row, which keeps the state between requests. Rolling needs an active event,
// while a lap's reward needs only one that findBegun accepts. Leftovers are settled without asking
// for the phase.
constexpr int32_t faces = 6;

void pay(Player& player, const ZozeZizaraTokenData& token, std::vector<PointElem>& points) {
    const RewardType kind = ZozeZizaraTable::GetRewardType(token.itemType);
    // A token without a reward type is a material, and its item type serves as the material's id.
    // Other tokens are taken from the player's points, and the changes go into the reply.
    if (kind == RewardType::None) {
        player.team->inventory.takeMaterial(static_cast<int32_t>(token.itemType), token.count);
    } else {
        player.team->reducePoint(kind, token.count, points);
    }
}

void rollDice(Player& player, const EventGameZozeZizaraRollDice& request,
              EventGameZozeZizaraRollDice::Result& reply) {
    EventGames::needField(player);
    const auto event = EventGames::findActive(player, request.eventId, EventDataType::EventGame_ZozeZizara);
    const auto row = LiveEvents::rowOf(player, *event);
    BoardGameProgress game(*event, *row);
    // A due reward blocks further rolls until takeLapReward has ended the lap.
    require(!game.GetIsRewardPhase(), "boardgame.reward");
    require(game.IsNotOverMaxCount(), "boardgame.tomorrow");
    const ZozeZizaraTokenData& token = *game.GetCurrentTokenData();
    require(BoardGameProgress::isPayable(token, *player.team), "boardgame.price");
    pay(player, token, reply.points.edit());
    // The upper bound is exclusive, so this gives 1 to 6.
    reply.diceNum = MersenneTwister::instance.Next(1, faces + 1);
    game.SaveCurrentPlayCount(game.GetCurrentPlayCount() + 1);
    game.HandleMoveCount(reply.diceNum);
}

void takeLapReward(Player& player, const EventGameZozeZizaraRewardReceived& request,
                   EventGameZozeZizaraRewardReceived::Result& reply) {
    EventGames::needField(player);
    const auto event = EventGames::findBegun(player, request.eventId, EventDataType::EventGame_ZozeZizara);
    const auto row = LiveEvents::rowOf(player, *event);
    BoardGameProgress game(*event, *row);
    require(game.GetIsRewardPhase(), "event.notyet");
    // The reward is worked out before endLap, which closes the lap it belongs to. Moves left over
    // from the last roll are then walked in the new lap.
    EventGames::give(player, game.lapReward(player.team->Id()));
    reply.leftMoveCount = game.endLap();
    game.HandleMoveCount(reply.leftMoveCount);
}

// What he has rolled so far, also in a lap that he has not ended: he has paid for it.
std::shared_ptr<RewardInfo> leftOnBoard(Player& player, const Leftovers::Event& event,
                                        const Leftovers::Row& row) {
    BoardGameProgress game(*event, *row);
    auto reward = game.lapReward(player.team->Id());
    game.HandleMoveCount(game.endLap());
    return reward;
}

const Answers boardGames(rollDice, takeLapReward);
const Leftovers lapRewards(EventDataType::EventGame_ZozeZizara, leftOnBoard);

} // namespace
} // namespace game
