#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

class FieldGuideData;
class FieldGuideDetailWidget;
class FieldGuideListWidget;
class TabMenuGroupWidget;
enum class FieldGuideType : int32_t;

// What there is to defeat and to find this week, and what that brings. It may get the FieldGuideType with
// which it begins.
class FieldGuideWindow : public WidgetWindow {
public:
    class TabData;           // one type
    class GlobalNetReceiver; // keeps the character's field guide up to date

    Ref<TabMenuGroupWidget> tabs;
    Ref<FieldGuideListWidget> list;
    Ref<FieldGuideDetailWidget> detail;
    Ref<Label> completedDescription; // with a LabelLocalFormat
    Ref<Image> iconGetSpecialReward;
    Ref<Button> btnGetSpecialReward;

    void OnTabChanged();
    void OnTabSpecialReward();
    void OnGetSpecialReward();
    void OnStateChanged(int32_t newSeed);

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onEnable() override;
    void onDisable() override;
    COMPONENT

private:
    FieldGuideType chosen() const;               // that of the tab
    const FieldGuideData* specialReward() const; // of this week; null for none
    void showSpecialReward();
};

} // namespace game
