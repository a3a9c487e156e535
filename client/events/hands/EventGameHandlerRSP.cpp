/*
 * Finds the hand game that an NPC offers and answers from its table row what a try costs and how
 * many a day has. Without a row there is no price, no try and no NPC. The tries of the day lie in
 * the event's row of the account, which is fetched anew for each question. They change when the
 * server's reply to a try arrives: played then takes the price, raises the count and tells the
 * listeners.
 */
#include "client/events/hands/EventGameHandlerRSP.h"

#include <algorithm>

#include "client/events/games/EventGames.h"
#include "client/events/hands/RSPWindow.h"
#include "client/net/Replies.h"
#include "client/news/NotifierManager.h"
#include "client/news/events/EventGameManager.h"
#include "client/ui/windows/WindowManager.h"
#include "data/events/EventGameRSPTable.h"
#include "data/framework/Data.h"
#include "messages/eventgames/RockPaperScissors.h"
#include "state/events/HandGameProgress.h"
#include "state/purse/Payment.h"

namespace game {

static const EventGameManager::Handles<EventGameHandlerRSP> handles(EventDataType::EventGame_RSP);

static std::shared_ptr<EventGameHandlerRSP> find(uint64_t eventId) {
    const auto* const games = EventGameManager::Instance.get();
    return games ? games->FindEventGame<EventGameHandlerRSP>(eventId) : nullptr;
}

std::shared_ptr<EventGameHandlerRSP> EventGameHandlerRSP::findFor(const std::string& npcId) {
    const auto* const games = EventGameManager::Instance.get();
    if (!games) return nullptr;
    for (const auto& event : games->FindActivatedEventInfoList(EventDataType::EventGame_RSP)) {
        // The list holds plain event data; the handler that knows the NPCs is looked up by the
        // event's id and may be missing.
        auto game = find(event->eventId);
        if (game && game->IsEventActiveNpc(npcId)) return game;
    }
    return nullptr;
}

const EventRSPInfo* EventGameHandlerRSP::rules() const {
    const auto* const table = Data::EventGameRSPTable();
    // The event's checkValue picks the row, so several events can share one set of rules.
    return table ? table->GetRSPInfo(info->checkValue) : nullptr;
}

bool EventGameHandlerRSP::IsEventActiveNpc(const std::string& npcId) const {
    const EventRSPInfo* const row = rules();
    return row && std::ranges::count(row->activeNPCIds, npcId) > 0;
}

const StorePriceInfo* EventGameHandlerRSP::GetMinigamePrice() const {
    const EventRSPInfo* const row = rules();
    return row && row->priceInfo.present() ? &row->priceInfo.get() : nullptr;
}

int32_t EventGameHandlerRSP::GetMaxTryCount() const {
    const EventRSPInfo* const row = rules();
    return row ? row->maxTryCount : 0;
}

DailyPlays EventGameHandlerRSP::tries() const {
    return {EventGames::rowOf(*this), HandGameProgress::Tries, HandGameProgress::Day};
}
void EventGameHandlerRSP::UpdateTryCount(int32_t count) {
    // A reply that comes late cannot lower the count: after 3, a 2 is ignored.
    if (count > GetTryCount()) tries().set(count);
}

const char* EventGameHandlerRSP::lastTry() const {
    // A won try also ends up in the default, so this is to be asked only when there was no prize.
    switch (EventGames::rowOf(*this).getProgressByPos(HandGameProgress::LastTry)) {
        case HandGameProgress::Lost:
            return "lost";
        case HandGameProgress::Drawn:
            return "draw";
        default:
            return "notwon"; // some servers do not tell
    }
}

void EventGameHandlerRSP::OpenUI() {
    const EventRSPInfo* const row = rules();
    // The window takes the id of an NPC and not of the event, and finds the game again by findFor.
    // The first NPC of the row stands for all of them.
    if (row && !row->activeNPCIds.empty())
        WindowManager::open<RSPWindow>(false, std::string(row->activeNPCIds.front()));
}

int32_t EventGameHandlerRSP::waiting() const {
    // The comparison turns into 1 or 0. A game without tries never waits.
    return GetMaxTryCount() > 0 && GetTryCount() == 0;
}

// --- What a try has taken ---

static void played(TeamInfo& mine, const NetMsg::Minigame_RSP& asked,
                   const NetMsg::Minigame_RSP::Result& reply) {
    const auto game = find(asked.eventId);
    // A try that was not paid for costs nothing here and does not count.
    if (!game || reply.payResult != BuyItemResultType::Ok) return;
    if (const StorePriceInfo* const price = game->GetMinigamePrice()) Payment::payMaterial(mine, *price, 1);
    game->UpdateTryCount(reply.tryCount);
    // Comes last, so that whoever hears of it reads the new count and the new purse.
    NotifierManager::Notify(NotifyType::EventData);
}
static const Replies hands(played);

} // namespace game
