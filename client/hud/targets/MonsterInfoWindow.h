#pragma once

#include "client/ui/windows/Parts.h"

namespace game {

class HeroPortraitWidget;

// A monster in full: its kind, its element, and the things that it may leave. Opened with its
// std::shared_ptr<MonsterInfo>.
class MonsterInfoWindow : public WidgetWindow {
public:
    Ref<HeroPortraitWidget> portrait;
    Ref<Label> tmp_name, tmp_level;
    Ref<Label> tmp_tribe, tmp_attproperty, tmp_specialability; // its kind, its element, what only it can
    Ref<SmartGrid> rewardGrid;

    void DoInvalidate() override;
    COMPONENT
};

} // namespace game
