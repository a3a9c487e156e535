#pragma once

#include <cstdint>
#include <deque>
#include <string>

#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"

namespace game {

class NoticeInfoScheme;

// What the operators have to say runs across the screen, one message after the other. It hides when nothing
// waits.
class NoticeDirectMsg : public Component {
public:
    Ref<Rect> scrollArea;
    Ref<Label> targetMsg;
    uint32_t scrollTime = 10; // seconds from one end of the area to the other
    int32_t maxCount = 100;   // the most that a notice can be repeated
    uint32_t repeatTerm = 10; // seconds between two messages

    void setDirectMsgData(const std::string& directMsg);
    // Shows the notice as often as it says, before all plain texts. Does nothing while it still waits.
    void setDirectMsgData(const NoticeInfoScheme& noticeInfo);
    void removeWaiting(uint64_t directMsgId); // there is a newer text
    // Takes back a notice that was withdrawn. Another one that is shown runs on.
    void removeDirectMsg(uint64_t directMsgId);
    void Close(); // what waits comes with the next one

    void onFrame() override;
    COMPONENT

private:
    struct Message {
        uint64_t notice; // its uid, 0 for a plain text
        std::string text;
    };
    enum class DirectMsgShowSeq { WaitData, ShowMsg, ShowPeriod };

    void begin();
    bool startDirectMsg();
    void scroll(float time);

    std::deque<Message> outputList_;
    uint64_t shownNotice_ = 0;
    DirectMsgShowSeq curShowSeq_ = DirectMsgShowSeq::WaitData;
    float remainDistance_ = 0;
    float repeatRemainTime_ = 0;
};

} // namespace game
