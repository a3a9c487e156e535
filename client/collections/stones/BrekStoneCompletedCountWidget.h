#pragma once

#include <memory>
#include <vector>

#include "client/ui/display/Progress.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

class AbilityElementWidget;
class BrekStoneCompletedCountData;
class RaceType;

// A buff for so many stones, brighter once the character has it.
class BrekStoneCompletedCountListItem : public WidgetBase {
public:
    Ref<Label> reqCount;
    Ref<AbilityElementWidget> ability;
    Color appliedColor{1, 1, 1, 1}, notAppliedColor{0.5f, 0.5f, 0.5f, 1};

    void Set(const RaceType& race, const BrekStoneCompletedCountData& data, int32_t stoneCompletedCount);
    COMPONENT
};

// Stands for a level: its bar is as full as that of a stone there.
class BrekStoneCompletedCountTabMenu : public TabMenu {
public:
    Ref<Slider> slider;

    void init(const ITabData& tabData) override;
    COMPONENT
};

// What the character gets for many stones of some level or a higher one.
class BrekStoneCompletedCountWidget : public WidgetBase {
public:
    class TabData;

    Ref<TabMenuGroupWidget> tabs; // BrekStoneCompletedCountTabMenu
    Ref<Label> tmp_level;         // tells which one is selected; may be absent
    Ref<SmartGrid> grid;          // BrekStoneCompletedCountListItem
    Ref<Progress> completedRate;  // towards the last buff

    int32_t selectedAbilityLevel() const; // 0 without a tab

    void Show(bool show) override;
    void DoInvalidate() override;
    COMPONENT

private:
    std::vector<std::shared_ptr<TabData>> tabDatas_;
};

class BrekStoneCompletedCountWidget::TabData : public ITabDataOf<BrekStoneCompletedCountTabMenu> {
public:
    const int32_t abilityLevel;

    explicit TabData(int32_t abilityLevel) : abilityLevel(abilityLevel) {}
    std::string getText() const override { return ""; }
};

} // namespace game
