#pragma once

#include <vector>

#include "engine/objects/SceneObject.h"

namespace game {

// Copies of one object that are used again. Those at rest are hidden below the pool's own object.
class TemplatePool : public Component {
public:
    // Makes a pool with an object of its own.
    static TemplatePool* Create(SceneObject* sample, int32_t size);
    // Has to be called once where the pool was added to an object.
    void Init(SceneObject* sample, int32_t size);

    // Shows one, a new one when all are in use. Whoever takes it puts it where it belongs.
    SceneObject* Get();
    // Takes it back, without the guide that points at it.
    void Pool(SceneObject* obj);
    COMPONENT

private:
    void grow(int32_t count);
    void rest(SceneObject* obj);

    std::vector<Ref<SceneObject>> pool_;
    Ref<SceneObject> template_;
};

} // namespace game
