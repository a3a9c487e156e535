#include "client/battle/presentation/effects/EffectMgr.h"

#include "client/battle/presentation/effects/StayOnGround.h"

namespace game {

namespace {

// A place that carries an effect.
class PosHolder final : public Object, public IEffectHolder {
public:
    PosHolder(uint64_t starterId, const Vector3& pos, EffectMgr::Spawned onSpawned)
        : starterId_(starterId), pos_(pos), onSpawned_(std::move(onSpawned)) {}

    uint64_t starterId() const override { return starterId_; }
    Vector3 soundPos() const override { return pos_; }
    bool getSpawnArgs(const std::string& attachto, SpawnArgs& args) override {
        args.height = attachto == "_center" ? 1 : attachto == "_top" ? 2 : 0;
        args.isShadowBone = attachto == "shadow";
        args.localAddPos = pos_ + Vector3(0, args.height, 0);
        return true;
    }
    void onSpawned(SceneObject& effect) override {
        if (onSpawned_) onSpawned_(effect);
    }

private:
    const uint64_t starterId_;
    const Vector3 pos_;
    const EffectMgr::Spawned onSpawned_;
};

} // namespace

EffectMgr& EffectMgr::instance() {
    if (!instance_) instance_ = SceneObject::create("EffectMgr")->add<EffectMgr>();
    return *instance_;
}

int32_t EffectMgr::SpawnEffect(const EffectId& effId, const Vector3& pos, IEffectTarget* target,
                               uint64_t starterId, bool myEff, Spawned onSpawned) {
    const EffectData* const data = EffectTable::findEffectData(effId);
    if (!data || EffectSpawner::effectSkip(starterId, myEff, data)) return -1;
    const float above = std::max(pos.y - StayOnGround::groundHeight, 0.0f);
    auto place = std::make_shared<PosHolder>(starterId, StayOnGround::on(pos, above), std::move(onSpawned));
    return instance().spawner_.Play(std::move(place), target, effId);
}

int32_t EffectMgr::SpawnEffect(const EffectId& effId, IEffectHolder& holder, bool myEff) {
    const EffectData* const data = EffectTable::findEffectData(effId);
    if (!data || EffectSpawner::effectSkip(holder.starterId(), myEff, data)) return -1;
    return instance().spawner_.Play(holder, nullptr, holder.starterId(), effId);
}

void EffectMgr::DestroyEffect(int32_t id, bool rightNow) {
    using enum EffectSpawner::Stop;
    if (instance_) instance_->spawner_.destroy(id, rightNow ? Immeidiate : Stop);
}

SceneObject* EffectMgr::getEffObj(int32_t id) {
    return instance_ ? instance_->spawner_.getEffObj(id) : nullptr;
}

} // namespace game
