#pragma once

#include "core/assets/AssetPath.h"
#include "engine/loop/Task.h"
#include "engine/objects/SceneObject.h"

namespace game {

// Makes the copies of one path for the pool. Both functions return none when the path has nothing to copy.
// The parent is inactive, so that nothing begins before the copy is lent.
class IBattleResourceCreator {
public:
    virtual ~IBattleResourceCreator() = default;
    virtual SceneObject* Create(const ResourcePath& path, SceneObject* parent) = 0;
    // Loads on another thread. None also when the parent has gone meanwhile.
    virtual Task<Ref<SceneObject>> CreateAsync(ResourcePath path, Ref<SceneObject> parent) = 0;
};

} // namespace game
