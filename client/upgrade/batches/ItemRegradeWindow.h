#pragma once

#include "client/upgrade/batches/ItemBatchWindow.h"

namespace game {

class TabDataGrade;

// Draws the grades of items anew: each becomes the same thing in another grade. Those that have not reached
// the wanted one stay chosen for another try.
class ItemRegradeWindow : public ItemBatchWindow {
public:
    GradeType TargetGradeMin = GradeType::C, TargetGradeMax = GradeType::RS; // what can be wanted
    Ref<TabMenuGroupWidget> restoreBtns;

    ItemRegradeWindow() : ItemBatchWindow(ItemTotalWorkType::Regrade) {}

    bool FilterItem(const ItemSchema& item) const override;
    bool isBelowTarget(const ItemSchema& item) const override;
    void SendRequest(const Items& items) override;
    COMPONENT

protected:
    std::vector<ItemType> stones() const override { return stonesOf(ItemKindType::RegradeStone); }
    void offerTargets() override;
    void offerButton(const Items& chosen) override { offerForStones(chosen, false); }

private:
    void OnTargetGradeChanged(const TabDataGrade& tab);

    GradeType targetGrade = GradeType::None;
};

} // namespace game
