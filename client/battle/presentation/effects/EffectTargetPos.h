/*
 * Lets an effect be aimed at a fixed place instead of a character, by answering all questions
 * about the target with values given once at construction.
 */
#pragma once

#include "client/battle/presentation/effects/IEffectHolder.h"

namespace game {

// A place of the world at which effects are aimed.
class EffectTargetPos final : public IEffectTarget {
public:
    EffectTargetPos(const Vector3& pos, bool myChr, uint64_t starterId, bool isHidden)
        : pos_(pos), myChr_(myChr), isHidden_(isHidden), starterId_(starterId) {}

    uint64_t starterId() const override { return starterId_; }
    bool myChr() const override { return myChr_; }
    // Set at construction, so it does not change while effects hold this target.
    bool isHidden() const override { return isHidden_; }
    bool cameraShakeOn() const override { return false; }
    // The pivot is ignored, since a bare place has no bones or height to choose from.
    bool getEffectTargetPos(const std::string&, Vector3& pos) const override {
        pos = pos_;
        return true;
    }

private:
    const Vector3 pos_;
    const bool myChr_, isHidden_;
    const uint64_t starterId_;
};

} // namespace game
