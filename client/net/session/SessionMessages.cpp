/*
 * Turns messages from the game server into changes of the selected character and of the client's
 * stores. onStart subscribes the handlers; after that each message runs one of them, which writes
 * into the session's TeamInfo or hands the data to a store. The handlers share nothing but the
 * session and do not call each other. Those that change values an open window may show end by
 * invalidating the windows.
 */
#include "client/net/session/SessionMessages.h"

#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/net/stores/SystemBuffStore.h"
#include "client/news/HarvestManager.h"
#include "client/news/LocalSystemMsgs.h"
#include "client/news/SystemMsgStore.h"
#include "client/ui/toasts/Toast.h"
#include "client/ui/windows/WindowManager.h"
#include "core/log/Logger.h"
#include "core/time/TimeUtil.h"
#include "records/guild/AvatarGuildSchema.h"
#include "records/team/items/ItemSchema.h"
#include "state/rewards/RewardInfo.h"
#include "state/rewards/RewardInfoUtil.h"

namespace game {

// GameClient must exist by the time this runs; without it none of the handlers is subscribed.
void SessionMessages::onStart() {
    GameClient* client = GameClient::Instance;
    if (!client) return;
    client->SubscribePacket(this, &SessionMessages::onFatigue, true);
    client->SubscribePacket(this, &SessionMessages::onTicketUsed, true);
    client->SubscribePacket(this, &SessionMessages::onTicketsChanged, true);
    client->SubscribePacket(this, &SessionMessages::onSystemBuff, true);
    client->SubscribePacket(this, &SessionMessages::onHarvestCooltimes, true);
    client->SubscribePacket(this, &SessionMessages::onItemsUpdated, true);
    client->SubscribePacket(this, &SessionMessages::onPvpState, true);
    client->SubscribePacket(this, &SessionMessages::onCheatReward, true);
}

void SessionMessages::onFatigue(const NetMsg::FatigueNotify& fatigue) {
    Session* session = Session::instance();
    // Before a character is selected and after Logout teamInfo is null, so a message that comes
    // then is dropped.
    if (!session->IsReady()) return;
    session->teamInfo->team.battleFatigue = fatigue.battleFatigue;
    session->teamInfo->team.resrcFatigue = fatigue.resrcFatigue;
    session->battleFatigueSpeed = fatigue.battleFatigueSpeed;
    session->resrcFatigueSpeed = fatigue.resrcFatigueSpeed;
    WindowManager::Invalidate();
}

void SessionMessages::onTicketUsed(const NetMsg::DungeonTicketUsedNotify& used) {
    Logger::Log("DungeonTicketUsedNotify");
    TeamInfo* team = Session::getTeamInfo();
    // The message gives only the kind of ticket, so the count goes down here by one for each
    // message.
    if (team) team->inventory.takeMaterial(static_cast<int32_t>(used.itemType), 1);
}

void SessionMessages::onTicketsChanged(const NetMsg::TicketUsedNotify& changed) {
    TeamInfo* const team = Session::getTeamInfo();
    if (!team || !changed.ticket) return;
    team->SetTicket(changed.ticket);
    WindowManager::Invalidate();
}

void SessionMessages::onSystemBuff(const NetMsg::SystemBuffNotify& notify) {
    Session::GetSystemBuffStore()->Add(notify.add, notify.stateType, notify.buffs);
}

void SessionMessages::onHarvestCooltimes(const NetMsg::HarvestCooltimesNotify& notify) {
    HarvestManager::setCooltimes(notify.cooltimes.get());
}

void SessionMessages::onItemsUpdated(const NetMsg::ItemUpdatedNotify& updated) {
    TeamInfo* const team = Session::getTeamInfo();
    if (!team) return;
    bool breaks = false;
    for (const auto& item : updated.items) {
        if (!item) continue;
        const auto before = team->inventory.findItem(item->Id);
        // Has to be read before setItem, while the inventory still has the old state. Only a
        // change from whole to broken counts: an item that was broken already, or that the
        // character did not have, raises no toast.
        breaks |= before && !before->broken() && item->broken();
        team->inventory.setItem(*item);
    }
    // Once for the whole message, when all items are in, so listeners do not see half of an
    // update. Two items breaking together likewise give one toast.
    Session::fireInventoryModified();
    WindowManager::Invalidate();
    if (breaks) Toast::ShowMsg(Toast::Key("resourcedungeon.break"));
}

void SessionMessages::onPvpState(const NetMsg::PvpStateNotify& notify) {
    if (!notify.killer || !notify.victim) return;
    Logger::Info(
        format("PvpStateNotify killer:{0}, victim:{1}", notify.killer->teamName, notify.victim->teamName));
    PvpSystemMsgStore::Add(std::make_shared<LocalPvpLog>(notify.killer, notify.victim), notify.pkDeathTime);
    // The message can be about other players. The death count and time belong to the victim, so
    // they are taken over only when that is this character.
    if (notify.victim->teamId == Session::teamId()) {
        Session::instance()->SetPkDeath(notify.pkDeathCount, notify.pkDeathTime);
    }
    if (TeamInfo* const team = Session::getTeamInfo()) {
        // Kept for every reported kill, whoever took part, and stamped with the time of arrival;
        // the log entry above uses the time in the message.
        const TeamInfo::PvpInfo kill{notify.killer, notify.victim, TimeUtil::GetCurrentUSec()};
        team->addPvpInfo(std::make_shared<TeamInfo::PvpInfo>(kill));
    }
}

// What developers gave themselves.
void SessionMessages::onCheatReward(const NetMsg::CheatReward::Result& cheat) {
    Logger::Log("CheatReward.Result");
    // Null entries are fine, as applyReward returns them untouched. The statistic is written once
    // for the whole list, after the last reward.
    for (const auto& reward : cheat.rewards) Session::instance()->applyReward(reward.get());
    if (!cheat.rewards.empty()) RewardInfoUtil::WriteRewardStatistic(cheat.rewards.get());
}

} // namespace game
