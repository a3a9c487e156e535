#pragma once

#include <cstdint>
#include <functional>
#include <memory>
#include <type_traits>
#include <vector>

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/skills/pets/CompanionWindow.h"
#include "client/store/results/StoreRecombineWidget.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/upgrade/pickers/ItemSelectGrid.h"

namespace game {

class CombineInfo;

// Combines pets or vehicles of a grade into better ones, several at a time. Scrolls make that likelier. Row
// is PetSchema or VehicleSchema.
template <class Row>
class CompanionCombineWidget : public CompanionCombination<Row>,
                               public ItemSelectGrid::Handler<Row>,
                               public StoreRecombineWidget::IRecombineWidget {
public:
    using Companion = std::shared_ptr<Row>;

    Ref<TabMenuGroupWidget> gradeTabs;
    Ref<ItemSelectGrid> selectGrid; // what there is of the grade
    Ref<SmartGrid> selecteds;       // what is chosen
    Ref<Label> tmp_reqnum, tmp_selectgrade, probDist;
    Ref<Button> Btn_AutoSelect, btn_combine;
    // Scrolls, while the operators have not closed them: those for this grade, and the one that the player
    // uses.
    Ref<SceneObject> boostObj, boostScrollObj;
    Ref<SmartGrid> boostScrollGrid;
    Ref<ItemIconWidget> boostIcon;
    Ref<Label> boostNum;
    Color sufficientColor{1, 1, 1, 1}, insufficientColor{1, 0, 0, 1};

    void Set(std::function<void()> onCombined) override;
    void SelectGrade(GradeType grade);
    void SelectBoostScroll(ItemType scroll); // a second time: none
    void onAutoSelect();
    void onCombine();

    void RefreshItems(std::vector<Companion>& items) override;
    void onChanged() override { this->Invalidate(); }
    ButtonHandler::Checkers GetCheckers(const Row& companion) override;

    GradeType GetGrade() const override { return selectedGrade_; }
    int32_t GetCombineableCount() const override;
    void DoRecombine() override;

    void DoInvalidate() override;
    void onCreate() override;

private:
    const CombineInfo* rule() const; // null for a grade without one
    bool filter(const Row& companion) const;
    std::vector<ItemType> offeredScrolls() const;
    void showSelected();
    void showScrolls(const std::vector<ItemType>& offered, ItemType chosen, int32_t need);

    GradeType selectedGrade_ = GradeType::None; // until it is first shown
    std::function<void()> combineResultCallback_;
};

class PetCombineWidget : public CompanionCombineWidget<PetSchema> {
public:
    COMPONENT
};
class VehicleCombineWidget : public CompanionCombineWidget<VehicleSchema> {
public:
    COMPONENT
};

} // namespace game
