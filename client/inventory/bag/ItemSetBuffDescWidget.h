#pragma once

#include <memory>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "data/items/sets/ItemSetBuffTable.h"

namespace game {

class MonsterInfo;

// What sets of equipment bring a character, step by step, and which step he has reached.
class ItemSetBuffDescWidget : public WidgetBase {
public:
    Ref<Button> Btn_Close;
    Ref<SmartGrid> grid_setitem;
    // How far all his equipment is strengthened, of which grade and tier it is, how far his accessories from
    // the store are strengthened. A kind without steps has no tab.
    Ref<TabMenu> strengthenEffectTab, gradeEffectTab, tierEffectTab, cashaccstrEffectTab;
    // The pictures of the steps, by their level. A step beyond them has that of the template.
    std::vector<Ref<Texture>> strengthen_icons, grade_icons, tier_icons, cashaccstr_icons;

    TabMenu* current_tab() const; // the one that is chosen
    void Set(const MonsterInfo& monsterInfo, TabMenu* selectedTab);

    void DoInvalidate() override; // of the player's character
    void onCreate() override;
    COMPONENT

private:
    struct Family {
        ItemSetBuffData::Type type = ItemSetBuffData::Type::None;
        int32_t reached = 0;
        const std::vector<Ref<Texture>>* icons = nullptr;
    };
    void showTitles(const ItemSetBuffTable::FindBuffResult& result);
    Family familyOf(const TabMenu* tab, const ItemSetBuffTable::FindBuffResult& result) const;

    TabMenuGroup tabs_;
};

// A step of a set: how many of its items one wears, and what that brings.
class SetItemListItem : public WidgetBase {
public:
    Ref<Label> tmp_desc;
    Ref<SceneObject> selectedObj; // marks the one that is reached
    Ref<Image> cardImg;           // its ground, in one of these colours
    Color enabledColor{1, 1, 1, 1}, disabledColor{1, 1, 1, 1};
    Ref<Image> strengthen_icon, grade_icon, tier_icon, cashaccstr_icon; // one of them is shown
    Ref<SmartGrid> abilityGrid;

    // The icons are those of its kind.
    void Set(bool isSelected, const RaceType& raceType, const ItemSetBuffData& buffData,
             const std::vector<Ref<Texture>>& icons);
    COMPONENT

private:
    void showIcon(const ItemSetBuffData& buffData, const std::vector<Ref<Texture>>& icons);
};

} // namespace game
