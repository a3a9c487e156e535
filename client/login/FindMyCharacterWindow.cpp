/*
 * Fills a grid with one row for each character and reports the server of the row that is tapped.
 * Show keeps the callback and fills the rows; a tap goes from the row's button to the window,
 * which calls the callback and hides itself.
 */
#include "client/login/FindMyCharacterWindow.h"

#include <algorithm>

#include "client/texts/SystemDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(FindMyCharacterItem, Component, chrName, serverName, Btn_Select)
AUTHORED(FindMyCharacterWindow, WidgetWindow, rows<FindMyCharacterItem>(grid))

// --- A row ---

void FindMyCharacterItem::onCreate() {
    GUIHelper::AddButtonHandler(Btn_Select, [this] { OnSelected(); });
}

void FindMyCharacterItem::Set(const std::string& name, int32_t idx,
                              const SelectServerWindow::Servers& gameServerStatus) {
    serverIdx = idx;
    chrName->setText(name);
    // Null entries are skipped. With servers 1 and 2 in the list, idx 2 gets its built name and
    // idx 7 shows as "7".
    const bool isKnown = std::ranges::any_of(
        gameServerStatus, [idx](const auto& server) { return server && server->idx == idx; });
    serverName->setText(isKnown ? SystemDescTool::BuildServerName(idx) : toText(idx));
}

void FindMyCharacterItem::OnSelected() {
    if (auto* window = GUIHelper::getParent<FindMyCharacterWindow>(object())) window->OnSelected(serverIdx);
}

// --- The window ---

void FindMyCharacterWindow::Show(const Characters& characterList,
                                 const SelectServerWindow::Servers& gameServerStatuses,
                                 SelectServerWindow::Selected onGameServerSelected) {
    onGameServerSelected_ = std::move(onGameServerSelected);
    Show(true);
    // A copy, so that erasing the null entries leaves the caller's list as it was. The rows read
    // each character without a check.
    auto characters = *characterList;
    std::erase(characters, nullptr);
    const auto set = [gameServerStatuses](const auto& character, FindMyCharacterItem& row, bool) {
        row.Set(character->name, character->serverIdx, gameServerStatuses);
    };
    grid->SetData2<FindMyCharacterItem>(characters, set);
}

void FindMyCharacterWindow::OnSelected(int32_t serverIdx) {
    if (onGameServerSelected_) onGameServerSelected_(serverIdx);
    Show(false);
}

} // namespace game
