/*
 * Gathers the buffs that a derived list hands out, sums them by ability and shows one row for each
 * ability. DoInvalidate rebuilds the lines through collect and add; the derived class supplies
 * names and may word the values differently. Holding a row opens a tooltip that splits its sum by
 * source.
 */
#include "client/collections/parts/BuffListWidget.h"

#include <algorithm>

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "core/values/RaceType.h"
#include "data/states/SkillBuffUnit.h"

namespace game {

AUTHORED(BuffListItem, Component, icon, tmp_abilname, tmp_val)
AUTHORED(BuffDetailElem, Component, tmp_name, tmp_abiltype, tmp_amount)
AUTHORED(BuffDetailToolTip, TooltipWidget, rows<BuffDetailElem>(grid))
AUTHORED(BuffListWidget, WidgetBase, rows<BuffListItem>(grid), tooltip, optional(nothing))

// --- Sums ---

void BuffSum::add(const Amount& amount) {
    (amount.type == Amount::Type::RATE ? rate : points) += amount.val;
}

// Rate 5 and points 3 give "5%, 3", and points alone leave the rate out. When both are 0 the rate
// is written all the same, so the text isn't empty.
std::string BuffSum::text() const {
    const bool isRate = rate != 0 || points == 0;
    std::string text = isRate ? MonsterDescTool::BuildAmount(Amount::Type::RATE, rate) : "";
    if (points == 0) return text;
    if (!text.empty()) text += ", ";
    return text + MonsterDescTool::BuildAmount(Amount::Type::POINT, points);
}

std::string BuffSum::gains() const {
    // Each part is cut off at 0 by itself: rate -2 with points 3 leaves the points. The test below
    // is needed because text() would write a zero rate where nothing is left.
    const BuffSum gained{std::max(rate, 0.0f), std::max(points, 0.0f)};
    return gained.rate > 0 || gained.points > 0 ? gained.text() : "";
}

// --- A line ---

void BuffListItem::onCreate() {
    GUIHelper::AddLongButtonAndAddListener(object(), {},
                                           [this] {
                                               // Looked up when the row is held, so a row that was
                                               // set again uses its latest action; an empty one is
                                               // skipped.
                                               if (onHold_) onHold_();
                                           },
                                           {});
}

void BuffListItem::Set(const RaceType& race, const BuffLine& line, const std::string& value,
                       std::function<void()> onHold) {
    onHold_ = std::move(onHold);
    MonsterDescTool::setAbilityIcon(icon, line.ability);
    GUIHelper::setText(tmp_abilname, MonsterDescTool::BuildAbilityTypeName(race, line.ability));
    GUIHelper::setText(tmp_val, value);
}

void BuffDetailToolTip::Show(const RaceType& race, const BuffLine& line, const NameOf& nameOf) {
    const std::string ability = MonsterDescTool::BuildAbilityTypeName(race, line.ability);
    // The ability's name and `nameOf` are copied into the function that fills the rows, so it
    // doesn't lean on this call's variables.
    grid->SetData<BuffDetailElem>(line.sources,
                                  [ability, nameOf](const BuffLine::Source& source, BuffDetailElem& row) {
                                      GUIHelper::setText(row.tmp_name, nameOf(source.id));
                                      GUIHelper::setText(row.tmp_abiltype, ability);
                                      GUIHelper::setText(row.tmp_amount, source.sum.text());
                                  });
    TooltipWidget::Show();
}

// --- The list ---

void BuffListWidget::add(int32_t id, const SkillBuffUnit& buff) {
    auto line = std::ranges::find(lines_, buff.abilityType, &BuffLine::ability);
    // A new ability goes to the end, which keeps the order of first appearance. The iterator is
    // taken from insert, as the old one is invalid afterwards.
    if (line == lines_.end()) line = lines_.insert(line, {buff.abilityType, {}, {}});
    line->sum.add(buff.amount);
    // Compares with the last source alone, which is why collect has to give the buffs of one
    // source in a row. Ids 7, 7, 9 make two sources; 7, 9, 7 would make three.
    if (line->sources.empty() || line->sources.back().id != id) line->sources.push_back({id, {}});
    line->sources.back().sum.add(buff.amount);
}

void BuffListWidget::DoInvalidate() {
    if (!isActive() || !Session::getTeamInfo()) return; // showing it refreshes it
    lines_.clear();
    collect([this](int32_t id, const SkillBuffUnit& buff) { add(id, buff); });
    EngineHelper::setActive(nothing, lines_.empty());
    const RaceType race = mine().raceType();
    grid->SetData<BuffListItem>(lines_, [this, race](const BuffLine& line, BuffListItem& item) {
        // The line is captured as a copy, because the next refresh clears `lines_` while the row
        // may still hold this action.
        item.Set(race, line, valueOf(line.sum), [this, race, line] {
            tooltip->Show(race, line, [this](int32_t id) { return nameOf(id); });
        });
    });
}

} // namespace game
