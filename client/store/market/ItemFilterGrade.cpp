/*
 * Holds the grade, strengthening and tier filter as three range sliders in a panel, with a line of
 * text that sums them up. GetValue reads the sliders directly, so their positions are what counts,
 * and saved_ and before_ serve to set them back. Opening the panel puts the last applied ranges on
 * the sliders; OnApply stores and reports the new ones; OnClose returns to what counted before the
 * opening. Init must come first, since it gives the sliders their elements.
 */
#include "client/store/market/ItemFilterGrade.h"

#include <numeric>

#include "client/inventory/icons/ItemGradeWidget.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "data/growth/ItemStrengthenTable.h"
#include "data/growth/ItemTierTable.h"

namespace game {

AUTHORED(ItemFilterGrade, WidgetBase, filterDisp, Btn_SearchOption,
         within(panel, grade, strengthen, tier, Btn_Apply, Btn_Close))

// "A" or "C~A".
template <class T, class Name>
static std::string span(const std::pair<T, T>& range, const Name& name) {
    if (range.first == range.second) return name(range.first);
    return format("{0}~{1}", name(range.first), name(range.second));
}

std::string ItemFilterGrade::FilterOption::GetDispString() const {
    const auto levelName = [](int32_t level) { return format("+{0}", level); };
    return format("{0}, {1}, {2}", span(grade, [](GradeType each) { return toText(each); }),
                  span(strengthen, levelName), span(tier, GUIHelper::getTierString));
}

void ItemFilterGrade::onCreate() {
    onClick(Btn_SearchOption, [this] { OnSearchOption(); });
    onClick(Btn_Apply, [this] { OnApply(); });
    onClick(Btn_Close, [this] { OnClose(); });
    InnerPanel::on(*panel, [this] { OnClose(); });
}

static std::vector<int32_t> upTo(int32_t last) {
    // Both ends count, hence one more than last: upTo(3) gives 0, 1, 2, 3.
    std::vector<int32_t> all(static_cast<std::size_t>(last) + 1);
    std::iota(all.begin(), all.end(), 0);
    return all;
}

void ItemFilterGrade::Init() {
    const auto write = [](SceneObject& marker, const std::string& text) {
        GUIHelper::setText(marker.getInTree<Label>(true), text);
    };
    // ExchangeSearchOptionWidget relies on C being the lowest grade here: it turns a lower end of
    // C into None.
    grade->Init(
        std::vector{GradeType::C, GradeType::B, GradeType::A, GradeType::S, GradeType::RS, GradeType::U},
        [=](GradeType each, SceneObject& marker) {
            auto* const picture = marker.getInTree<ItemGradeWidget>(true);
            picture ? picture->Set(each, false) : write(marker, toText(each));
        });
    strengthen->Init(upTo(ItemStrengthenTable::MaxStrengthen), [=](int32_t each, SceneObject& marker) {
        write(marker, GUIHelper::buildInt(each, true));
    });
    tier->Init(upTo(ItemTierTable::MaxTier),
               [=](int32_t each, SceneObject& marker) { write(marker, GUIHelper::getTierString(each)); });
    saved_ = GetValue();
    panel->setActive(false);
    DoInvalidate();
}

ItemFilterGrade::FilterOption ItemFilterGrade::GetValue() const {
    return {grade->GetRangeValue<GradeType>(), strengthen->GetRangeValue<int32_t>(),
            tier->GetRangeValue<int32_t>()};
}

void ItemFilterGrade::choose(const FilterOption& option) {
    grade->SetRange<GradeType>(option.grade.first, option.grade.second);
    strengthen->SetRange(option.strengthen.first, option.strengthen.second);
    tier->SetRange(option.tier.first, option.tier.second);
}

void ItemFilterGrade::OnSearchOption() {
    // Pressed again while the panel is open, the button must not overwrite before_ with ranges
    // that were never applied.
    if (!panel->active()) before_ = GetValue();
    choose(saved_);
    panel->setActive(true);
}

void ItemFilterGrade::OnClose() {
    // The search window also calls this when the panel is already shut; restoring before_ then
    // could undo an applied filter.
    if (!panel->active()) return;
    // With +0~+20 at the opening and the slider moved to +5~+10, this brings back +0~+20.
    choose(before_);
    panel->setActive(false);
    DoInvalidate();
}

void ItemFilterGrade::OnApply() {
    saved_ = GetValue();
    // The panel is still open during this call, so a handler that called OnClose would put the
    // sliders back to before_.
    if (OnValueChanged) OnValueChanged(saved_);
    panel->setActive(false);
    DoInvalidate();
}

void ItemFilterGrade::Reset() {
    for (RangeSlider* const each : {grade.get(), strengthen.get(), tier.get()}) each->Reset();
    // Without this, closing an open panel afterwards would bring back the ranges from before the
    // reset.
    before_ = GetValue();
    DoInvalidate();
}

void ItemFilterGrade::DoInvalidate() {
    if (grade->elemCount() == 0) return;
    filterDisp->setText(GetValue().GetDispString());
}

} // namespace game
