#pragma once

#include <functional>
#include <memory>

#include "client/inventory/details/ItemAbilityWidget.h"
#include "client/inventory/details/ItemAvailableClassesWidget.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"
#include "client/upgrade/options/ItemOptionGrid.h"
#include "client/widgets/ItemDurabilityWidget.h"

namespace game {

// A thing in short, beside another one or over what is tapped:
//
//     info->Set(mine().level(), *worn, mine().raceType());
//     info->AlignPosition(Rect::of(*icon.object()));
class ItemDescWindow : public WidgetWindow {
public:
    Ref<ItemIconWidget> icon; // may be absent, as tmp_num and efficiency may
    Ref<Label> tmp_name, tmp_type, tmp_num, tmp_reqLevel, tmp_equipLevel, tmp_tradable, efficiency;
    Ref<ItemGradeWidget> grade;
    Ref<ItemAvailableClassesWidget> availableClasses;
    Ref<ItemDurabilityWidget> durabilityWidget;
    Ref<SceneObject> belong, damaged;
    Ref<ItemAbilityWidget> ability;
    Ref<ItemOptionGrid> option;

    std::function<void()> onClick; // a tap anywhere on it

    // With what it does for a character of that level and race.
    void Set(int32_t mobLv, const std::shared_ptr<ItemSchema>& item, const RaceType& raceType);
    void Set(const std::shared_ptr<MaterialSchema>& material, const RaceType& raceType);
    void Set(ItemType type, const RaceType& raceType);
    void Set(const ItemData& data, int32_t num, const RaceType& raceType); // 0 to tell no number
    void Set(RewardType type, int32_t num);

    // Above or below an element, whichever side of the screen the finger is on, in line with it.
    void AlignPosition(const Rect& anchor);

    bool closeOthers() const override { return false; }
    void onCreate() override;
    COMPONENT

private:
    void showPlain(const ItemData& data, int32_t num, const RaceType& raceType);
    void showTradable(bool tradable);
};

} // namespace game
