/*
 * Lends out copies of a template and takes them back for later use. Init sets the template before
 * it grows the pool, since each copy is made from it. Get takes the copy that came to rest last,
 * and makes one if none is left.
 */
#include "client/ui/helpers/TemplatePool.h"

#include "client/ui/helpers/UIGuide.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(TemplatePool, Component)

TemplatePool* TemplatePool::Create(SceneObject* sample, int32_t size) {
    auto* pool = SceneObject::create("Pool of " + sample->name)->add<TemplatePool>();
    pool->Init(sample, size);
    return pool;
}

void TemplatePool::Init(SceneObject* sample, int32_t size) {
    template_ = sample;
    grow(size);
}

SceneObject* TemplatePool::Get() {
    SceneObject* obj = nullptr;
    while (!obj) { // some may have been destroyed meanwhile
        if (pool_.empty()) grow(1);
        obj = pool_.back();
        pool_.pop_back();
    }
    obj->setActive(true);
    return obj;
}

// Each object may be given back only once per loan, or two takers would get the same one.
void TemplatePool::Pool(SceneObject* obj) {
    // An independent guide is not below the object, so hiding the object would not hide it.
    if (auto* guide = obj->get<UIGuide>()) guide->Destroy();
    obj->setActive(false);
    obj->setParent(object());
    rest(obj);
}

void TemplatePool::grow(int32_t count) {
    for (int32_t i = 0; i < count; ++i) rest(Templates::copy(*template_, object()));
}

void TemplatePool::rest(SceneObject* obj) {
    obj->name = "pooled";
    obj->setActive(false);
    pool_.push_back(obj);
}

} // namespace game
