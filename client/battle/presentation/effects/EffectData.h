#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <vector>

#include "core/assets/AssetPath.h"
#include "core/effects/CameraShakeData.h"
#include "core/effects/LineEffectData.h"
#include "core/math/Vector3.h"

namespace game {

class Authored;

// What is heard when an effect comes.
struct SoundPathUnit {
    SoundPath sound;
    float volume = 1;
    float soundDelay = 0; // seconds

    void authored(Authored& fields);
};

// A shake and a line as data of other kinds have them, written in a template.
struct EffectShake : CameraShakeData {
    void authored(Authored& fields);
};
struct EffectLine : LineEffectData {
    void authored(Authored& fields);
};

// One effect: what comes, when, where, and how it ends. A template of data holds it. Times are in seconds,
// angles in degrees.
class EffectData {
public:
    std::string name; // "levelup#0": its path in its group and its key there

    // What it shows. One without any may still be heard, shake the camera and colour its holder.
    ResourcePath eff;
    float delay = 0;    // until it comes
    float interval = 0; // until it comes again
    int32_t count = 1;  // how often it comes
    float lifetime = 0; // 0 or less: until its particles have ended, or somebody ends it

    std::string attachto;      // a point of its holder: see IEffectHolder::getSpawnArgs
    bool leaveToWorld = false; // it stays where it came
    bool ground = false;       // it stays on the ground
    bool lockRotate = false;   // it does not turn with its holder
    bool moveToCamera = false; // it comes before its holder, by his size
    Vector3 pos, rot, scale = Vector3::one;
    bool scaleAppliedByParent = false;  // it grows with its holder
    bool scaleAppliedByChrSize = false; // its particles do
    bool applyTimeScale = false;        // its particles are as fast as its holder

    // How it ends when it is told to: at once, or after its last particles. Only one that ends at once can be
    // asked for by its number.
    bool shouldBeDestroyed = false;
    float postDestroyTime = 0; // for which the rest stays where it is
    bool useFadeOut = false;
    float fadeOutSeconds = 0.5f;

    std::vector<SoundPathUnit> sounds;
    std::vector<SoundPath> voices; // one of them, of the player's own character and of bosses
    bool cameraShakeOn = false;
    bool myChrOnly = true; // the camera only shakes for the player's own character and for bosses
    std::vector<EffectShake> cameraShakes;
    EffectLine lineEffectData;  // from there to its target
    std::string rendererEffect; // that its holder has meanwhile

    bool ignoreEffectCounter = false; // it comes however many there are
    bool lowPriority = false;         // it is the first to stay away when there are many

    // Both empty when the name has no "#".
    std::string_view path() const;
    std::string_view key() const;
    bool isLoop() const { return lifetime <= 0; }
    std::string GetAttachToLower() const;

    void authored(Authored& fields);
};

} // namespace game
