#pragma once

#include <string>

#include "client/ui/windows/Parts.h"
#include "core/generic/Event.h"

namespace game {

class RegionMapWindow;
class WorldMapWidget;

// The world with all fields, and the map of the one that the player chooses. The parameter is the field with
// which it opens; as paramEx too it is only looked for on the world's map.
class WorldMapWindow : public WidgetWindow {
public:
    Ref<WorldMapWidget> worldmap;
    Ref<RegionMapWindow> regionMap;
    Ref<TabMenu> Tab_world;

    static Event<> toggled; // it opens or closes

    void ShowFieldInfo(const std::string& fieldId, bool initShow); // nothing for an empty one

    void Show(bool show) override;
    void DoInvalidate() override;
    void onCreate() override;
    void onFrame() override;
    COMPONENT

private:
    void refreshRegion();
};

} // namespace game
