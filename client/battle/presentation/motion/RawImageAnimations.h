#pragma once

#include <vector>

#include "engine/ui/Graphic.h"

namespace game {

// Moves the part of a picture that its element shows.
class RawImageScrollAnimation : public Component {
public:
    Vector2 size{0.2f, 1};
    Vector2 speed{1, 0}; // pictures a second
    Vector2 offset;
    bool Tail = false; // it only shows the offset, which others set

    bool isPlaying() const { return isPlaying_; }
    void Play() { isPlaying_ = true; }
    void Stop(); // back to the beginning
    void Apply();

    void onStart() override { Apply(); }
    void onFrame() override;
    COMPONENT

private:
    bool isPlaying_ = true;
};

// Shows the pictures of a sheet one after the other, from the upper left one on.
class RawImageTileAnimation : public Component {
public:
    int32_t uvTieX = 1, uvTieY = 1; // columns and rows
    float duration = 1;             // seconds of all
    bool loop = true;
    bool customLength = false; // each has its own time, else all the same
    std::vector<float> length; // seconds
    float time = -1;           // it stops after so many seconds, unless that is negative

    bool isPlaying() const { return isPlaying_; }
    void Play();
    void Stop() { isPlaying_ = false; }
    void SetIndex(int32_t index);
    Vector2 CalcSize() const;
    Vector2 CalcOffset(int32_t index) const;
    int32_t GetIndexFromTime(float at) const; // their number for a time after the last one

    void onEnable() override;
    void onFrame() override;
    COMPONENT

private:
    int32_t count() const { return uvTieX * uvTieY; }
    float lengthOf(int32_t index) const;

    bool isPlaying_ = true;
    int32_t curIndex_ = -1;
    float elapsed_ = 0, totalelapsed_ = 0;
};

} // namespace game
