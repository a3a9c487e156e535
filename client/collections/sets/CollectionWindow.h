#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "client/ui/drag/TestClick.h"
#include "client/ui/tabs/TabMenuGroupWidget.h"
#include "client/ui/windows/Parts.h"
#include "data/collections/CollectionType.h"

namespace game {

class CollectionAutoCompleteWidget;
class CollectionData;
class CollectionDetailWidget;
class CollectionListWidget;

// The player's collections. What he gives to them is gone, and a complete one makes him stronger, for good or
// for some time. Its param is a CollectionType, whose tab is selected then, or none for the last one.
class CollectionWindow : public WidgetWindow {
public:
    class TabData;

    Ref<CollectionListWidget> list;
    Ref<CollectionDetailWidget> detail;
    Ref<CollectionAutoCompleteWidget> autoComplete;
    Ref<Button> Btn_AutoComplete;
    Ref<TabMenuGroupWidget> tabs;
    Ref<Label> completedNums;
    // What all of them bring, and a filter by that: the buttons are hidden where the parts are absent.
    Ref<Button> Btn_ShowBuffList, Btn_Filter;
    Ref<WidgetBase> buffDetailList, filterWidget;

    CollectionType preSelType = CollectionType::Costume; // the kind whose tab is selected

    // For testers: completes the collections, or takes them away when all of them are complete. Nothing
    // happens for other accounts.
    static void CheatToggle(const std::vector<int32_t>& ids);

    void Show(bool show) override;
    void DoInvalidate() override;
    bool Close() override; // what lies over it closes first
    void onCreate() override;
    COMPONENT

private:
    std::vector<std::shared_ptr<TabData>> offeredTabs() const;
    void showTabs();
    void OnTabChanged(CollectionType type);
    void OnCheatTab(); // for game masters: all collections of the tab
    void OnListClicked(const CollectionData& data);
    void OnAutoComplete();
    void InvalidatePeriodicCollection();

    TestClick tabClick_{3, 1};
};

class CollectionWindow::TabData : public ITabData {
public:
    const CollectionType type;

    explicit TabData(CollectionType type) : type(type) {}
    std::string getText() const override;
    void initNotifier(TabMenu& tab, INotifierWidget* notifier) override;
};

} // namespace game
