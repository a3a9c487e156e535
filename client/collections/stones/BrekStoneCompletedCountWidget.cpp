/*
 * Shows the buffs that come with a number of stones at a chosen level. The first Show makes one
 * tab for each distinct level of the table and keeps them; each Show selects the lowest again. A
 * change of tab only invalidates, and DoInvalidate reads the level back from the tabs to fill the
 * rows and the bar. Levels start at 0 in the data and at 1 on the screen.
 */
#include "client/collections/stones/BrekStoneCompletedCountWidget.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "client/widgets/AbilityElementWidget.h"
#include "data/collections/BrekStoneCompletedCountTable.h"

namespace game {

AUTHORED(BrekStoneCompletedCountListItem, WidgetBase, reqCount, ability, appliedColor, notAppliedColor)
AUTHORED(BrekStoneCompletedCountTabMenu, TabMenu, slider)
AUTHORED(BrekStoneCompletedCountWidget, WidgetBase, tabs, optional(tmp_level),
         rows<BrekStoneCompletedCountListItem>(grid), completedRate)

static const BrekStoneCompletedCountTable& table() {
    return Data::LoadedTable<BrekStoneCompletedCountTable>();
}

void BrekStoneCompletedCountListItem::Set(const RaceType& race, const BrekStoneCompletedCountData& data,
                                          int32_t stoneCompletedCount) {
    GUIHelper::setFormat(reqCount, "BrekStoneWindow", "completedcount.listitemheader", data.reqCount);
    ability->Set(race, data.buff.abilityType, data.buff.amount);
    // Reaching the number is enough: with reqCount 10, 9 stones give notAppliedColor and 10 give
    // appliedColor.
    const Color& color = stoneCompletedCount < data.reqCount ? notAppliedColor : appliedColor;
    reqCount->color = color;
    ability->SetColor(color);
}

void BrekStoneCompletedCountTabMenu::init(const ITabData& tabData) {
    TabMenu::init(tabData);
    // The cast is unchecked, so this menu can be used with no other tab data than that of
    // BrekStoneCompletedCountWidget.
    const auto& data = static_cast<const BrekStoneCompletedCountWidget::TabData&>(tabData);
    // Of 4 levels, level 0 fills a quarter and level 3 the whole bar. Without the casts the
    // integer division would give 0 for all but the last.
    GUIHelper::setValue(
        slider, static_cast<float>(data.abilityLevel + 1) / static_cast<float>(table().AbilityLevelCount()));
}

int32_t BrekStoneCompletedCountWidget::selectedAbilityLevel() const {
    const auto selected = tabs->GetSelected<TabData>();
    return selected ? selected->abilityLevel : 0;
}

void BrekStoneCompletedCountWidget::Show(bool show) {
    if (show) {
        if (tabDatas_.empty()) {
            for (const auto* const each : table().GetAll()) {
                // A level can have several rows but gets one tab: rows of levels 1, 0, 1 make tabs
                // 1 and 0, which the sort turns into 0 and 1.
                const auto same = std::ranges::find(tabDatas_, each->abilityLevel, &TabData::abilityLevel);
                if (same == tabDatas_.end())
                    tabDatas_.push_back(std::make_shared<TabData>(each->abilityLevel));
            }
            std::ranges::sort(tabDatas_, {}, [](const auto& tab) { return tab->abilityLevel; });
        }
        tabs->init<TabData>([this](const auto&) { Invalidate(); }, 0, tabDatas_);
        // Relies on the sort above for the front tab to be the lowest level. An empty table makes
        // no tabs, and front() must not be called then.
        if (!tabDatas_.empty()) tabs->SetSelected(tabDatas_.front());
    }
    WidgetBase::Show(show);
}

void BrekStoneCompletedCountWidget::DoInvalidate() {
    const int32_t level = selectedAbilityLevel();
    const auto* const milestones = table().GetDatasByAbilityLevel(level);
    // A level without rows leaves the former drawing in place.
    if (!milestones || !Session::getTeamInfo()) return;
    const int32_t count = mine().collection.GetBrekStoneCompletedCount(level);
    GUIHelper::setFormat(tmp_level, "BrekStoneWindow", "completedcount.level", level + 1);
    grid->SetData<BrekStoneCompletedCountListItem>(
        *milestones,
        [count, race = mine().raceType()](const auto* data, BrekStoneCompletedCountListItem& row) {
            row.Set(race, *data, count);
        });
    // The last row is the goal, so a level's rows have to rise in reqCount and must not be empty.
    // With rows at 5, 10 and 20, 12 stones show as 12 of 20.
    completedRate->Set(count, milestones->back()->reqCount);
}

} // namespace game
