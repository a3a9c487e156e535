#pragma once

#include <functional>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "client/battle/presentation/pools/Pooled.h"
#include "core/assets/AssetPath.h"

namespace game {

// On each copy that UITemplatePool lends. Widgets may derive from it.
class UIPooledObject : public PooledObject {
public:
    int32_t poolId = 0; // of the container that it belongs to; 0 for none
    COMPONENT
};

// The free copies of one template.
class UITemplatePoolContainer {
public:
    // Makes a copy below a parent; it may give none.
    using Make = std::function<SceneObject*(SceneObject* parent)>;
    UITemplatePoolContainer(int32_t id, Make make, SceneObject* pooledTransform)
        : id_(id), make_(std::move(make)), pooledTransform_(pooledTransform) {}

    int32_t Id() const { return id_; }
    // New ones are at the parent's place. One that was used before stays where it is in the world.
    SceneObject* Alloc(SceneObject* parent);
    void Free(SceneObject& copy);
    void Reserve(int32_t resourceCount);

private:
    SceneObject* DoCreate(SceneObject* parent) const;

    const int32_t id_;
    const Make make_;
    const Ref<SceneObject> pooledTransform_; // below which they wait
    std::vector<Ref<SceneObject>> stack_;
};

// Copies of parts of the interface that come and go: names over units, icons, lines of lists. Whoever takes
// one gives it back, and holds it as Pooled or PooledPart. Without the module nobody gets any.
class UITemplatePool : public ModuleBase<UITemplatePool> {
public:
    // Active, below the parent, in their own size. None where there is no such template.
    static Pooled getPoolObject(SceneObject& sample, SceneObject* parent);
    static Pooled getPoolObject(const ResourcePath& path, SceneObject* parent);
    template <class T, class Template>
    static PooledPart<T> getPoolObject(Template&& sampleOrPath, SceneObject* parent) {
        return PooledPart<T>(getPoolObject(std::forward<Template>(sampleOrPath), parent));
    }
    // One that went back already stays where it is. False when it belongs to no container and was destroyed.
    static bool releasePoolObject(SceneObject* copy);

    using Container = std::shared_ptr<UITemplatePoolContainer>;
    Container RegisterContainer(SceneObject& sample);
    Container RegisterContainer(const ResourcePath& path); // null where there is no such template

    Routine DoInit(TaskToken) override;
    void DoRelease() override {}

private:
    Container add(const std::string& name, const UITemplatePoolContainer::Make& make);

    std::map<std::string, Container> containersByTemplate_;
    std::vector<Container> containers_; // by their id, from 1 on
};

} // namespace game
