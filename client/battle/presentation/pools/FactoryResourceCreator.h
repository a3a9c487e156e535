#pragma once

#include "client/battle/presentation/pools/IBattleResourceCreator.h"

namespace game {

class ChrData;
class ObjectAsset;

// Makes the body of a race, in its size and ready to wear things.
class FactoryResourceCreator : public IBattleResourceCreator {
public:
    // The row stays, as all rows do.
    explicit FactoryResourceCreator(const ChrData& heroData) : heroData_(heroData) {}
    // The path under which the pool keeps these bodies.
    static ResourcePath pathOf(const ChrData& data);

    SceneObject* Create(const ResourcePath& path, SceneObject* parent) override;
    Task<Ref<SceneObject>> CreateAsync(ResourcePath path, Ref<SceneObject> parent) override;

private:
    SceneObject* InitializeModel(const ObjectAsset* res, SceneObject* parent) const;

    const ChrData& heroData_;
};

} // namespace game
