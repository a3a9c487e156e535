#include "client/net/session/SessionMessages.h"

#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/net/stores/FriendList.h"
#include "client/net/stores/SystemBuffStore.h"
#include "client/ui/windows/WindowManager.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoUtil.h"

namespace game {

void SessionMessages::onStart() {
    GameClient* client = GameClient::Instance;
    if (!client) return;
    client->SubscribePacket(this, &SessionMessages::onFatigue, true);
    client->SubscribePacket(this, &SessionMessages::onTicketUsed, true);
    client->SubscribePacket(this, &SessionMessages::onFriendAdded, true);
    client->SubscribePacket(this, &SessionMessages::onFriendRemoved, true);
    client->SubscribePacket(this, &SessionMessages::onSystemBuff, true);
    client->SubscribePacket(this, &SessionMessages::onCheatReward, true);
}

void SessionMessages::onFatigue(const NetMsg::FatigueNotify& fatigue) {
    Session* session = Session::instance();
    if (!session->IsReady()) return;
    session->teamInfo->team.battleFatigue = fatigue.battleFatigue;
    session->teamInfo->team.resrcFatigue = fatigue.resrcFatigue;
    session->battleFatigueSpeed = fatigue.battleFatigueSpeed;
    session->resrcFatigueSpeed = fatigue.resrcFatigueSpeed;
    WindowManager::Invalidate();
}

void SessionMessages::onTicketUsed(const NetMsg::DungeonTicketUsedNotify& used) {
    TeamInfo* team = Session::getTeamInfo();
    if (team) team->inventory.removeMaterial(static_cast<int32_t>(used.itemType), 1);
}

void SessionMessages::onFriendAdded(const NetMsg::FriendListAddNotify& added) {
    Session::instance()->friendList->Add(added.friend_);
}

void SessionMessages::onFriendRemoved(const NetMsg::FriendListRemoveNotify& removed) {
    Session::instance()->friendList->Remove(removed.friendId);
}

void SessionMessages::onSystemBuff(const NetMsg::SystemBuffNotify& notify) {
    Session::instance()->systemBuffStore->Add(notify.add, notify.stateType, notify.buffs);
}

// What developers gave themselves.
void SessionMessages::onCheatReward(const NetMsg::CheatReward::Result& cheat) {
    for (const auto& reward : cheat.rewards) Session::instance()->applyReward(reward.get());
    if (!cheat.rewards.empty()) RewardInfoUtil::WriteRewardStatistic(cheat.rewards.get());
}

} // namespace game
