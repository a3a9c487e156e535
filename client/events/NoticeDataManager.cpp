/*
 * Keeps repeating notices and hands each to the message UI when it is due. Packets add, replace or
 * remove notices by uid; registerDirectMsg may show a new one at once, and onFrame shows those
 * whose time has passed. Both get the following time from calculateNextTime, where 0 means that
 * none is left, and onFrame drops such entries.
 */
#include "client/events/NoticeDataManager.h"

#include <algorithm>

#include "client/app/helpers/LoadUI.h"
#include "client/hud/notices/NoticeDirectMsg.h"
#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "core/time/TimeUtil.h"

namespace game {

Routine NoticeDataManager::DoInit(TaskToken) {
    directMsgUI_ = LoadUI<NoticeDirectMsg>("Ui/Prefabs/NoticeDirectMsgUI", object());
    if (directMsgUI_) directMsgUI_->Close();
    if (GameClient* const client = GameClient::Instance) {
        client->SubscribePacket(this, &NoticeDataManager::onDirectMsg, true);
        client->SubscribePacket(this, &NoticeDataManager::onDeleteMsg, true);
    }
    co_return;
}
void NoticeDataManager::DoRelease() {
    if (directMsgUI_) directMsgUI_->object()->destroy();
}

void NoticeDataManager::registerDirectMsgImmediately(const std::string& msg) {
    if (directMsgUI_) directMsgUI_->setDirectMsgData(msg);
}

// The first time from now on: a second after it begins, and then in steps until it ends.
static uint32_t calculateNextTime(const NoticeInfoScheme& notice) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    // A notice without a repeat, with an end not after its start, or with its end already past has
    // no next time. The first test also keeps the division below from a step of 0.
    if (notice.repeatTerm == 0 || notice.endTime <= notice.startTime || notice.endTime < now) return 0;
    // Worked out in 64 bits, so that neither the product nor the added steps overflow. The result
    // is cast back only if it is not past endTime, which itself has 32 bits.
    const uint64_t first = uint64_t{notice.startTime} + 1, step = uint64_t{notice.repeatTerm} * 60;
    // Rounds up to a whole step. With a start of 1000 and a term of 1, first is 1001 and step is
    // 60: at 1002 this gives 1001 + (1 + 59) / 60 * 60 = 1061, and at 1061 it gives 1061 itself.
    const uint64_t next = now <= first ? first : first + (now - first + step - 1) / step * step;
    return next <= notice.endTime ? static_cast<uint32_t>(next) : 0;
}

void NoticeDataManager::registerDirectMsg(const std::shared_ptr<NoticeInfoScheme>& notice, bool forcedStart) {
    const auto known =
        std::ranges::find(directMsgList_, notice->uid, [](const auto& each) { return each.noticeInfo->uid; });
    // A notice that is already kept gets the new content and time and is not shown from here. If
    // its new time is 0, it is left for onFrame to drop.
    if (known != directMsgList_.end()) {
        *known = {notice, calculateNextTime(*notice)};
        return;
    }
    if (notice->repeatTerm != 0) directMsgList_.push_back({notice, calculateNextTime(*notice)});
    const bool hasBegun = TimeUtil::GetCurrentUSec() >= notice->startTime;
    if (forcedStart && hasBegun && directMsgUI_) directMsgUI_->setDirectMsgData(*notice);
}
void NoticeDataManager::unregisterDirectMsg(uint64_t noticeId) {
    std::erase_if(directMsgList_, [=](const auto& each) { return each.noticeInfo->uid == noticeId; });
}

void NoticeDataManager::onFrame() {
    if (!directMsgUI_ || directMsgList_.empty()) return;
    const uint32_t now = TimeUtil::GetCurrentUSec();
    for (auto& [notice, nextTime] : directMsgList_) {
        // A notice waits until now is past its time, not just equal to it. calculateNextTime can
        // return now itself, so showing it at equality would give the same time again and repeat
        // the notice on every frame of that second.
        if (nextTime == 0 || nextTime >= now) continue;
        directMsgUI_->setDirectMsgData(*notice);
        nextTime = calculateNextTime(*notice);
    }
    // Erased after the loop, since erasing inside it would invalidate the loop's iterators.
    std::erase_if(directMsgList_, [](const auto& each) { return each.nextTime == 0; });
}

// --- From the server ---

// A new text takes the place of the one that still waits.
void NoticeDataManager::onDirectMsg(const NetMsg::Notice_DirectMsg& message) {
    if (!Session::getTeamInfo() || !message.noticeInfo) return;
    if (directMsgUI_) directMsgUI_->removeDirectMsg(message.noticeInfo->uid);
    registerDirectMsg(message.noticeInfo, true);
}
void NoticeDataManager::onDeleteMsg(const NetMsg::Notice_DeleteMsg& message) {
    if (!Session::getTeamInfo()) return;
    unregisterDirectMsg(message.uid);
    if (directMsgUI_) directMsgUI_->removeDirectMsg(message.uid);
}

} // namespace game
