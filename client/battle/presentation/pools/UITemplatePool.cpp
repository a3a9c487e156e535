/*
 * Lends copies of interface templates and takes them back, with one container for each template. A
 * request finds or adds the container under the template's key, and that hands out a waiting copy
 * or makes a new one. The poolId on the copy leads it back to its container, so whoever returns it
 * need not know the template. The static calls go through Instance and lend nothing without it.
 */
#include "client/battle/presentation/pools/UITemplatePool.h"

#include "core/text/TextUtil.h"
#include "engine/templates/TemplateText.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(UIPooledObject, PooledObject)

// --- The copies of a template ---

SceneObject* UITemplatePoolContainer::DoCreate(SceneObject* parent) const {
    SceneObject* const made = make_(parent);
    if (!made) return nullptr;
    made->setActive(true);
    made->need<UIPooledObject>().poolId = id_;
    made->setLocalPosition({});
    made->setLocalScale(Vector3::one);
    return made;
}

SceneObject* UITemplatePoolContainer::Alloc(SceneObject* parent) {
    SceneObject* copy = nullptr;
    // A waiting copy may have been destroyed meanwhile, which empties its Ref; such entries are
    // dropped here.
    while (!copy && !stack_.empty()) {
        copy = stack_.back();
        stack_.pop_back();
    }
    if (copy) {
        if (parent) copy->setParent(parent);
        // Set again after the change of parent, so that the copy has its own size below the new
        // one.
        copy->setLocalScale(Vector3::one);
        copy->setActive(true);
    } else {
        copy = DoCreate(parent);
    }
    // Counts lendings and returns alike, so a copy has another number each time it is lent.
    if (copy) ++copy->get<UIPooledObject>()->useNumber;
    return copy;
}

void UITemplatePoolContainer::Free(SceneObject& copy) {
    UIPooledObject& mark = *copy.get<UIPooledObject>();
    if (mark.isLent()) ++mark.useNumber;
    copy.setActive(false);
    copy.setParent(pooledTransform_, false);
    copy.setLocalPosition({});
    copy.setLocalRotation({});
    copy.setLocalScale(Vector3::one);
    stack_.emplace_back(&copy);
}

void UITemplatePoolContainer::Reserve(int32_t resourceCount) {
    while (resourceCount-- > 0) {
        if (SceneObject* const made = DoCreate(pooledTransform_)) Free(*made);
    }
}

// --- All of them ---

UITemplatePool::Container UITemplatePool::add(const std::string& name,
                                              const UITemplatePoolContainer::Make& make) {
    Container& container = containersByTemplate_[name];
    if (!container) {
        // Ids start at 1 because 0 means no container. Containers are never removed, so id - 1
        // stays the index into containers_.
        const auto id = static_cast<int32_t>(containers_.size()) + 1;
        container = containers_.emplace_back(std::make_shared<UITemplatePoolContainer>(id, make, object()));
    }
    return container;
}

UITemplatePool::Container UITemplatePool::RegisterContainer(SceneObject& sample) {
    // Holds the sample weakly: once it is gone no new copies are made, but waiting ones can still
    // be lent.
    return add("#" + std::to_string(sample.id), [sample = Ref(&sample)](SceneObject* parent) {
        return sample ? Templates::copy(*sample, parent) : nullptr;
    });
}

UITemplatePool::Container UITemplatePool::RegisterContainer(const ResourcePath& path) {
    const std::string& text = path.path();
    // The dot is looked for behind the last slash, so dots in folder names do no harm.
    // "Ui/Prefabs/GetItem.prefab" gives name 11 and the key "ui/prefabs/getitem".
    const std::size_t name = text.rfind('/') + 1;
    const std::string key = toLower(text.substr(0, text.find('.', name))); // as templates are found
    if (!Templates::find(key) && !ComponentTypes::find(key.substr(name))) return nullptr;
    return add(key, [text](SceneObject* parent) { return Templates::make(text, parent); });
}

Pooled UITemplatePool::getPoolObject(SceneObject& sample, SceneObject* parent) {
    return Instance ? Pooled(Instance->RegisterContainer(sample)->Alloc(parent)) : Pooled();
}
Pooled UITemplatePool::getPoolObject(const ResourcePath& path, SceneObject* parent) {
    const Container container = Instance ? Instance->RegisterContainer(path) : nullptr;
    return container ? Pooled(container->Alloc(parent)) : Pooled();
}

bool UITemplatePool::releasePoolObject(SceneObject* copy) {
    if (!copy) return false;
    const auto* const mark = copy->get<UIPooledObject>();
    if (!Instance || !mark || mark->poolId < 1 || mark->poolId > std::ssize(Instance->containers_)) {
        copy->destroy();
        return false;
    }
    // A copy that was already returned must not go on the stack twice, or two borrowers would get
    // the same one.
    if (mark->isLent()) Instance->containers_[static_cast<std::size_t>(mark->poolId) - 1]->Free(*copy);
    return true;
}

Routine UITemplatePool::DoInit(TaskToken) {
    static const std::pair<ResourcePath, int32_t> RESERVE_RESOURCES[] = {
        {ResourcePath("Ui/Prefabs/GetItem.prefab"), 1}};
    for (const auto& [path, count] : RESERVE_RESOURCES) {
        if (const Container container = RegisterContainer(path)) container->Reserve(count);
    }
    co_return;
}

} // namespace game
