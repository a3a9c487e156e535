/*
 * Lists the players whom a spectator can follow, with the selected one marked. Each DoInvalidate
 * rebuilds its tiles from the lists of the base window, and a duel has two fixed tiles where the
 * others have grids. The window between servers also works with GlobalMobaUI: it tells it who is
 * selected, and its minimap corrects the camera and shows what the camera sees.
 */
#include "client/modes/competitions/ObserverWindows.h"

#include "client/field/maps/MinimapWidget.h"
#include "client/modes/competitions/GlobalMobaUI.h"
#include "client/modes/watching/ObserverPlayerWidget.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ObserverWindow_Arena, ObserverWindow, playerWidget, playerWidget2)
AUTHORED(ObserverWindow_ShowDownSingle, ObserverWindow, rows<ObserverPlayerWidget>(playerGrid))
AUTHORED(ObserverWindow_Moba, ObserverWindow, rows<ObserverPlayerWidget>(playerGrid),
         rows<ObserverPlayerWidget>(playerGrid2))
AUTHORED(ObserverWindow_GlobalMoba, ObserverWindow_Moba)

static void show(ObserverPlayerWidget& tile, const ObserverWindow& window, Monster& player) {
    const uint64_t uid = player.getUid();
    // A player whose card isn't in the cache is still shown, with null in its place.
    const auto card = window.cacheAvatars.find(uid);
    tile.SetPlayer(player, card == window.cacheAvatars.end() ? nullptr : card->second.get(),
                   uid == window.selectedUid());
}
// Those who have left the battle are no longer listed.
static void list(SmartGrid& grid, const ObserverWindow& window, std::vector<UnitLink> players) {
    // The list is a copy, so removing players here leaves the window's own list alone.
    std::erase_if(players, [](const UnitLink& each) { return !each; });
    grid.SetData<ObserverPlayerWidget>(players,
                                       [&window](const UnitLink& player, ObserverPlayerWidget& tile) {
                                           // The link is tested again, since it can become empty
                                           // once its player is gone.
                                           if (player) show(tile, window, *player);
                                       });
}

// Shows both players, or none as long as the red one is missing.
void ObserverWindow_Arena::DoInvalidate() {
    Monster* const red = players.empty() ? nullptr : players[0].get();
    Monster* const blue = players2.empty() ? nullptr : players2[0].get();
    // The tiles are crossed: red goes to playerWidget2 and blue to playerWidget.
    for (const auto& [tile, player] : {std::pair(playerWidget2, red), std::pair(playerWidget, blue)}) {
        red&& player ? show(*tile, *this, *player) : tile->Clear();
    }
}

void ObserverWindow_ShowDownSingle::DoInvalidate() {
    list(*playerGrid, *this, players);
}

void ObserverWindow_Moba::DoInvalidate() {
    list(*playerGrid, *this, players);
    list(*playerGrid2, *this, players2);
}

// --- Between servers ---

GlobalMobaUI* ObserverWindow_GlobalMoba::globalMobaUI() const {
    // Null without an interface or with that of another mode, so each caller has to check.
    return dynamic_cast<GlobalMobaUI*>(ui.get());
}

void ObserverWindow_GlobalMoba::Show(bool show) {
    ObserverWindow_Moba::Show(show);
    GlobalMobaUI* const shown = globalMobaUI();
    if (!show || !shown) return;
    // The minimap is captured by itself, so the function doesn't depend on this window. Without a
    // minimap the position stays as it is.
    CorrectObserverCameraPos = [minimap = shown->minimap](const Vector3& pos, float distance) {
        return minimap ? minimap->CorrectObserverCameraPos(pos, distance) : pos;
    };
    // Comes after the correction is set, so that this update can already use it.
    UpdateCamera();
}
void ObserverWindow_GlobalMoba::DoInvalidate() {
    ObserverWindow_Moba::DoInvalidate();
    if (GlobalMobaUI* const shown = globalMobaUI()) shown->SelectHero_Observer(selectedEntity);
}
void ObserverWindow_GlobalMoba::onFrame() {
    ObserverWindow_Moba::onFrame();
    GlobalMobaUI* const shown = globalMobaUI();
    if (!shown) return;
    // Done every frame because the camera can move without the lists being rebuilt.
    const auto [seen, distance] = CameraFocusPos();
    shown->minimap->MinimapFocusRect(seen, distance);
}

} // namespace game
