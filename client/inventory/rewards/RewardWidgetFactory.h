#pragma once

#include <string>

#include "client/inventory/rewards/RewardWidget.h"
#include "data/rewards/RewardType.h"

namespace game {

// Says how the points look in a list of rewards. It stands on the list's group.
class RewardWidgetSetting : public Component {
public:
    RewardWidget::RewardPointType PointType = RewardWidget::RewardPointType::NoBg;

    static RewardWidget::RewardPointType GetPointType(const SceneObject& group);
    COMPONENT
};

// Makes the entries of lists of rewards. The pool of battles lends them, so that lists that are filled again
// and again use them again: RewardWidget::ClearGrid gives them back. These give none, and a line in the log,
// where a template lacks its part.
class RewardWidgetFactory {
public:
    using PointType = RewardWidget::RewardPointType;

    // Each kind of points may have a template of its own.
    static std::string GetRewardTemplatePath(RewardType type, PointType pointType);

    // An entry as its template has it; none where there is no such template.
    static SceneObject* GetTemplateInstance(const std::string& path, SceneObject& parent);
    static SceneObject* CreatePoint(SceneObject& parent, RewardType type, int64_t val, PointType pointType) {
        return CreatePoint(parent, type, val, val, pointType);
    }
    static SceneObject* CreatePoint(SceneObject& parent, RewardType type, int64_t min, int64_t max,
                                    PointType pointType);
    static SceneObject* CreateMaterial(SceneObject& parent, const std::shared_ptr<MaterialSchema>& material);
    // Any other thing, as RewardWidget_Item::Set takes it.
    template <class... Thing>
    static SceneObject* CreateItem(SceneObject& parent, const Thing&... thing) {
        RewardWidget_Item* const entry = GetRewardWidgetItem(ItemPath, parent);
        if (!entry) return nullptr;
        entry->Set(thing...);
        return entry->object();
    }

private:
    static constexpr const char* MaterialPath = "UI/Reward/Reward_Material.prefab";
    static constexpr const char* ItemPath = "UI/Reward/Reward_Item.prefab";

    static RewardWidget_Item* GetRewardWidgetItem(const char* path, SceneObject& parent);
};

} // namespace game
