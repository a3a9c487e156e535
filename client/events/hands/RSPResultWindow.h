#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

class EventDataInfo;

// How a game of rock, paper, scissors has ended, over its window; for the winner with what he gets.
class RSPResultWindow : public WidgetBase {
public:
    Ref<Button> bg, btnWinOK, btnLoseOK;
    Ref<SceneObject> win, lose;
    Ref<SmartGrid> itemGrid;

    void Set(const EventDataInfo& event, bool isWin);
    void onCreate() override;
    COMPONENT
};

} // namespace game
