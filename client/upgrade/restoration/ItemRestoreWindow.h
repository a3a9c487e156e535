#pragma once

#include <vector>

#include "client/upgrade/ItemUpgradeWindow.h"
#include "client/upgrade/options/ItemOptionGrid.h"
#include "client/upgrade/pickers/ItemSelectGrid.h"
#include "client/widgets/ItemDurabilityWidget.h"

namespace game {

// Mends a worn out item: with stones, of which there may be two kinds, or by using up others like it. The
// operators may close either way.
class ItemRestoreWindow : public ItemUpgradeWindow, public ItemSelectGrid::Handler<ItemSchema> {
public:
    Ref<Label> tmp_name;
    Ref<ItemOptionWidget> ability; // may be absent
    Ref<TabMenu> Tab_Stone, Tab_Equip;
    Ref<SceneObject> Panel_Stone, Panel_Equip;
    Ref<SceneObject> resultEff; // plays when it is done

    // --- With stones ---
    Ref<TabMenu> stone1, stone2; // which kind
    Ref<ItemIconWidget> stoneIcon1, stoneIcon2;
    Color enoughColor{0, 1, 0.4f, 1}, notenoughColor{0.5f, 0.5f, 0.5f, 1}; // of their numbers

    // --- With other items ---
    Ref<ItemSelectGrid> selectGrid;
    Ref<ItemDurabilityWidget> durability; // also what they would give
    Ref<Button> Btn_RestoreByItems, Btn_Reset, Btn_AutoSelect;

    bool CanUseEquipRestore() const;
    static bool CanUseStoneRestore();
    int32_t GetRecoverDurabilityTotal() const; // of what is chosen

    void OnBtn() override; // with stones
    void OnBtnByItems();
    void OnAutoSelect();
    void OnReset();

    void RefreshItems(std::vector<std::shared_ptr<ItemSchema>>& items) override;
    void onChanged() override { Invalidate(); }
    ButtonHandler::Checkers GetCheckers(const ItemSchema& item) override;

    // Its param is the item.
    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    bool chooseWay(); // false when both are closed
    void showStones();
    void showItems();
    void DoSendByItems();
    Routine playEff();

    TabMenuGroup ways_, kinds_;
    bool isNew_ = true;
};

} // namespace game
