/*
 * Keeps a fixed point and a few facts about who started an effect, so that effects can be aimed at
 * a spot instead of a character. Its answers repeat what Set stored.
 */
#pragma once

#include "client/battle/presentation/effects/IEffectHolder.h"
#include "engine/objects/Ref.h"

namespace game {

// A place that effects are aimed at.
class EffectTargetPos final : public Object, public IEffectTarget {
public:
    void Set(const Vector3& pos, bool myChr, uint64_t starterId, bool isHidden) {
        pos_ = pos;
        myChr_ = myChr;
        starterId_ = starterId;
        isHidden_ = isHidden;
    }

    uint64_t starterId() const override { return starterId_; }
    bool myChr() const override { return myChr_; }
    bool isHidden() const override { return isHidden_; }
    bool cameraShakeOn() const override { return false; }
    // The name is ignored: a place has just one point.
    bool getEffectTargetPos(const std::string&, Vector3& pos) const override {
        pos = pos_;
        return true;
    }

private:
    Vector3 pos_;
    uint64_t starterId_ = 0;
    bool myChr_ = false, isHidden_ = false;
};

} // namespace game
