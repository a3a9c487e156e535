/*
 * Keeps the minimap, the party's list and the channel number in step with the field that the
 * character is in. The entities come from the store of the running BattleScene, and the same list
 * goes to both minimap and party.
 */
#include "client/battle/view/stage/BattleScene.h"
#include "client/field/maps/MinimapWidget.h"
#include "client/field/maps/WorldMapWindow.h"
#include "client/hud/MainMenuWindow.h"
#include "client/net/session/CurrentBattle.h"
#include "client/social/party/PartyWidget.h"
#include "client/ui/windows/WindowManager.h"
#include "client/widgets/channels/ChannelWidget.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"

namespace game {

// --- Where the character is ---

void MainMenuWindow::initMinimap(const FieldData& fieldData) {
    minimap->init(Data::FieldTable()->FindMinimapFieldData(fieldData), false);
    minimap->setActiveByMinimapFieldData();
    if (running()) showEntities();
}

void MainMenuWindow::showEntities() {
    const BattleScene* const scene = BattleScene::instance();
    if (!scene) return;
    minimap->setEntityList(scene->minimapStore_Entity.list());
    // made gives null while the party's part is not built; it is not built just for this.
    if (PartyWidget* const members = party.made()) members->SetMembers(scene->minimapStore_Entity.list());
}

void MainMenuWindow::openWorldMap() {
    const FieldData* const field = CurrentBattle::getFieldData();
    const FieldData* const shown = minimap->fieldData();
    // The battle's field decides whether the map may open, but the map opens at the field that the
    // minimap shows.
    if (field && shown && field->canOpenWorldMap())
        WindowManager::open<WorldMapWindow>(true, shown->id.get());
}

int32_t MainMenuWindow::ChannelNumber() const {
    const ChannelWidget* const channel = channelWidget.made();
    return channel ? channel->ChannelNumber() : -1;
}
void MainMenuWindow::setChannelNumber(int32_t number) {
    if (ChannelWidget* const channel = channelWidget.made()) channel->setChannelNumber(number);
    // The minimap is told even when the channel part is not built; -1 stands for no channel.
    minimap->SetChannelText(number != -1, ChannelWidget::GetChannelNumber(number));
}

} // namespace game
