/*
 * Lists game servers in a grid and hands the index of the tapped one to a callback. The window
 * fills a row from a server's status, and the row keeps just the index. On a tap the row looks up
 * its window among its parents, and the window calls back and hides itself.
 */
#include "client/login/SelectServerWindow.h"

#include <algorithm>

#include "client/app/status/VersionCheckModule.h"
#include "client/texts/SystemDescTool.h"
#include "client/ui/helpers/GUIHelper.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SelectServerItem, Component, serverName, status, maxLevel)
AUTHORED(SelectServerWindow, WidgetWindow, rows<SelectServerItem>(grid))

// --- A row ---

void SelectServerItem::onCreate() {
    GUIHelper::AddButtonHandler(object(), [this] { OnSelected(); });
}

int32_t SelectServerItem::loadLevel(int32_t users) {
    const int32_t most = VersionCheckModule::serverstatus().ServerInfo.MaxUserPerGameServer;
    // The product is 64 bits wide so that it can't overflow. With a limit of 1000, 333 users give
    // 999 / 1000 = 0, 334 give 1, and 1000 give 3, which is cut to 2. A limit of 0 can't be
    // divided by and counts as 1.
    return most == 0 ? 1 : static_cast<int32_t>(std::clamp<int64_t>(int64_t{3} * users / most, 0, 2));
}

static std::string stateOf(const NetMsg::GameServerStatus& server) {
    // A lock outranks the restriction, and both outrank the load.
    if (server.lockLogin) return "locked";
    if (server.rectrictChrCreate) return "rectrictChrCreate";
    return toText(SelectServerItem::loadLevel(server.users));
}

void SelectServerItem::Set(const NetMsg::GameServerStatus& gs) {
    serverIdx = gs.idx;
    serverName->setText(SystemDescTool::BuildServerName(gs.idx));
    status->setText(SystemDescTool::BuildServerStatus(stateOf(gs)));
    const auto* parameters = Data::GameParameters();
    const int32_t* const cap = parameters ? parameters->maxLevelByServerIdx.find(gs.idx) : nullptr;
    // A server without an entry in the table, or a missing table, hides the label.
    maxLevel->object()->setActive(cap);
    if (cap) GUIHelper::setLevel(maxLevel, *cap);
}

void SelectServerItem::OnSelected() {
    if (auto* window = GUIHelper::getParent<SelectServerWindow>(object())) window->OnSelected(serverIdx);
}

// --- The window ---

void SelectServerWindow::Show(const Servers& gameServerList, Selected callback) {
    callback_ = std::move(callback);
    Show(true);
    auto servers = *gameServerList;
    // Works on a copy, because the row filler dereferences its entry and must not meet a null one.
    std::erase(servers, nullptr);
    grid->SetData2<SelectServerItem>(
        servers, [](const auto& server, SelectServerItem& row, bool) { row.Set(*server); });
}

void SelectServerWindow::OnSelected(int32_t serverIdx) {
    if (callback_) callback_(serverIdx);
    Show(false);
}

} // namespace game
