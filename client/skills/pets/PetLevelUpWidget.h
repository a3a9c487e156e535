#pragma once

#include <cstdint>
#include <memory>
#include <type_traits>
#include <vector>

#include "client/skills/pets/CompanionWindow.h"
#include "client/skills/pets/PetBtn.h"
#include "client/upgrade/pickers/MaterialAccumGrid.h"

namespace game {

class CompanionGrowth;
class ItemFilterTab;

// Feeds a pet or vehicle. The player adds up equipment and food, and sees how far it would grow. Row is
// PetSchema or VehicleSchema.
template <class Row>
class CompanionLevelUpWidget : public CompanionFeeding<Row>, public MaterialAccumGrid::Handler {
public:
    using Companion = std::shared_ptr<Row>;
    using Things = MaterialAccumGrid::Things;

    Ref<std::conditional_t<std::is_same_v<Row, PetSchema>, PetBtn, VehicleBtn>> icon;
    Ref<Slider> expSlider, expSliderAdded; // what it has of its level, and what it would have
    Ref<Label> tmp_expLabel, tmp_levelBefore, tmp_levelAfter;
    Ref<MaterialAccumGrid> selectGrid; // what there is
    Ref<SmartGrid> selectedGrid;       // what it gets; a tap takes it back
    Ref<Button> btn_Ok, btn_Reset;
    Ref<SceneObject> levelUpEff, expUpEff; // may be absent
    Ref<ItemFilterTab> filterTab;          // adds all that a filter takes; may be absent

    void Set(const Companion& companion) override;
    const Companion& fed() const override { return fed_; }
    int32_t AccumExp() const { return accumExp_; } // that all of it brings

    bool OnAccum(const Things& accumList) override;
    void AccumFinish() override;
    void onClickAutoAllExp(); // until it is grown up, food first
    void OnConfirm();
    void OnReset();

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onFrame() override;

private:
    CompanionGrowth growth() const;
    void SetSelectItemList();
    void leaveOutWhatIsGone();
    void showFed();
    void remove(const std::shared_ptr<ISchema>& thing);
    void feedNextBatch();
    void endMeal();
    void showProgress(int64_t exp);

    Companion fed_;
    int32_t accumExp_ = 0;
    Things meal_; // what the player has confirmed, and it has not got yet
    // The gauge runs from one amount to the next. A part of 1 is its end.
    int64_t fromExp_ = 0, shownExp_ = 0;
    float progress_ = 1;
    int32_t shownLevel_ = 0;
};

class PetLevelUpWidget : public CompanionLevelUpWidget<PetSchema> {
public:
    COMPONENT
};
class VehicleLevelUpWidget : public CompanionLevelUpWidget<VehicleSchema> {
public:
    COMPONENT
};

} // namespace game
