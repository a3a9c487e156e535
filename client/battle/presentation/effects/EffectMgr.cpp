#include "client/battle/presentation/effects/EffectMgr.h"

#include "client/battle/presentation/effects/StayOnGround.h"

namespace game {

namespace {

// A place that carries an effect.
class PosHolder final : public Object, public IEffectHolder {
public:
    PosHolder(uint64_t starterId, const Vector3& pos) : starterId_(starterId), pos_(pos) {}

    uint64_t starterId() const override { return starterId_; }
    Vector3 soundPos() const override { return pos_; }
    bool getSpawnArgs(const std::string& attachto, SpawnArgs& args) override {
        args.height = attachto == "_center" ? 1 : attachto == "_top" ? 2 : 0;
        args.isShadowBone = attachto == "shadow";
        args.localAddPos = pos_ + Vector3(0, args.height, 0);
        return true;
    }

private:
    const uint64_t starterId_;
    const Vector3 pos_;
};

} // namespace

EffectMgr& EffectMgr::instance() {
    if (!instance_) instance_ = SceneObject::create("EffectMgr")->add<EffectMgr>();
    return *instance_;
}

int32_t EffectMgr::SpawnEffect(const EffectId& effId, const Vector3& pos, IEffectTarget* target,
                               uint64_t starterId, bool myEff) {
    const EffectData* const data = EffectTable::findEffectData(effId);
    if (!data || EffectSpawner::effectSkip(starterId, myEff, data)) return -1;
    return instance().spawner_.Play(std::make_shared<PosHolder>(starterId, StayOnGround::on(pos)), target,
                                    effId);
}

} // namespace game
