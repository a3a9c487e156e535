#pragma once

#include <cstdint>
#include <functional>
#include <string>
#include <utility>

#include "client/ui/sliders/RangeSlider.h"
#include "client/ui/windows/Parts.h"
#include "data/items/GradeType.h"

namespace game {

// Chooses items by grade, strengthening and tier: a line that tells what is chosen, and a panel to change it.
class ItemFilterGrade : public WidgetBase {
public:
    // What the filter lets through. Each range goes from the first value to the second, both included.
    struct FilterOption {
        std::pair<GradeType, GradeType> grade;
        std::pair<int32_t, int32_t> strengthen, tier;
        std::string GetDispString() const; // "C~U, +0~+20, 0~③"
    };

    Ref<Label> filterDisp;
    Ref<Button> Btn_SearchOption;
    Ref<SceneObject> panel;
    Ref<RangeSlider> grade, strengthen, tier; // in the panel
    Ref<Button> Btn_Apply, Btn_Close;         // the same
    std::function<void(const FilterOption&)> OnValueChanged;

    void Init(); // everything is chosen
    FilterOption GetValue() const;
    void Reset();
    void OnSearchOption();
    void OnApply();
    void OnClose(); // without a change

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT

private:
    void choose(const FilterOption& option);

    FilterOption saved_;  // the last that was applied
    FilterOption before_; // what counted when the panel was opened
};

} // namespace game
