/*
 * Scrolls texts from right to left across a strip of the screen. Each text gets its own copy of a
 * template label, moved by its own routine until it has passed the left edge. A text that comes
 * while the entrance at the right is still taken waits in a queue, and the routine of the text
 * before it brings it in.
 */
#include "client/hud/notices/NoticeBoard.h"

#include "client/app/helpers/LoadUI.h"
#include "client/assets/text/LocalStringMgr.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(NoticeBoard, Component, dispRect, tmp_msgTemplate, space, scrollSpeed)

void NoticeBoard::ShowMsg(std::string_view key, const FormatArg& arg) {
    if (!instance) instance = LoadUI<NoticeBoard>("UI/NoticeBoard");
    if (!instance) return;
    instance->object()->keepAcrossScenes();
    instance->showMsg(LocalStringMgr::getFormat("noticeboard", key, {arg}));
}

void NoticeBoard::showMsg(const std::string& text) {
    if (!empty_) return textsInQueue_.push_back(text);
    SceneObject* const copy = Templates::copy(*tmp_msgTemplate->object(), dispRect->object());
    auto* const message = copy->get<Label>();
    message->setText(text);
    GUIHelper::setSize(&Rect::of(*copy), message->preferredWidth(), 100);
    copy->setActive(true);
    empty_ = false;
    start(scroll(message));
}

static void moveTo(const Label& message, float x) {
    const Vector3 place = message.object()->localPosition();
    message.object()->setLocalPosition({x, place.y, 0});
}

// Moves a message from beyond the right edge to beyond the left one.
Routine NoticeBoard::scroll(Ref<Label> message) {
    const float half = message->preferredWidth() / 2;
    const float left = dispRect->low().x, right = dispRect->high().x;
    bool makesRoom = false;
    for (float x = right + half;; x -= scrollSpeed * FrameLoop::deltaTime()) {
        // With the right edge at 300, a label 200 wide and a space of 100, x starts at 400 and
        // there is room at 100, when the label's own right edge is at 200.
        if (!makesRoom && x <= right - half - space) {
            // Set before showMsg, which would otherwise put the text back at the end of the queue.
            makesRoom = empty_ = true;
            if (!textsInQueue_.empty()) {
                const std::string next = textsInQueue_.front();
                textsInQueue_.pop_front();
                showMsg(next);
            }
        }
        if (x <= left - half) break;
        moveTo(*message, x);
        co_await nextFrame();
    }
    message->object()->destroy();
}

} // namespace game
