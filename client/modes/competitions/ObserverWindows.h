#pragma once

#include "client/modes/watching/ObserverWindow.h"
#include "client/ui/lists/SmartGrid.h"

namespace game {

class GlobalMobaUI;
class ObserverPlayerWidget;

// What those who watch a competition see of its players. ObserverManager finds each by its type of battle.

class ObserverWindow_Arena : public ObserverWindow {
public:
    Ref<ObserverPlayerWidget> playerWidget, playerWidget2; // the blue and the red one

    void DoInvalidate() override;
    COMPONENT
};

class ObserverWindow_ShowDownSingle : public ObserverWindow {
public:
    Ref<SmartGrid> playerGrid;

    void DoInvalidate() override;
    COMPONENT
};

class ObserverWindow_Moba : public ObserverWindow {
public:
    Ref<SmartGrid> playerGrid, playerGrid2; // red and blue

    void DoInvalidate() override;
    COMPONENT
};

// Its minimap also shows what the camera sees, and moves the camera.
class ObserverWindow_GlobalMoba : public ObserverWindow_Moba {
public:
    void Show(bool show) override;
    void DoInvalidate() override;
    void onFrame() override;
    COMPONENT

private:
    GlobalMobaUI* globalMobaUI() const; // or none
};

} // namespace game
