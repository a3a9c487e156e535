#pragma once

#include <memory>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"
#include "client/widgets/UIInvalidationQueue.h"

namespace game {

class TeamInfo;

// A list of what the player's character has in one place, in four tabs: in his bag, in his warehouse.
class BagWidget : public WidgetBase, public SmartGrid::IDataProvider, public SmartGrid::IEmptyChecker {
public:
    using Row = std::shared_ptr<IBelongItem>;

    Ref<TabMenu> Tab_All, Tab_Equip, Tab_Consumable, Tab_Etc;
    Ref<Label> tmp_tabCountAll, tmp_tabCountEquip, tmp_tabCountConsumable, tmp_tabCountEtc;
    Ref<TabMenu> Tab_SortDesc; // turns the order round, but for what is pinned

    // These may be absent.
    Ref<Button> Btn_gold; // more of it
    Ref<Label> tmp_gold;
    Ref<UIInvalidationQueue> uiInvalidationQueue;
    Ref<SmartGrid> grid;
    int32_t itemEmptyCount = 20; // places, at least

    virtual void init(); // its window was opened
    // What is in the list with the tab that is selected, in order.
    const std::vector<Row>& rows() const { return rows_; }
    void setGridPosFirst() { gridPosReset_ = true; } // with the next refresh
    // Marks a row that is in sight, and no other.
    void SetSelected(const Row& row);
    static void OnGoldBtn();

    void DoInvalidate() override;
    int32_t count() const override;
    void Set(int32_t idx, SceneObject& obj, bool force) override;
    bool isEmpty() override { return rows_.empty(); }
    void onCreate() override;
    COMPONENT

protected:
    virtual bool isIn(const TabMenu* tab, const ItemData* data) const; // of one that is listed nowhere: false
    virtual int32_t CalcCount(const TabMenu* tab, const TeamInfo& team) const;
    virtual void refreshInfos(const TeamInfo& team) = 0; // finds the rows and shows how full it is
    virtual void OnTabChanged(TabMenu& tab);

    virtual void fill(ItemIconWidget& icon, const Row& row, bool force);
    virtual int32_t leftOf(const MaterialSchema& material) const; // the number on a stack
    virtual Row selectedRow() const;
    virtual void onTapped(const Row& row) = 0;

    TabMenuGroup tabs_;
    std::vector<Row> rows_;
    int32_t fixedItemCount_ = 0; // pinned ones, at the head of the rows

private:
    bool gridPosReset_ = false;
};

} // namespace game
