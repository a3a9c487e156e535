#pragma once

#include <vector>

#include "client/widgets/points/InfoBarItem.h"

namespace game {

// On a window that wants the player to see his points, at the upper right over it. Of several the one that
// was shown last decides.
class OpenInfoBar : public Component {
public:
    bool coin = false, cash = false, skillpoint = false, jobpoint = false, masterypoint = false,
         warppoint = false, topaz = false, mileage = false, arenapoint = false, skylight = false,
         wrappingpoint = false;

    void onEnable() override;
    void onDisable() override;
    COMPONENT

private:
    void DoShow() const; // none of them: hides the bar
    std::vector<InfoBarItem::ValueType> list() const;

    inline static std::vector<const OpenInfoBar*> opened_; // that are shown
};

} // namespace game
