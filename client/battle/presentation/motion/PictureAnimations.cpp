/*
 * Works out which part of a picture is to be seen, and leaves it to show() of the derived classes
 * to put it on something. Scrolling moves an offset by speed and time; tiles turn an index into an
 * offset and a size. Where show() finds nothing to draw on at the start, the component is disabled
 * and costs no more frames.
 */
#include "client/battle/presentation/motion/PictureAnimations.h"

#include <cmath>

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ScrollAnimation, Component, size, speed, offset, Tail)
AUTHORED(TileAnimation, Component, uvTieX, uvTieY, duration, loop, customLength, length, time)

// --- Along a picture ---

void ScrollAnimation::onStart() {
    if (!show(offset, size)) setEnabled(false);
}
void ScrollAnimation::Stop() {
    isPlaying_ = false;
    offset = {};
    Apply();
}
void ScrollAnimation::onFrame() {
    if (!Tail && !isPlaying_) return;
    if (!Tail) {
        constexpr float most = 1024; // pictures, which repeat: a float would be too coarse for many more
        offset += speed * FrameLoop::deltaTime();
        // Only whole pictures are taken away, so nothing jumps: 1025.5 becomes 1.5.
        offset = {std::fmod(offset.x, most), std::fmod(offset.y, most)};
    }
    Apply();
}

// --- From picture to picture ---

Vector2 TileAnimation::CalcSize() const {
    return {1 / static_cast<float>(uvTieX), 1 / static_cast<float>(uvTieY)};
}
Vector2 TileAnimation::CalcOffset(int32_t index) const {
    const Vector2 size = CalcSize();
    // In a sheet of 4 columns and 2 rows, index 5 is column 1 of the lower row: the size is (0.25,
    // 0.5) and the offset (0.25, 0).
    return {size.x * static_cast<float>(index % uvTieX),
            1 - size.y - size.y * static_cast<float>(index / uvTieX)};
}
float TileAnimation::lengthOf(int32_t index) const {
    // Tiles beyond the end of the list fall back to the even share: 2 seconds for 8 tiles give
    // 0.25 each.
    const bool isOwn = customLength && index < std::ssize(length);
    return isOwn ? length[index] : duration / static_cast<float>(count());
}

void TileAnimation::SetIndex(int32_t index) {
    if (count() <= 0) return;
    // Without a loop the index stays on the last tile, which remains visible; with one, the
    // remainder leads back to the first.
    if (index >= count() && !loop) return Stop();
    curIndex_ = index % count();
    show(CalcOffset(curIndex_), CalcSize());
}

int32_t TileAnimation::GetIndexFromTime(float at) const {
    for (int32_t i = 0; i < count(); ++i) {
        // With four tiles of 0.25 seconds, a time of 0.6 leaves 0.35, then 0.1, and so ends at
        // index 2.
        if (lengthOf(i) > at) return i;
        at -= lengthOf(i);
    }
    return count();
}

void TileAnimation::Play() {
    SetIndex(0);
    elapsed_ = totalelapsed_ = 0;
    isPlaying_ = true;
}

void TileAnimation::begin() {
    elapsed_ = totalelapsed_ = 0;
    if (!show(CalcOffset(0), CalcSize())) return setEnabled(false);
    SetIndex(0);
}

void TileAnimation::onFrame() {
    // The index is -1 until a first tile has been set, and lengthOf must not be asked for that.
    if (!isPlaying_ || curIndex_ < 0) return;
    elapsed_ += FrameLoop::deltaTime();
    totalelapsed_ += FrameLoop::deltaTime();
    if (lengthOf(curIndex_) <= elapsed_) {
        SetIndex(curIndex_ + 1);
        elapsed_ -= lengthOf(curIndex_);
    }
    // A time of zero sets no limit either.
    if (time > 0 && totalelapsed_ >= time) Stop();
}

} // namespace game
