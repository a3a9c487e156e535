#pragma once

#include <vector>

#include "client/ui/windows/Parts.h"

namespace game {

class EncyclopediaEquipData;
class EncyclopediaItem;
class IEncyclopediaData;
class ItemAbilityWidget;
class ItemData;
class ItemIconWidget;
class ModelViewer;
class TabMenuGroupWidget;
enum class GradeType : int32_t;

// Shows the chosen entry of the encyclopedia.
class EncyclopediaDetailBaseWidget : public WidgetBase {
public:
    void Set(const IEncyclopediaData& entry);
    COMPONENT

protected:
    template <class Data>
    const Data* dataAs() const { // null for another kind
        return dynamic_cast<const Data*>(data_);
    }
    const IEncyclopediaData* data() const { return data_; }

private:
    const IEncyclopediaData* data_ = nullptr;
};

// A pet, a vehicle or a costume, as it looks.
class EncyclopediaDetailWidget_PVC : public EncyclopediaDetailBaseWidget {
public:
    Ref<Label> title;
    Ref<ItemAbilityWidget> ability;
    Ref<ModelViewer> modelViewer;
    Ref<Button> Btn_Acquire;

    void OnAcquire();

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void showCostume(const EncyclopediaItem& costume);
};

// A piece of equipment: its forms and grades, strengthened as the player likes, beside what he wears.
class EncyclopediaDetailWidget_Equip : public EncyclopediaDetailBaseWidget {
public:
    Ref<ItemAbilityWidget> ability_cur, ability_equiped;
    Ref<ItemIconWidget> icon;
    Ref<Label> title, equipedItem;
    Ref<SceneObject> noEquipedItem;
    Ref<SmartGrid> gradeGrid;
    Ref<TabMenu> Tab_Normal, Tab_Crafted, Tab_NoLimited;
    Ref<TabMenuGroupWidget> strBtns, tierBtns;
    Ref<Label> reqLv;
    Ref<Button> Btn_Acquire;

    void OnSubGradeSelected(GradeType grade);
    void OnAcquireClicked();

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void InvalidateSpecialTab(const EncyclopediaEquipData& entry);
    const ItemData* GetItemData(const EncyclopediaEquipData& entry) const; // of the chosen form
    void chooseGrades(const ItemData& item);
    void showGrades();
    void showWorn(const EncyclopediaEquipData& entry);

    TabMenuGroup specialTabs_;
    const ItemData* subGradeCraftData_ = nullptr; // whose grades are offered
    std::vector<const ItemData*> subGradeDatas_;  // the lowest first
    const ItemData* subGradeSelectedData_ = nullptr;
    int32_t selectedStrengthen_ = 0, selectedTier_ = 0;
};

// A thing in a group.
class EncyclopediaDetailListItem : public Component {
public:
    Ref<ItemIconWidget> icon;
    Ref<Label> title;
    Ref<ItemAbilityWidget> ability; // only of what does something when it is used
    Ref<Button> Btn_Acquire;

    void Set(const EncyclopediaItem& item);
    COMPONENT
};

// A group of things that are used up.
class EncyclopediaDetailWidget_Item : public EncyclopediaDetailBaseWidget {
public:
    Ref<Label> title;
    Ref<SmartGrid> list;

    void DoInvalidate() override;
    COMPONENT
};

} // namespace game
