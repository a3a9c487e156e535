// Players pay a ticket for a look at the cards, and may risk what they have drawn.
#include <algorithm>
#include <numeric>
#include <utility>

#include "core/random/MersenneTwister.h"
#include "data/events/RandomPickTable.h"
#include "data/framework/Data.h"
#include "messages/eventgames/RandomPick.h"
#include "records/team/items/MaterialSchema.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/events/EventGames.h"
#include "server/subjects/events/LiveEvents.h"
#include "state/events/DailyPlays.h"
#include "state/events/EventGameHandlerRandomPickBase.h"
#include "state/rewards/RewardInfo.h"

namespace game {
namespace {

using namespace NetMsg;

// Plays a card game in which a ticket buys one draw, and a drawn card can be risked for a larger
// amount. CardTable wraps the player's row of the event and moves it between phases: enter deals,
// draw wins or loses, prepare puts a won card at risk, and takeCard pays it out through settle.
// Each request builds its own table, so nothing lasts in memory between them. A table that is left
// early still yields its card or the ticket.
constexpr const char* refusal = "event.notyet";
constexpr auto cardGame = EventDataType::EventGame_RandomPick;

// A player at the table. Everything is kept in his row of the event, so it outlives pauses and restarts of
// the server.
class CardTable {
public:
    // Saved in the row as numbers, so reordering these would change the meaning of rows already
    // stored.
    enum class Phase : int32_t {
        Away,
        Dealt,  // he has paid, and may draw
        Won,    // a card is his
        Risked, // he looks for it among others
    };

    // Accepts events that findBegun finds, so a started game can be finished; enter asks
    // findActive instead. Leftovers bring their own event and row.
    CardTable(Player& player, uint64_t eventId)
        : CardTable(player, EventGames::findBegun(player, eventId, cardGame)) {}
    CardTable(Player& player, const std::shared_ptr<EventDataInfo>& event)
        : CardTable(player, event, LiveEvents::rowOf(player, *event)) {}
    CardTable(Player& player, const std::shared_ptr<EventDataInfo>& event,
              std::shared_ptr<EventDataSchema> row)
        : player_(player), row_(std::move(row)), plays_(*row_, Plays, Day) {
        EventGameHandlerRandomPickBase cards;
        cards.Init(event, 0);
        cards.TryGetItemIds(items);
        // Keeps won() a valid index for the functions below. If the event now has 4 items and the
        // row says 4, the table is cleared. Without items even 0 is out of range, so it is cleared
        // every time.
        if (std::cmp_greater_equal(won(), items.size())) go(Phase::Away, 0, 0); // the event has changed
    }

    static const RandomPickData& rules() { return Data::LoadedTable<RandomPickTable>().randomPickData; }
    std::vector<int32_t> items; // that the cards hold

    Phase phase() const { return Phase{at(Now)}; }
    int32_t plays() const { return plays_.count(); }
    int32_t risks() const { return at(Risks); }
    int32_t won() const { return at(Won); } // which of the items
    int32_t tickets() const { return player_.team->inventory.countMaterial(rules().GetTicketId()); }
    // A maximum of 0 or less means no limit.
    bool isFull() const { return rules().maxPlayCount > 0 && plays() >= rules().maxPlayCount; }

    // What the player gets when he leaves: the card that he has drawn, or else his ticket back. Null for
    // nothing.
    std::shared_ptr<RewardInfo> left() const {
        if (phase() == Phase::Away) return nullptr;
        const bool hasDrawn = phase() != Phase::Dealt;
        const int32_t item = hasDrawn ? items.at(static_cast<std::size_t>(won())) : rules().GetTicketId();
        auto reward = std::make_shared<RewardInfo>();
        reward->materials.edit().push_back(
            std::make_shared<MaterialSchema>(player_.team->Id(), item, hasDrawn ? amount() : 1));
        return reward;
    }
    // Gives him that. False when it was no card.
    bool settle() {
        // The reward and hasDrawn are taken first, because both depend on the phase that is then
        // set to Away. With Away set, a second call finds nothing to give.
        const auto reward = left();
        if (!reward) return false;
        const bool hasDrawn = phase() != Phase::Dealt;
        // A returned ticket also gives back the play it had used, but never below 0.
        if (!hasDrawn) plays_.set(std::max(plays() - 1, 0));
        set(Now, static_cast<int32_t>(Phase::Away));
        (hasDrawn ? EventGames::give : EventGames::giveBack)(player_, reward);
        return hasDrawn;
    }
    // Checks nothing itself: the caller must have made sure of a ticket and a free play, and have
    // settled the game before.
    void enter() {
        player_.team->inventory.takeMaterial(rules().GetTicketId(), 1);
        plays_.set(plays() + 1);
        go(Phase::Dealt, 0, 0);
    }
    void go(Phase phase, int32_t risks, int32_t won) {
        set(Now, static_cast<int32_t>(phase));
        set(Risks, risks);
        set(Won, won);
    }
    int32_t amount() const { // of the item. What he risks and has not looked for yet is not lost
        // With a multiplier of 2 and 2 risks, a won card is worth 4. While the second risk is
        // still open it is worth 2, as after the first.
        const int32_t times = phase() == Phase::Risked ? risks() - 1 : risks();
        int32_t amount = 1;
        // A multiplier below 1 counts as 1, so a risk cannot shrink the amount.
        for (int32_t i = 0; i < times; ++i) amount *= std::max(rules().multiplier, 1);
        return amount;
    }
    int32_t cardCount() const {
        return phase() == Phase::Risked ? EventGameHandlerRandomPickBase::cardsAtRisk(items.size())
                                        : static_cast<int32_t>(items.size());
    }

private:
    // Which of the row's numbers are what.
    enum Position : int32_t { Plays, Day, Now, Risks, Won };
    // Position is the layout of the saved row. New numbers belong at its end, or stored rows would
    // be read wrongly.
    int32_t at(Position pos) const { return row_->getProgressByPos(pos); }
    void set(Position pos, int32_t value) { row_->setProgressByPos(pos, value, false); }

