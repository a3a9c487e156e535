#pragma once

#include <vector>

#include "core/math/Vector2.h"
#include "engine/objects/Component.h"

namespace game {

// What moves the part of a picture that is seen. It switches itself off where there is none.
class PictureAnimation : public Component {
public:
    bool isPlaying() const { return isPlaying_; }

protected:
    // The lower left corner and the size, in pictures. False when there is nothing that shows one.
    virtual bool show(const Vector2& offset, const Vector2& size) = 0;

    bool isPlaying_ = true;
};

// Along a picture.
class ScrollAnimation : public PictureAnimation {
public:
    Vector2 size{0.2f, 1};
    Vector2 speed{1, 0}; // pictures a second
    Vector2 offset;
    bool Tail = false; // it only shows the offset, which others set

    void Play() { isPlaying_ = true; }
    void Stop(); // back to the beginning
    void Apply() { show(offset, size); }

    void onStart() override;
    void onFrame() override;
    COMPONENT
};

// Goes from picture to picture of a sheet, from the upper left one on.
class TileAnimation : public PictureAnimation {
public:
    int32_t uvTieX = 1, uvTieY = 1; // columns and rows
    float duration = 1;             // seconds of all
    bool loop = true;
    bool customLength = false; // each has its own time, else all the same
    std::vector<float> length; // seconds
    float time = -1;           // it stops after so many seconds, unless that is negative

    void Play(); // from the first one on
    void Stop() { isPlaying_ = false; }
    void SetIndex(int32_t index);
    Vector2 CalcSize() const;
    Vector2 CalcOffset(int32_t index) const;
    int32_t GetIndexFromTime(float at) const; // their number for a time after the last one

    void onFrame() override;
    COMPONENT

protected:
    void begin();
    bool hasBegun() const { return curIndex_ >= 0; }

private:
    int32_t count() const { return uvTieX * uvTieY; }
    float lengthOf(int32_t index) const;

    int32_t curIndex_ = -1;
    float elapsed_ = 0, totalelapsed_ = 0;
};

} // namespace game
