/*
 * Copies marks from one template for each kind and keeps used ones for later. There are two ways
 * back: drop() hands a mark to the shared UITemplatePool, while giveBack() keeps it here, below
 * the same parent, for the next take() of its kind.
 */
#include "client/field/maps/MinimapMarkPool.h"

#include "client/battle/presentation/pools/UITemplatePool.h"

namespace game {

void MinimapMarkPool::init(const std::vector<MinimapMark*>& templates, SceneObject* parent) {
    parent_ = parent;
    // The first template of a kind stays; emplace ignores later ones.
    for (MinimapMark* const each : templates) templates_.emplace(each->markType, each);
}

MinimapMarkPool::Mark MinimapMarkPool::make(MarkType type) const {
    const auto found = templates_.find(type);
    if (found == templates_.end() || !found->second || !parent_) return {};
    const auto mark = UITemplatePool::getPoolObject<MinimapMark>(*found->second->object(), parent_);
    if (!mark) return {};
    mark->reset();
    const float scale = parent_->localScale().x; // marks keep their size on a scaled map
    mark->object()->setLocalPosition({});
    // Undoes the parent's scale: below a parent scaled by 2, a mark gets 0.5.
    mark->object()->setLocalScale(scale != 0 ? Vector3::one / scale : Vector3::one);
    return mark;
}
void MinimapMarkPool::drop(Mark& mark) {
    if (mark) UITemplatePool::releasePoolObject(mark->object());
    mark = {};
}

MinimapMarkPool::Mark MinimapMarkPool::take(MarkType type) {
    std::vector<Mark>& idle = idle_[type];
    if (idle.empty()) return make(type);
    // Still inactive from giveBack, so the caller has to show it and fill it in again.
    const Mark mark = idle.back();
    idle.pop_back();
    return mark;
}
void MinimapMarkPool::giveBack(const Mark& mark) {
    if (!mark) return;
    mark->object()->setActive(false);
    mark->reset();
    idle_[mark->markType].push_back(mark);
}

} // namespace game
