#pragma once

#include "client/app/storage/ClientSaveData.h"
#include "client/ui/windows/Parts.h"

namespace game {

// Switches one kind of targets on and off.
class TargetSelectOptionTabMenu : public TabMenu {
public:
    Ref<SceneObject> shadow; // over it while it is off

    void Set(TargetSelectOption option);
    COMPONENT

private:
    void OnTab();

    TargetSelectOption option_{};
};

// Whom the list of targets shows.
class TargetSelectOptionWindow : public WidgetWindow {
public:
    Ref<SmartGrid> playerGrid, monsterGrid;
    Ref<TargetSelectOptionTabMenu> allyTab, enemyTab; // all of one side

    bool closeOthers() const override { return false; }
    bool shouldBeOnCloseBtnList() const override { return true; }
    void DoInvalidate() override;
    COMPONENT
};

} // namespace game
