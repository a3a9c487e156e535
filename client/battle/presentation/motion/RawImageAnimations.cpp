#include "client/battle/presentation/motion/RawImageAnimations.h"

#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(RawImageScrollAnimation, Component, size, speed, offset, Tail)
AUTHORED(RawImageTileAnimation, Component, uvTieX, uvTieY, duration, loop, customLength, length, time)

static void show(const SceneObject& object, const Vector2& from, const Vector2& size) {
    RawImage* const image = object.get<RawImage>();
    if (!image) return;
    image->from = from;
    image->to = from + size;
}

// --- Along a picture ---

void RawImageScrollAnimation::Apply() {
    show(*object(), offset, size);
}
void RawImageScrollAnimation::Stop() {
    isPlaying_ = false;
    offset = {};
    Apply();
}
void RawImageScrollAnimation::onFrame() {
    if (!Tail && !isPlaying_) return;
    if (!Tail) offset += speed * FrameLoop::deltaTime();
    Apply();
}

// --- From picture to picture ---

Vector2 RawImageTileAnimation::CalcSize() const {
    return {1 / static_cast<float>(uvTieX), 1 / static_cast<float>(uvTieY)};
}
Vector2 RawImageTileAnimation::CalcOffset(int32_t index) const {
    const Vector2 size = CalcSize();
    return {size.x * static_cast<float>(index % uvTieX), 1 - size.y - size.y * static_cast<float>(index / uvTieX)};
}
float RawImageTileAnimation::lengthOf(int32_t index) const {
    const bool isOwn = customLength && index < std::ssize(length);
    return isOwn ? length[index] : duration / static_cast<float>(count());
}

void RawImageTileAnimation::SetIndex(int32_t index) {
    if (count() <= 0) return;
    if (index >= count() && !loop) return Stop();
    curIndex_ = index % count();
    show(*object(), CalcOffset(curIndex_), CalcSize());
}

int32_t RawImageTileAnimation::GetIndexFromTime(float at) const {
    for (int32_t i = 0; i < count(); ++i) {
        if (lengthOf(i) > at) return i;
        at -= lengthOf(i);
    }
    return count();
}

void RawImageTileAnimation::Play() {
    SetIndex(0);
    elapsed_ = 0;
    isPlaying_ = true;
}

void RawImageTileAnimation::onEnable() {
    elapsed_ = totalelapsed_ = 0;
    SetIndex(0);
}

void RawImageTileAnimation::onFrame() {
    if (!isPlaying_ || curIndex_ < 0) return;
    elapsed_ += FrameLoop::deltaTime();
    totalelapsed_ += FrameLoop::deltaTime();
    if (lengthOf(curIndex_) <= elapsed_) {
        SetIndex(curIndex_ + 1);
        elapsed_ -= lengthOf(curIndex_);
    }
    if (time > 0 && totalelapsed_ >= time) Stop();
}

} // namespace game
