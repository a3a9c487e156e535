// What others have the maps show.
#include "client/field/maps/MinimapWidget.h"
#include "client/field/maps/RegionMapWindow.h"
#include "client/hud/MainUI.h"
#include "client/net/session/CurrentBattle.h"

namespace game {

// The minimap belongs to the main menu's window, so without one the entity is passed over, not
// kept for later.
void MainUI::addToMinimap(Entity& entity) {
    if (mainMenuWindow()) mainMenuWindow()->minimap->AddEntity(entity);
}
void MainUI::removeFromMinimap(Entity& entity) {
    if (mainMenuWindow()) mainMenuWindow()->minimap->RemoveEntity(entity);
}
void MainUI::RefreshMinimap(Entity& entity, bool add, bool enforce,
                            const std::function<void(MinimapMark&)>& onAdded) {
    if (!mainMenuWindow()) return;
    if (!add) {
        // Nothing was added here, so onAdded isn't called on this way.
        removeFromMinimap(entity);
    } else if (const auto mark = mainMenuWindow()->minimap->AddEntity(entity); mark && onAdded) {
        // Calling an empty std::function throws, so onAdded is tested as well as the mark.
        onAdded(*mark);
    }
    RegionMapWindow* const map = RegionMapWindow::shown; // the player may look at another field, or the world
    // An open region map is set again only while it shows the field of the current battle;
    // otherwise the player would be pulled away from the one he looks at.
    if (map && map->minimap->isActive() && map->fieldData() == CurrentBattle::getFieldData())
        map->Set(CurrentBattle::getFieldId(), enforce);
}

} // namespace game
