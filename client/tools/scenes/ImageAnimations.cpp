/*
 * Steps through pictures at an even pace and leaves it to each kind of animation how one is shown.
 * Enabling goes back to picture 0 and sets its time; frames then use that time up, and once it
 * falls below zero the next picture is chosen and shown.
 */
#include "client/tools/scenes/ImageAnimations.h"

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"
#include "engine/ui/Graphic.h"

namespace game {

AUTHORED(UI_ImageObjectAnimation, Component, loop, reverse, playTime, apList)
AUTHORED(UI_ImageTileAnimation, Component, loop, reverse, lineCount, rowCount, totalCount, playTime)

void UI_ImageAnimation::onEnable() {
    curFrame = 0;
    playNow = count() > 0;
    if (!playNow) return;
    curRemainTime = playTime / static_cast<float>(count());
    show(curFrame);
}

void UI_ImageAnimation::onFrame() {
    if (!playNow || count() <= 0) return;
    curRemainTime -= FrameLoop::deltaTime();
    if (curRemainTime >= 0) return;
    // Adding instead of setting carries a late frame over: with 1 second for 4 pictures, one that
    // ends 0.05 late leaves 0.2 for the next.
    curRemainTime += playTime / static_cast<float>(count());
    advance();
    show(curFrame);
}

void UI_ImageAnimation::advance() {
    const int32_t next = curFrame + (reverse ? -1 : 1);
    if (next >= 0 && next < count()) {
        curFrame = next;
    } else if (loop) {
        curFrame = reverse ? count() - 1 : 0;
    } else {
        playNow = false;
    }
}

void UI_ImageObjectAnimation::show(int32_t frame) {
    const SceneObject* const shown = apList[static_cast<std::size_t>(frame)];
    for (SceneObject* const each : apList) {
        if (each) each->setActive(each == shown); // it may stand for several frames
    }
}

void UI_ImageTileAnimation::show(int32_t frame) {
    auto* const image = object()->get<RawImage>();
    if (!image) return;
    const Vector2 size{1 / static_cast<float>(rowCount), 1 / static_cast<float>(lineCount)};
    const auto column = static_cast<float>(frame % rowCount), line = static_cast<float>(frame / rowCount);
    image->from = {column * size.x, 1 - (line + 1) * size.y};
    image->to = image->from + size;
}

} // namespace game
