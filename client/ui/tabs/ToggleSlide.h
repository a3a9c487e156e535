#pragma once

#include <vector>

#include "client/ui/motion/PositionTween.h"
#include "client/ui/tabs/TabMenu.h"

namespace game {

// A switch whose knob slides. Whoever has it reads and sets `tab`.
class ToggleSlide : public Component {
public:
    Ref<TabMenu> tab;                            // may be absent
    std::vector<Ref<PositionTween>> transitions; // to where they end while it is on

    void onStart() override;
    void bare() override;
    COMPONENT

private:
    void OnToggle(TabMenu& clicked);
};

} // namespace game
