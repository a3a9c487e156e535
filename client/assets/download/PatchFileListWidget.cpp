/*
 * Keeps one status per file name in _infoList and hands the whole list to the grid, whose rows
 * show it through PatchFileListItem::Set.
 */
#include "client/assets/download/PatchFileListWidget.h"

#include <algorithm>

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(PatchFileListItem, Component, assetName, status)
AUTHORED(PatchFileListWidget, Component, rows<PatchFileListItem>(patchFileGrid))

void PatchFileListWidget::SetStatus(const std::string& name, const std::string& status) {
    const auto known = std::ranges::find(_infoList, name, &PatchFileInfo::name);
    if (known == _infoList.end()) {
        _infoList.push_back({name, status});
    } else {
        known->status = status;
    }
    Refresh();
}

void PatchFileListWidget::Refresh() {
    // While the widget is hidden only the list changes, so the grid shows old rows until a Refresh
    // after it is active again.
    if (object()->active()) patchFileGrid->SetData<PatchFileListItem>(_infoList);
}

void PatchFileListItem::Set(const PatchFileListWidget::PatchFileInfo& info, bool) {
    assetName->setText(info.name);
    status->setText(info.status);
}

} // namespace game
