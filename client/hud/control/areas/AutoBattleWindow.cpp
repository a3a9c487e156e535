/*
 * Lets the player choose areas to fight in, together with a feeding setting and one of two tabs.
 * Set builds a new list only while shouldBeReset holds; otherwise the earlier rows and ticks are
 * shown again, and just the callback is replaced. The parameter reset merely scrolls the grid to
 * its start.
 */
#include "client/hud/control/areas/AutoBattleWindow.h"

#include <algorithm>

#include "client/battle/control/HeroController.h"
#include "client/inventory/feeding/AutoFeedingWidget.h"
#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(AutoBattleWindow, AreaWindow, m_selectAll, m_btnNear, m_btnUnlimit, m_autoFeedingWidget)

void AutoBattleWindow::Set(const std::string& fieldId, const Vector3& heroPos, OnConfirmed onConfirm,
                           bool reset) {
    if (shouldBeReset) {
        list(fieldId, {NpcType::MonsterSpawnArea});
        if (m_selectAll) {
            tick([](const NpcPointData&) { return true; });
        } else {
            tickNearest(heroPos);
        }
    }
    m_onConfirm = std::move(onConfirm);
    // Set up once, so the tab that the player chose stays for later openings.
    if (tabs_.tabs.empty()) {
        tabs_.init({m_btnNear, m_btnUnlimit});
        tabs_.setSelected(m_btnUnlimit);
    }
    open(reset);
}

// Ticks the area that is nearest on the ground, the first one when several are equally near.
void AutoBattleWindow::tickNearest(const Vector3& heroPos) {
    // Squared distance without height: from a hero at the origin, (3, 50, 4) gives 25 and beats
    // (6, 0, 0) with 36.
    const auto way = [&](const Row& row) {
        const Vector3 away = row->pos - heroPos;
        return away.x * away.x + away.z * away.z;
    };
    const auto nearest = std::ranges::min_element(m_dispItemDatas, {}, way);
    // Without rows nearest is the end iterator, but tick then calls nothing that would dereference
    // it.
    tick([&](const NpcPointData& row) { return &row == nearest->get(); });
}

void AutoBattleWindow::Set(int32_t idx, SceneObject& obj, bool) {
    auto* const row = obj.get<AutoBattleItem>();
    if (!row) return;
    row->fieldId = fieldId();
    setRow(*row, idx);
}

void AutoBattleWindow::DoInvalidate() {
    AreaWindow::DoInvalidate();
    m_autoFeedingWidget->DoInvalidate();
}

void AutoBattleWindow::confirm(Points chosen) {
    if (m_onConfirm)
        m_onConfirm(std::move(chosen), m_autoFeedingWidget->GetSetting(), tabs_.selected() == m_btnNear);
    HeroController::autoBattleBegun();
}

} // namespace game
