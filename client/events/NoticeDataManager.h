#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "messages/party/Notices.h"

namespace game {

class NoticeDirectMsg;

// Shows what the operators announce, each time when it is due.
class NoticeDataManager : public ModuleBase<NoticeDataManager> {
public:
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

    Ref<NoticeDirectMsg> directMsgUI_;
    std::vector<Notice_DirectMsgInfo> directMsgList_;
};

} // namespace game
