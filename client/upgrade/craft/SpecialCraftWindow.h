#pragma once

#include <memory>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/messages/PriceLabel.h"
#include "client/upgrade/craft/FilterGridData.h"
#include "client/upgrade/craft/SpecialCraftResultWindow.h"

namespace game {

class SpecialCraftData;

// Makes a better item of one that the character has.
class SpecialCraftWindow : public WidgetWindow, public SmartGrid::IEmptyChecker {
public:
    Ref<SmartGrid> craftGrid, selectItemGrid, resourceGrid; // recipes, items to choose from, materials
    Ref<SmartGrid> filterGrid;
    Ref<SceneObject> objFilter, objExitFilter;
    Ref<Button> Btn_Filter, Btn_CraftPrepare;
    Ref<TabMenu> selectTabs; // on: only what the character can wear
    Ref<ItemIconWidget> craftItem, craftresItem;
    Ref<Label> tmp_resultName, tmp_resName, tmp_desc;
    Ref<PriceLabel> priceWidget;
    // What the item has to have, and what comes of it.
    Ref<Label> body_resrank, body_resstr, body_restier, body_resslot, body_resultprob, body_resultstr,
        body_resulttier, body_resultslot;
    Ref<SpecialCraftResultWindow> resultWindow; // may be absent

    const SpecialCraftData* selected() const { return selected_; } // null for none
    const FilterGridData& filter() const { return *filterGridData_; }

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    bool isEmpty() override { return selected_ && candidates().empty(); } // for the chosen recipe
    COMPONENT

private:
    void onSelecttab(TabMenu& tab);
    void applyFilter();
    void refreshSpecialCraftDatas();
    void SubFilter(std::vector<const SpecialCraftData*>& recipes) const;
    void OnSpecialCraftSelected(const SpecialCraftData* recipe);
    std::vector<std::shared_ptr<ItemSchema>> candidates() const; // of the kind that the recipe takes
    void RefreshSelectItemGrid();
    void OnClickSelectItem(uint64_t id);
    std::shared_ptr<ItemSchema> chosenItem() const;
    void refreshSpecialCraftResDatas();
    void refreshSubBodyResItem();
    bool isEnoughResMat() const;
    bool isEnoughResItem() const;
    bool isClosed() const;
    void OnSpecialCraftPrepare();
    void OnSpecialCraft();

    std::shared_ptr<FilterGridData> filterGridData_;
    const SpecialCraftData* selected_ = nullptr;
    uint64_t selectedItemId_ = 0;
};

} // namespace game
