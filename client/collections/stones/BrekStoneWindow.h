#pragma once

#include <string>

#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/ui/windows/Parts.h"
#include "data/collections/BrekStoneTable.h"

namespace game {

class BrekStoneBuffListWidget;
class BrekStoneCompletedCountWidget;
class BrekStoneDetailWidget;
class BrekStoneListFilterWidget;
class BrekStoneListWidget;

// The player's stones. Each takes a material and gold, and gives him something at a level that is drawn.
class BrekStoneWindow : public WidgetWindow {
public:
    class TabData;

    Ref<BrekStoneListWidget> list;
    Ref<BrekStoneDetailWidget> detail;
    Ref<BrekStoneBuffListWidget> buffDetailList;
    Ref<BrekStoneCompletedCountWidget> completedCount;
    Ref<BrekStoneListFilterWidget> filterWidget;
    Ref<Button> Btn_ShowBuffList, Btn_ShowCompletedCount, Btn_Filter;
    Ref<TabMenuGroupWidget> tabs;
    Ref<Label> completedNums;

    BrekStoneTabType preSelType = BrekStoneTabType::Normal; // whose tab is selected

    void Show(bool show) override;
    void DoInvalidate() override;
    bool Close() override; // what lies over it closes first
    void onCreate() override;
    COMPONENT

private:
    void OnTabChanged(BrekStoneTabType type);
    void OnListClicked(const BrekStoneData& data);
    void OnShowBuffList();
    void OnShowCompletedCount();
    void InvalidatePeriodicBrekStone();
};

class BrekStoneWindow::TabData : public ITabData {
public:
    const BrekStoneTabType type;

    explicit TabData(BrekStoneTabType type) : type(type) {}
    std::string getText() const override;
};

} // namespace game
