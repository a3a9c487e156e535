#pragma once

#include "client/battle/presentation/effects/IEffectHolder.h"
#include "engine/objects/SceneObject.h"

namespace game {

// A place that carries effects: one of the world, or one that an object sees there.
class PosHolder : public IEffectHolder {
public:
    PosHolder(uint64_t starterId, const Vector3& startPos, SceneObject* parent = nullptr)
        : starterId_(starterId), startPos_(startPos), parent_(parent) {}
    virtual ~PosHolder() = default;

    uint64_t starterId() const override { return starterId_; }
    Vector3 soundPos() const override { return startPos_; }
    bool getSpawnArgs(const std::string& attachto, SpawnArgs& args) override;

private:
    const uint64_t starterId_;
    const Vector3 startPos_;
    const Ref<SceneObject> parent_;
};

} // namespace game
