/*
 * Finds the event that a game's request is about, gives prizes, returns what was paid, and mails
 * what a game still owes after its event has ended. For the last, Leftovers keeps one function for
 * each kind of event, which send calls.
 */
#include "server/subjects/events/EventGames.h"

#include "messages/battle/Deaths.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "server/subjects/Earnings.h"
#include "server/subjects/events/LiveEvents.h"
#include "server/subjects/social/Mailbox.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoUtil.h"
#include "sync/SynchronizerMem.h"

namespace game {

std::shared_ptr<EventDataInfo> EventGames::findActive(const Player& player, uint64_t eventId,
                                                      EventDataType type) {
    auto event = findBegun(player, eventId, type);
    require(event->isActivated(TimeUtil::GetCurrentUSec()), "event.over");
    return event;
}
std::shared_ptr<EventDataInfo> EventGames::findBegun(const Player& player, uint64_t eventId,
                                                     EventDataType type) {
    auto event = LiveEvents::find(player, eventId);
    require(event->eventType == type, "event.over");
    return event;
}

void EventGames::needField(const Player& player) {
    require(player.battle != nullptr, "not_in_battlestate");
}

// Room comes first: if makeRoom throws, neither the message nor the prize is on its way.
void EventGames::give(Player& player, const std::shared_ptr<RewardInfo>& reward) {
    Earnings::makeRoom(player, *reward);
    NetMsg::RewardNotify news;
    news.reward = reward;
    player.pushLater(news);
    player.reward(reward.get());
}

// Unlike give, it makes no room and books straight to the team. The bag gets a clone, so that it
// does not share its rows with the message.
void EventGames::giveBack(Player& player, const std::shared_ptr<RewardInfo>& paid) {
    NetMsg::RewardNotify news;
    news.reward = paid;
    player.pushLater(news);
    player.team->applyReward(SynchronizerMem::Clone(*paid).get()); // the bag keeps the rows
}

// A static inside a function exists from the first call on, so Leftovers objects of other files
// can register in any order at the start.
std::map<EventDataType, Leftovers::Take>& Leftovers::all() {
    static std::map<EventDataType, Take> games;
    return games;
}

void Leftovers::send(Player& player, const Event& event, const Row& row) {
    const auto take = all().find(event->eventType);
    // A kind without a function is treated like one that owes nothing.
    const auto reward = take == all().end() ? nullptr : take->second(player, event, row);
    if (RewardInfoUtil::IsEmpty(reward.get(), RewardFlag::All)) return;
    const auto mail = Mailbox::write(player.team->Id(), MailType::EventReward);
    mail->msg = event->title;
    Mailbox::enclose(*mail, *reward);
    Mailbox::send(player.server, mail);
}

} // namespace game
