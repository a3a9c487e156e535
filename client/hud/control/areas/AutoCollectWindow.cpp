/*
 * Lets the player choose areas for gathering or for fishing, and keeps the ticked rows to one
 * kind. A new list starts with the kind in m_initSelectedType; after that mayTick limits what is
 * ticked all at once, and untickOthers clears the other kind after a single tick.
 */
#include "client/hud/control/areas/AutoCollectWindow.h"

#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(AutoCollectWindow, AreaWindow, m_initSelectedType)

void AutoCollectWindow::Set(const std::string& fieldId, OnConfirmed onConfirm, bool reset) {
    if (shouldBeReset) {
        list(fieldId, {NpcType::ResourceSpawnArea, NpcType::FishingSpawnArea});
        const NpcType ticked = m_initSelectedType == CollectType::Resource  ? NpcType::ResourceSpawnArea
                               : m_initSelectedType == CollectType::Fishing ? NpcType::FishingSpawnArea
                                                                            : NpcType::None;
        // With CollectType::None nothing is ticked, as the list holds only the other two types.
        tick([=](const NpcPointData& row) { return row.npcType == ticked; });
    }
    m_onConfirm = std::move(onConfirm);
    open(reset);
}

bool AutoCollectWindow::mayTick(const NpcPointData& row) const {
    return row.npcType == NpcType::ResourceSpawnArea;
}

bool AutoCollectWindow::untickOthers(const NpcPointData& ticked) {
    // Two ticked resource rows both become null when a fishing row is ticked; that row itself
    // stays, being of its own type.
    for (Row& each : m_selectedDatas) {
        if (each && each->npcType != ticked.npcType) each = nullptr;
    }
    return true;
}

void AutoCollectWindow::Set(int32_t idx, SceneObject& obj, bool) {
    if (auto* const row = obj.get<AutoCollectItem>()) setRow(*row, idx);
}

void AutoCollectWindow::confirm(Points chosen) {
    if (m_onConfirm) m_onConfirm(std::move(chosen));
}

} // namespace game
