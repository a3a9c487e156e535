#pragma once

#include "engine/ui/Button.h"

namespace game {

// Stops the hero while he works on a quest by himself.
class QuestAutoUI : public Component {
public:
    Ref<Button> Btn_deactivate;

    void onCreate() override;
    void onFrame() override;
    COMPONENT
};

} // namespace game
