#include "client/net/session/SessionMessages.h"

#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/net/stores/FriendList.h"
#include "client/net/stores/SystemBuffStore.h"
#include "client/ui/windows/WindowManager.h"
#include "messages/character/Gathering.h"
#include "messages/friends/Friends.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/rooms/DungeonQueue.h"
#include "messages/tickets/SystemBuffNotify.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoUtil.h"

namespace game {

namespace {

void hear(Session& session, const NetMsg::FatigueNotify& fatigue) {
    session.teamInfo->team.battleFatigue = fatigue.battleFatigue;
    session.teamInfo->team.resrcFatigue = fatigue.resrcFatigue;
    session.battleFatigueSpeed = fatigue.battleFatigueSpeed;
    session.resrcFatigueSpeed = fatigue.resrcFatigueSpeed;
    WindowManager::Invalidate();
}

void hear(Session& session, const NetMsg::DungeonTicketUsedNotify& used) {
    session.teamInfo->inventory.removeMaterial(static_cast<int32_t>(used.itemType), 1);
}

void hear(Session& session, const NetMsg::FriendListAddNotify& added) {
    session.friendList->Add(added.friend_);
}

void hear(Session& session, const NetMsg::FriendListRemoveNotify& removed) {
    session.friendList->Remove(removed.friendId);
}

void hear(Session& session, const NetMsg::SystemBuffNotify& notify) {
    session.systemBuffStore->Add(notify.add, notify.stateType, notify.buffs);
}

// What developers gave themselves.
void hear(Session& session, const NetMsg::CheatReward::Result& cheat) {
    for (const auto& reward : cheat.rewards) session.applyReward(reward.get());
    if (!cheat.rewards.empty()) RewardInfoUtil::WriteRewardStatistic(cheat.rewards.get());
}

template <class... Messages>
void hearOneOf(Session& session, const NetMsgResult& message) {
    const auto isThis = [&]<class Message>(const Message* known) {
        return known && (hear(session, *known), true);
    };
    (isThis(dynamic_cast<const Messages*>(&message)) || ...);
}

} // namespace

void SessionMessages::onStart() {
    if (GameClient* client = GameClient::Instance) client->addReceiveFilter(this);
}

void SessionMessages::OnMsg(const NetMsgResult& message) {
    Session* session = Session::instance();
    if (!session || !session->IsReady()) return;
    hearOneOf<NetMsg::FatigueNotify, NetMsg::DungeonTicketUsedNotify, NetMsg::FriendListAddNotify,
              NetMsg::FriendListRemoveNotify, NetMsg::SystemBuffNotify, NetMsg::CheatReward::Result>(*session,
                                                                                                     message);
}

} // namespace game
