#pragma once

#include "engine/objects/SceneObject.h"

namespace game {

// Random offsets that shake something, up and down and ahead and back. Whoever is shaken adds them to its
// place.
class Shake : public Component {
public:
    float shakeIntensity = 0; // how far at most
    float duration = 0;       // seconds
    Vector3 pos;              // the present offset of the component's own shake

    // Begins anew. At the end the offset is zero.
    void play(float shakeIntensity, float shakeDecay, float duration);
    // The offset stays as it is.
    void stop();
    // False only from stop() to the next play(): before the first shake and after one has faded it is true.
    bool isPlaying() const { return !isStopped_; }
    void init() { pos = {}; }

    // The offset at such a part of a shake, 0 to 1. It is full up to 0.75 and falls to nothing from there.
    static Vector3 ShakeProc(float Intensity, float rate);
    // The same along the diagonals, at most 0.25 far.
    static Vector3 ShakeProc2(float Intensity, float rate);
    // The present offset of a shake that began at a game time. It grows for a quarter of its time and ends in
    // full.
    static Vector3 ShakeUpdate(float StartTime, float Intensity, float Duration);
    COMPONENT

private:
    Routine shake();

    Running run_;
    bool isStopped_ = false;
};

} // namespace game
