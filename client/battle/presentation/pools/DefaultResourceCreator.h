#pragma once

#include "client/battle/presentation/pools/IBattleResourceCreator.h"

namespace game {

// Copies the template or model of the path as it is.
class DefaultResourceCreator : public IBattleResourceCreator {
public:
    SceneObject* Create(const ResourcePath& path, SceneObject* parent) override;
    Task<Ref<SceneObject>> CreateAsync(ResourcePath path, Ref<SceneObject> parent) override;
};

} // namespace game
