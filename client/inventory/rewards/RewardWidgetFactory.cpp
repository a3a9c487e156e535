/*
 * Makes single reward entries from templates and fills them in. A path is chosen by kind and look,
 * GetTemplateInstance borrows or builds the object under its parent, and the component found on it
 * takes the values. Callers get the object only if that component is there, so they can use it
 * without checking again.
 */
#include "client/inventory/rewards/RewardWidgetFactory.h"

#include "client/battle/presentation/pools/BattleResourcePool.h"
#include "core/log/Logger.h"
#include "engine/templates/Authored.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(RewardWidgetSetting, Component, PointType)

RewardWidget::RewardPointType RewardWidgetSetting::GetPointType(const SceneObject& group) {
    // A group without this component gets points with no background.
    const auto* const setting = group.get<RewardWidgetSetting>();
    return setting ? setting->PointType : RewardWidget::RewardPointType::NoBg;
}

// Takes the element from the pool. Before the first battle there is no pool, so it is made.
SceneObject* RewardWidgetFactory::GetTemplateInstance(const std::string& path, SceneObject& parent) {
    if (!BattleResourcePool::Instance) return Templates::make(path, &parent);
    const Pooled lent = BattleResourcePool::take(ResourcePath(path), 10, false);
    if (!lent) return nullptr;
    lent->setParent(&parent, false);
    lent->setLocalPosition({});
    // A lent element may still have the place and scale of its last use, so both are reset before
    // it is switched on.
    lent->setLocalScale(Vector3::one);
    return BattleResourcePool::activate(lent);
}

// Builds the path from kind and look: "Point" with a background gives
// UI/Reward/Reward2_Point.prefab, without one UI/Reward/Reward_Point.prefab.
static std::string pathFor(std::string_view type, RewardWidget::RewardPointType pointType) {
    const bool withBg = pointType == RewardWidget::RewardPointType::WithBg;
    return format(withBg ? "UI/Reward/Reward2_{0}.prefab" : "UI/Reward/Reward_{0}.prefab", type);
}
std::string RewardWidgetFactory::GetRewardTemplatePath(RewardType type, PointType pointType) {
    return pathFor(toText(type), pointType);
}

SceneObject* RewardWidgetFactory::CreatePoint(SceneObject& parent, RewardType type, int64_t min, int64_t max,
                                              PointType pointType) {
    const std::string own = GetRewardTemplatePath(type, pointType);
    SceneObject* const made =
        GetTemplateInstance(Templates::find(own) ? own : pathFor("Point", pointType), parent);
    auto* const entry = made ? made->get<RewardWidget_Point>() : nullptr;
    if (!entry) return nullptr;
    entry->Set(type, min, max);
    return made;
}

RewardWidget_Item* RewardWidgetFactory::GetRewardWidgetItem(const char* path, SceneObject& parent) {
    SceneObject* const made = GetTemplateInstance(path, parent);
    auto* const entry = made ? made->get<RewardWidget_Item>() : nullptr;
    if (entry) return entry;
    Logger::Error("Can't Find RewardWidget_Item!");
    // The element was already put under the parent, so it is handed back to the pool and does not
    // stay in the list as an empty entry.
    BattleResourcePool::poolResource(made);
    return nullptr;
}

SceneObject* RewardWidgetFactory::CreateMaterial(SceneObject& parent,
                                                 const std::shared_ptr<MaterialSchema>& material) {
    // This differs from CreateItem in its template; the check and the log line are shared.
    RewardWidget_Item* const entry = GetRewardWidgetItem(MaterialPath, parent);
    if (!entry) return nullptr;
    entry->Set(material);
    return entry->object();
}

} // namespace game
