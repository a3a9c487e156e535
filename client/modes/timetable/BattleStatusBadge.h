#pragma once

#include "engine/ui/Label.h"
#include "engine/ui/Shine.h"

namespace game {

// Says on the button of the timetable how many battles are on. The button shines while there are any.
class BattleStatusBadge : public Component {
public:
    Ref<Label> countBattleStatus;
    Ref<Shine> shinyBattleStatus;

    void onCreate() override;
    COMPONENT

private:
    void show();
};

} // namespace game
