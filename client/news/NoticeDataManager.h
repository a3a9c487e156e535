#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "core/containers/Dictionary.h"
#include "core/containers/HashSet.h"
#include "messages/system/Notices.h"

namespace game {

class NoticeDirectMsg;

// What the operators tell: announcements, each shown when it is due, and the notices and events that
// NoticeEventWindow lists.
class NoticeDataManager : public ModuleBase<NoticeDataManager> {
public:
    GAME_NESTED_ENUM(NoticeDataType, DirectMsg, Notice, Event)

    // --- Notices and events, as the server last listed them ---
    void reqNoticesList(std::function<void()> processEnd); // which runs once the new list is here
    std::vector<std::shared_ptr<NoticeInfoScheme>> getAbleNoticeInfoList(NoticeDataType type) const; // of now
    std::shared_ptr<NoticeInfoScheme> getNoticeInfo(uint64_t infoId) const; // null for none

    // True for one that the player has read already. Kept on this device.
    bool isNewNoticeEvent(uint64_t infoId) const { return readChecks_.contains(infoId); }
    void setReadNoticeEvent(uint64_t infoId);

    // Whether they were shown by themselves since the start.
    bool isHaveSeenNotice() const { return hasSeenNotice_; }
    void showFirstNotice() { hasSeenNotice_ = true; }

    // --- Announcements ---
    void registerDirectMsgImmediately(const std::string& msg); // at once, and only once
    // One that comes again is kept for its next time. Without forcedStart nothing is shown before.
    void registerDirectMsg(const std::shared_ptr<NoticeInfoScheme>& notice, bool forcedStart);
    void unregisterDirectMsg(uint64_t noticeId);

    Routine DoInit(TaskToken) override;
    void DoRelease() override;
    void onFrame() override;

private:
    struct Notice_DirectMsgInfo {
        std::shared_ptr<NoticeInfoScheme> noticeInfo;
        uint32_t nextTime; // USec, 0 for never
    };

    void onDirectMsg(const NetMsg::Notice_DirectMsg& message);
    void onDeleteMsg(const NetMsg::Notice_DeleteMsg& message);
    void takeList(const List<std::shared_ptr<NoticeInfoScheme>>& notices);
    void loadReadInfo();
    void saveReadInfo() const;

    Ref<NoticeDirectMsg> directMsgUI_;
    std::vector<Notice_DirectMsgInfo> directMsgList_;
    Dictionary<uint64_t, std::shared_ptr<NoticeInfoScheme>> notices_; // by their uids
    HashSet<uint64_t> readChecks_;
    bool hasSeenNotice_ = false;
};

} // namespace game
