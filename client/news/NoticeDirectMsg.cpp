/*
 * Runs queued texts from right to left across an area. onFrame drives it through three states:
 * waiting for data, scrolling, and pausing between two messages. Both setDirectMsgData overloads
 * only queue their text and call begin, which starts scrolling at once when idle. startDirectMsg
 * takes the front entry off the queue, so a message on screen is no longer among those that wait.
 */
#include "client/news/NoticeDirectMsg.h"

#include <algorithm>

#include "client/assets/text/LocalData.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "records/notices/NoticeInfoScheme.h"

namespace game {

AUTHORED(NoticeDirectMsg, Component, scrollArea, targetMsg, scrollTime, maxCount, repeatTerm)

// --- What waits ---

void NoticeDirectMsg::setDirectMsgData(const std::string& directMsg) {
    outputList_.push_back({0, directMsg});
    begin();
}

void NoticeDirectMsg::setDirectMsgData(const NoticeInfoScheme& noticeInfo) {
    if (noticeInfo.title.empty() || noticeInfo.repeatCount == 0) return;
    // Looks only at what still waits, so a notice whose last copy is on screen can be queued
    // again.
    if (std::ranges::count(outputList_, noticeInfo.uid, &Message::notice)) return;
    const auto count = std::min<std::size_t>(noticeInfo.repeatCount, maxCount);
    // Inserting at the first plain text, or at the end, keeps notices in order of arrival: uids 7,
    // 7, 0 and two copies of 9 become 7, 7, 9, 9, 0.
    const auto firstPlain = std::ranges::find(outputList_, 0u, &Message::notice);
    outputList_.insert(firstPlain, count, {noticeInfo.uid, noticeInfo.title});
    begin();
}

void NoticeDirectMsg::begin() {
    object()->setActive(true);
    if (curShowSeq_ == DirectMsgShowSeq::WaitData) startDirectMsg();
}

void NoticeDirectMsg::removeWaiting(uint64_t directMsgId) {
    std::erase_if(outputList_, [=](const Message& each) { return each.notice == directMsgId; });
}
void NoticeDirectMsg::removeDirectMsg(uint64_t directMsgId) {
    removeWaiting(directMsgId);
    const bool showsAnother = curShowSeq_ == DirectMsgShowSeq::ShowMsg && shownNotice_ != directMsgId;
    if (outputList_.empty() && !showsAnother) Close();
}

void NoticeDirectMsg::Close() {
    curShowSeq_ = DirectMsgShowSeq::WaitData;
    object()->setActive(false);
}

// --- What is shown ---

// Lets the message come from the right.
bool NoticeDirectMsg::startDirectMsg() {
    if (outputList_.empty()) return false;
    // Copies the entry, because pop_front destroys the original.
    const auto [notice, text] = outputList_.front();
    outputList_.pop_front();
    shownNotice_ = notice;
    scrollArea->object()->setActive(true);
    targetMsg->setText(LocalData::ParseLocalizedString(text));
    const float width = scrollArea->size().x;
    Vector3 place = targetMsg->object()->localPosition();
    place.x = width / 2;
    targetMsg->object()->setLocalPosition(place);
    // An area 400 wide and a text of 100 start at x 200 with 500 to go, so the text stops near
    // -300.
    remainDistance_ = width + targetMsg->preferredWidth();
    curShowSeq_ = DirectMsgShowSeq::ShowMsg;
    return true;
}

void NoticeDirectMsg::scroll(float time) {
    // With a scrollTime of 0 the step exceeds what remains, so the message ends in this frame
    // without a division by zero. Otherwise 400 in 10 seconds moves 40 a second, however long the
    // text is.
    const float way =
        scrollTime == 0 ? remainDistance_ + 1 : scrollArea->size().x / static_cast<float>(scrollTime) * time;
    Vector3 place = targetMsg->object()->localPosition();
    place.x -= way;
    targetMsg->object()->setLocalPosition(place);
    remainDistance_ -= way;
}

void NoticeDirectMsg::onFrame() {
    const float time = FrameLoop::deltaTime();
    switch (curShowSeq_) {
        case DirectMsgShowSeq::WaitData:
            startDirectMsg();
            break;
        case DirectMsgShowSeq::ShowMsg:
            scroll(time);
            if (remainDistance_ >= 0) break;
            repeatRemainTime_ = static_cast<float>(repeatTerm);
            scrollArea->object()->setActive(false);
            curShowSeq_ = DirectMsgShowSeq::ShowPeriod;
            // With nothing queued the pause is skipped: Close puts the state set just above back
            // to WaitData.
            if (outputList_.empty()) Close();
            break;
        case DirectMsgShowSeq::ShowPeriod:
            repeatRemainTime_ -= time;
            // removeWaiting may have emptied the queue during the pause; then there is nothing to
            // start.
            if (repeatRemainTime_ < 0 && !startDirectMsg()) Close();
            break;
    }
}

} // namespace game