    Player& player_;
    // Must stay declared before plays_, which is built from it; members are initialized in the
    // order of their declaration.
    const std::shared_ptr<EventDataSchema> row_;
    DailyPlays plays_;
};
using Phase = CardTable::Phase;

void tellTickets(Player& player, const NetMsg::RandomPickTicketInfo& request,
                 NetMsg::RandomPickTicketInfo::Result& reply) {
    CardTable table(player, request.eventId);
    // In battle the player has left the table, so the game is settled. Elsewhere this request
    // gives nothing out. The counts are read afterwards, because a returned ticket changes both of
    // them.
    if (player.battle) reply.IsRewardRemain = table.settle();
    reply.chrPlayCount = table.plays();
    reply.remainTickets = table.tickets();
}

void enter(Player& player, const RandomPickEnter& request, RandomPickEnter::Result& reply) {
    EventGames::needField(player);
    CardTable table(player, EventGames::findActive(player, request.eventId, cardGame));
    require(!table.items.empty(), refusal);
    // Ends an earlier game first. Its ticket and play, if given back, then count in the checks
    // that follow.
    table.settle();
    reply.isReachedMaxPlayCount = table.isFull();
    // Without a free play or a ticket nothing is charged, and result is not set.
    if (reply.isReachedMaxPlayCount || table.tickets() < 1) return;
    table.enter();
    reply.result = true;
}

void prepare(Player& player, const RandomPickPrepare& request, RandomPickPrepare::Result& reply) {
    EventGames::needField(player);
    CardTable table(player, request.eventId);
    require(table.phase() != Phase::Away, refusal);
    // Only a won card starts a new risk. Asking again while Dealt or Risked just repeats the
    // numbers, so a repeated request does not raise the risks.
    if (table.phase() == Phase::Won) {
        require(table.risks() < CardTable::rules().maxDoubleChances, refusal);
        table.go(Phase::Risked, table.risks() + 1, table.won());
    }
    reply.doubleChanceCount = table.risks();
    reply.requiredCardCount = table.cardCount();
}

// Which cards lie there. Among those at risk is always the player's own.
std::vector<int32_t> shuffle(const CardTable& table) {
    MersenneTwister& random = MersenneTwister::instance;
    std::vector<int32_t> cards(table.items.size());
    std::iota(cards.begin(), cards.end(), 0);
    // Puts the player's card in front, where cutting the list cannot remove it. With 5 items and
    // card 3 won, 0 1 2 3 4 becomes 3 1 2 0 4.
    if (table.phase() == Phase::Risked)
        std::swap(cards.front(), cards[static_cast<std::size_t>(table.won())]);
    const auto mix = [&](std::size_t from, std::size_t to) {
        // Shuffles the places from `from` up to but not including `to`, swapping each with itself
        // or an earlier one in that range.
        for (std::size_t i = to; i > from + 1; --i) {
            const auto other = random.Next(static_cast<int32_t>(from), static_cast<int32_t>(i));
            std::swap(cards[i - 1], cards[static_cast<std::size_t>(other)]);
        }
    };
    // At risk the front card stays put while the others are mixed, so that chance decides which of
    // them remain after the cut.
    mix(table.phase() == Phase::Risked ? 1 : 0, cards.size());
    cards.resize(static_cast<std::size_t>(table.cardCount()));
    // The second mix moves the player's card away from the front, where it would be easy to find.
    mix(0, cards.size());
    return cards;
}

void draw(Player& player, const RandomPickPlay& request, RandomPickPlay::Result& reply) {
    CardTable table(player, request.eventId);
    const bool mayDraw = table.phase() == Phase::Dealt || table.phase() == Phase::Risked;
    // The number of cards depends on the phase, so an index valid in the first draw may be refused
    // at risk.
    require(mayDraw && request.selectedIdx >= 0 && request.selectedIdx < table.cardCount(), refusal);
    const std::vector<int32_t> cards = shuffle(table);
    const int32_t drawn = cards[static_cast<std::size_t>(request.selectedIdx)];
    // The first draw cannot lose. At risk only the player's own card wins.
    const bool isLost = table.phase() == Phase::Risked && drawn != table.won();
    // A win keeps the number of risks, which sets the amount. A loss goes to Away, so nothing is
    // left to settle.
    table.go(isLost ? Phase::Away : Phase::Won, isLost ? 0 : table.risks(), drawn);
    reply.shuffledIndice = cards;
}

void takeCard(Player& player, const RandomPickReward& request, RandomPickReward::Result& reply) {
    EventGames::needField(player);
    CardTable table(player, request.eventId);
    // Here selectedIdx names the item won, not a place on the table as in draw. A request that
    // does not match changes nothing.
    if (table.phase() != Phase::Won || table.won() != request.selectedIdx) return;
    reply.rewardId = table.items[static_cast<std::size_t>(table.won())];
    reply.rewardAmount = table.amount();
    reply.result = table.settle();
}

std::shared_ptr<RewardInfo> leftOnTable(Player& player, const Leftovers::Event& event,
                                        const Leftovers::Row& row) {
    CardTable table(player, event, row);
    // Read before the table is cleared, as left() depends on the phase. Unlike settle, this
    // returns the reward to its caller instead of giving it.
    auto reward = table.left();
    table.go(Phase::Away, 0, 0);
    return reward;
}

const Answers cardGames(tellTickets, enter, prepare, draw, takeCard);
const Leftovers cards(cardGame, leftOnTable);

} // namespace
} // namespace game
