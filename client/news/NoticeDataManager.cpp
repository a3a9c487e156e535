/*
 * Keeps the operators' notices and events for listing, and shows announcements when they are due.
 * The server's list and its single messages both feed registerDirectMsg, which schedules repeated
 * announcements in directMsgList_; onFrame shows them and works out their next time. Notices and
 * events go into notices_ instead, with the uids already read stored in the device preferences.
 * DoInit must run first, as it loads those marks, creates the window and subscribes to the
 * messages.
 */
#include "client/news/NoticeDataManager.h"

#include <algorithm>

#include "client/app/helpers/LoadUI.h"
#include "client/net/GameClient.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "client/news/NoticeDirectMsg.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeUtil.h"
#include "engine/device/Preferences.h"

namespace game {

Routine NoticeDataManager::DoInit(TaskToken) {
    loadReadInfo();
    directMsgUI_ =
        LoadUI<NoticeDirectMsg>("Ui/Prefabs/NoticeDirectMsgUI"); // below this it would have no size
    if (directMsgUI_) {
        // The window must survive scene changes because this module holds it throughout, until
        // DoRelease destroys it.
        directMsgUI_->object()->keepAcrossScenes();
        directMsgUI_->Close();
    }
    if (GameClient* const client = GameClient::Instance) {
        client->SubscribePacket(this, &NoticeDataManager::onDirectMsg, true);
        client->SubscribePacket(this, &NoticeDataManager::onDeleteMsg, true);
    }
    co_return;
}
void NoticeDataManager::DoRelease() {
    if (directMsgUI_) directMsgUI_->object()->destroy();
}

// --- Notices and events ---

void NoticeDataManager::reqNoticesList(std::function<void()> processEnd) {
    // The answer may come after this module is gone, so the callback holds a Ref and checks it. In
    // that case processEnd does not run either.
    const auto answered = [self = Ref(this), processEnd](const NetMsg::GetNoticeList::Result& reply) {
        if (!self) return;
        self->takeList(reply.infolist);
        if (processEnd) processEnd();
    };
    NetMsgExtension::RequestWithLock(NetMsg::GetNoticeList(), answered);
}

// Read marks of what is no longer listed are forgotten.
void NoticeDataManager::takeList(const List<std::shared_ptr<NoticeInfoScheme>>& notices) {
    notices_.clear();
    HashSet<uint64_t> listed;
    for (const auto& each : notices) {
        if (!each) continue;
        listed.add(each->uid);
        if (each->isDirectMsg()) {
            // Passing false only schedules the announcement, so fetching the list does not itself
            // show one.
            registerDirectMsg(each, false);
        } else {
            notices_[each->uid] = each;
        }
    }
    // Walks over a copy, because removing from the set that is being iterated would upset the
    // loop.
    for (const uint64_t uid : HashSet(readChecks_)) {
        if (!listed.contains(uid)) readChecks_.remove(uid);
    }
    saveReadInfo();
}

std::vector<std::shared_ptr<NoticeInfoScheme>> NoticeDataManager::getAbleNoticeInfoList(
    NoticeDataType type) const {
    const NoticeType wanted = type == NoticeDataType::Notice ? NoticeType::Notice
                              : type == NoticeDataType::Event
                                  ? NoticeType::Event
                                  : NoticeType::DirectMsg; // those are never listed
    const uint32_t now = TimeUtil::GetCurrentUSec();
    std::vector<std::shared_ptr<NoticeInfoScheme>> found;
    for (const auto& [uid, notice] : notices_) {
        // Both ends count: a notice is still listed in the very second of its endTime.
        const bool isNow = notice->startTime <= now && now <= notice->endTime;
        if (isNow && notice->type == wanted) found.push_back(notice);
    }
    return found;
}
std::shared_ptr<NoticeInfoScheme> NoticeDataManager::getNoticeInfo(uint64_t infoId) const {
    const auto* const known = notices_.find(infoId);
    return known ? *known : nullptr;
}

static constexpr const char* readInfoKey = "NoticeEventReadInfo";

void NoticeDataManager::setReadNoticeEvent(uint64_t infoId) {
    // add reports whether the uid is new, so reading a notice again writes nothing.
    if (readChecks_.add(infoId)) saveReadInfo();
}
void NoticeDataManager::loadReadInfo() {
    readChecks_.clear();
    const std::string all = Preferences::text(readInfoKey);
    for (const std::string_view each : split(all, ';')) {
        uint64_t uid = 0;
        // Parts that are not numbers are skipped, so damaged text costs only those marks.
        if (tryParse(each, uid)) readChecks_.add(uid);
    }
}
void NoticeDataManager::saveReadInfo() const {
    std::string all;
    for (const uint64_t uid : readChecks_) all += (all.empty() ? "" : ";") + toText(uid);
    Preferences::set(readInfoKey, all);
    Preferences::save();
}

// --- Announcements ---

void NoticeDataManager::registerDirectMsgImmediately(const std::string& msg) {
    if (directMsgUI_) directMsgUI_->setDirectMsgData(msg);
}

// When the notice is shown next; 0 for never. It is shown a second after it begins, and then at regular times
// until it ends.
static uint32_t calculateNextTime(const NoticeInfoScheme& notice) {
    const uint32_t now = TimeUtil::GetCurrentUSec();
    if (notice.repeatTerm == 0 || notice.endTime <= notice.startTime || notice.endTime < now) return 0;
    // Computed in 64 bits so that adding a term near the upper limit cannot wrap around.
    // repeatTerm is in minutes, the times in seconds.
    const uint64_t first = uint64_t{notice.startTime} + 1, step = uint64_t{notice.repeatTerm} * 60;
    // Rounds up to the next regular time. With a start of 1000 and a term of 10, first is 1001 and
    // step 600: at 1500 this gives 1001 + 1098 / 600 * 600 = 1601, and at exactly 1601 it gives
    // 1601 again. If the end is 1600, the result is 0.
    const uint64_t next = now <= first ? first : first + (now - first + step - 1) / step * step;
    return next <= notice.endTime ? static_cast<uint32_t>(next) : 0;
}

void NoticeDataManager::registerDirectMsg(const std::shared_ptr<NoticeInfoScheme>& notice, bool forcedStart) {
    const auto known =
        std::ranges::find(directMsgList_, notice->uid, [](const auto& each) { return each.noticeInfo->uid; });
    // A known uid gets the new text and a fresh time, and forcedStart has no effect on it. The
    // notice must not be null; both callers check that.
    if (known != directMsgList_.end()) {
        *known = {notice, calculateNextTime(*notice)};
        return;
    }
    // One without a term is not kept, so it can only appear through the forced start below.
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
        // Waits until the time has passed, not just arrived. At 1601 itself calculateNextTime
        // would return 1601 again and the notice would show twice; at 1602 it returns 2201.
        if (nextTime == 0 || nextTime >= now) continue;
        directMsgUI_->setDirectMsgData(*notice);
        nextTime = calculateNextTime(*notice);
    }
    // Finished entries go only after the loop, since erasing inside it would invalidate the
    // iteration.
    std::erase_if(directMsgList_, [](const auto& each) { return each.nextTime == 0; });
}

// --- From the server ---

// A new text takes the place of the one that still waits. What is shown goes on.
void NoticeDataManager::onDirectMsg(const NetMsg::Notice_DirectMsg& message) {
    if (!Session::getTeamInfo() || !message.noticeInfo) return;
    // Must come before registerDirectMsg, which may hand the window a text with this same uid that
    // would then be removed at once.
    if (directMsgUI_) directMsgUI_->removeWaiting(message.noticeInfo->uid);
    registerDirectMsg(message.noticeInfo, true);
    // A uid that is now an announcement must no longer be listed as a notice or event.
    notices_.remove(message.noticeInfo->uid);
}
void NoticeDataManager::onDeleteMsg(const NetMsg::Notice_DeleteMsg& message) {
    if (!Session::getTeamInfo()) return;
    // The uid alone does not tell what it belonged to, so it is taken out of the schedule, the
    // list and the window alike.
    unregisterDirectMsg(message.uid);
    notices_.remove(message.uid);
    if (directMsgUI_) directMsgUI_->removeDirectMsg(message.uid);
}

} // namespace game
