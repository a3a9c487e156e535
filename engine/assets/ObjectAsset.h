#pragma once

#include "engine/assets/Asset.h"

namespace game {

class SceneObject;

// An asset of which objects are made: a model, or a template of any of them.
class ObjectAsset : public Asset {
public:
    // A new one, with all that is below it.
    virtual SceneObject* make(SceneObject* parent) const = 0;
};

} // namespace game
