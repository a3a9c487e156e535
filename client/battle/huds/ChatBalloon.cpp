/*
 * Shows words or a run of pictures over a combatant and hides them when their time is up. A
 * balloon comes hidden from the pool, and showing either kind switches off the graphics of the
 * other, sets the size and starts the time. Whether there are frames tells the two kinds apart:
 * the frame step moves pictures on only when the list is not empty.
 */
#include "client/battle/huds/ChatBalloon.h"

#include <algorithm>
#include <cmath>

#include "client/battle/control/IBattleUI.h"
#include "client/battle/presentation/pools/UITemplatePool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Rect.h"

namespace game {

AUTHORED(ChatBalloon, UIFollowTargetHandlerBase, bg, tmp_text, img, showTime, span, preferredHeight, maxWidth)

PooledPart<ChatBalloon> ChatBalloon::create() {
    static const ResourcePath path("UI/ChatBalloon.prefab");
    SceneObject* const root = IBattleUI::instance ? IBattleUI::instance->chatBaloonRoot() : nullptr;
    if (!root) return {};
    const auto made = UITemplatePool::getPoolObject<ChatBalloon>(path, root);
    if (!made) return {};
    made->setShouldShow(false);
    // Registered so that a change of language reaches Invalidate, which hides text in the old one.
    LocalStringMgr::RegisterInvalidator(made.get());
    return made;
}

void ChatBalloon::begin() {
    // Starts two clocks: onFrame counts the remaining time down, and update compares the start
    // with the loop's time.
    remainTime_ = showTime;
    visibleStartTime_ = FrameLoop::time();
    setShouldShow(true);
}

void ChatBalloon::Show(const std::string& msg) {
    if (msg.empty()) return;
    // Forgets earlier pictures, or onFrame would bring the image back over the words.
    frames_ = {};
    tmp_text->object()->setActive(true);
    bg->object()->setActive(true);
    img->object()->setActive(false);
    tmp_text->setText(msg);
    // With the default sizes 160 is left for words. A text 300 wide needs two lines, so the
    // balloon becomes 160 + 40 + 10 = 210 wide and 15 + 63 * 2 = 141 high.
    const float wanted = tmp_text->preferredWidth(), most = static_cast<float>(maxWidth) - span.x;
    const float lines = std::max(std::ceil(wanted / most), 1.0f);
    Rect::of(*bg->object())
        .setSize(
            {std::min(most, wanted) + span.x + 10, span.y + static_cast<float>(preferredHeight) * lines});
    begin();
}

// --- Pictures ---

void ChatBalloon::showEmoticon(const List<TexturePath>& frames, float timePerFrame, int32_t w, int32_t h) {
    frames_ = frames;
    timePerFrame_ = timePerFrame;
    frameSize_ = {static_cast<float>(w), static_cast<float>(h)};
    // setImg divides by the number of frames, so an empty list must stop here.
    if (frames_.empty()) return;
    tmp_text->object()->setActive(false);
    bg->object()->setActive(false);
    setImg(0);
    Rect::of(*object()).setSize({});
    begin();
}
void ChatBalloon::setImg(int32_t frame) {
    // Wraps round, so the pictures repeat until the time is up: of three frames, frame 3 is frame
    // 0 again.
    curFrame_ = frame % static_cast<int32_t>(frames_.size());
    img->object()->setActive(true);
    GUIHelper::setSprite(img, frames_[static_cast<std::size_t>(curFrame_)]);
    Rect::of(*img->object()).setSize(frameSize_);
    frameElapsed_ = 0;
}

// --- Its time ---

void ChatBalloon::onFrame() {
    remainTime_ -= FrameLoop::deltaTime();
    if (remainTime_ <= 0) return setShouldShow(false);
    if (frames_.empty()) return;
    frameElapsed_ += FrameLoop::deltaTime();
    if (frameElapsed_ >= timePerFrame_) setImg(curFrame_ + 1);
}

// Hides the balloon after its time, which also runs while it is off the screen.
bool ChatBalloon::update(const BattleCamera& gameCamera) {
    if (ShouldShow() && FrameLoop::time() - visibleStartTime_ > showTime) setShouldShow(false);
    return UIFollowTargetHandlerBase::update(gameCamera);
}

} // namespace game
