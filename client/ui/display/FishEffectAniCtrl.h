#pragma once

#include <vector>

#include "engine/animation/Animation.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Plays one of several effects after the other, with a pause between them, never the same one twice in a row.
class FishEffectAniCtrl : public Component {
public:
    std::vector<Ref<SceneObject>> effectList; // each with an Animation, hidden until it plays
    bool playEffects = true;
    float randomMin = 1, randomMax = 3; // the pause in seconds

    void onFrame() override;
    COMPONENT

private:
    enum class EffectSeq { waiting = 1, playing = 2 };

    bool isFree() const { return curObjectId_ < 0 || !curAnimation_ || !curAnimation_->playing(); }
    void pause();
    void playNext();
    void hide();

    Ref<Animation> curAnimation_;
    int32_t curObjectId_ = -1;
    float checkTime_ = 0; // left of the pause
    EffectSeq effectSeq_ = EffectSeq::waiting;
};

} // namespace game
