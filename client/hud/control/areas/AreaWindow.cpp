/*
 * Keeps the areas of a field as rows to tick, and hands over the points behind the ticked rows
 * once the player confirms. A subclass calls list for a new field, then tick, then open, which
 * feeds the grid. m_selectedDatas runs parallel to m_dispItemDatas, index for index, so setRow and
 * OnSelect can use one index for both.
 */
#include "client/hud/control/areas/AreaWindow.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "data/field/FieldData.h"
#include "data/field/FieldTable.h"

namespace game {

AUTHORED(AreaWindow, WidgetWindow, m_container, m_grid, m_btnClose, m_btnConfirm, optional(m_btnSelectedAll),
         optional(m_btnSelectedNone))

void AreaWindow::onCreate() {
    GUIHelper::AddButtonHandler(m_btnClose, [this] { Close(); });
    GUIHelper::AddButtonHandler(m_btnConfirm, [this] { OnConfirm(); });
    GUIHelper::AddButtonHandler(m_btnSelectedAll, [this] { OnSelectedAll(); });
    GUIHelper::AddButtonHandler(m_btnSelectedNone, [this] { OnSelectedNone(); });
}

// --- Its rows ---

void AreaWindow::list(const std::string& fieldId, std::initializer_list<NpcType> types) {
    // An unknown field leaves both lists empty. m_selectedDatas still belongs to the former rows
    // afterwards, so tick must follow before the grid reads a row.
    fieldId_ = fieldId;
    m_npcPointDatas.clear();
    m_dispItemDatas.clear();
    if (const FieldData* const field = Data::FieldTable()->Get(fieldId)) {
        for (const NpcType type : types) {
            std::ranges::copy_if(field->npcs, std::back_inserter(m_npcPointDatas),
                                 [=](const Row& each) { return each->npcType == type; });
        }
    }
    // Points with the same uid share one row, which shows the first of them: uids 7, 7, 9 give two
    // rows, while m_npcPointDatas keeps all three points.
    for (const Row& each : m_npcPointDatas) {
        const auto isSame = [&](const Row& row) { return row->uid() == each->uid(); };
        if (std::ranges::none_of(m_dispItemDatas, isSame)) m_dispItemDatas.push_back(each);
    }
    shouldBeReset = false;
}

void AreaWindow::open(bool reset) {
    m_grid->SetData(this, false);
    refreshConfirm();
    DoInvalidate();
    if (reset) m_grid->setPos(0);
    if (!isActive()) Show(true);
}

void AreaWindow::DoInvalidate() {
    const Vector2 room = m_container->size();
    // The parent of the grid takes the height of the container but keeps its own width.
    if (SceneObject* const around = m_grid->object()->parent()) {
        Rect& rect = Rect::of(*around);
        rect.setSize({rect.size().x, room.y});
    }
    m_grid->setInitSize(room);
    m_grid->Refresh(true);
}

void AreaWindow::setRow(AreaItem& item, int32_t idx) {
    const auto at = static_cast<std::size_t>(idx);
    item.Set(idx, m_dispItemDatas[at], m_selectedDatas[at] != nullptr,
             [this](const AreaItem& row) { return OnSelect(row); });
}

// --- What is ticked ---

void AreaWindow::tick(const std::function<bool(const NpcPointData& row)>& isTicked) {
    m_selectedDatas = m_dispItemDatas;
    for (Row& each : m_selectedDatas) {
        if (!isTicked(*each)) each = nullptr;
    }
}

void AreaWindow::refreshConfirm() {
    m_btnConfirm->object()->setActive(
        std::ranges::any_of(m_selectedDatas, [](const Row& each) { return each != nullptr; }));
}

void AreaWindow::OnSelectedAll() {
    tick([this](const NpcPointData& row) { return mayTick(row); });
    refreshConfirm();
    m_grid->Refresh(true);
}
void AreaWindow::OnSelectedNone() {
    tick([](const NpcPointData&) { return false; });
    refreshConfirm();
    m_grid->Refresh(true);
}

bool AreaWindow::OnSelect(const AreaItem& item) {
    Row& entry = m_selectedDatas[static_cast<std::size_t>(item.index)];
    const bool isTicked = !entry;
    entry = isTicked ? item.point : nullptr;
    // The tapped row is entered first, so an override of untickOthers finds it among the ticked
    // ones and has to spare it.
    const bool haveOthersChanged = isTicked && untickOthers(*item.point);
    refreshConfirm();
    if (haveOthersChanged) m_grid->Refresh(true);
    return isTicked;
}

AreaWindow::Points AreaWindow::GetSelected() const {
    Points chosen;
    for (const Row& point : m_npcPointDatas) {
        // Leads from rows back to points: if the row of uid 7 is ticked, both points with uid 7
        // are given.
        const auto isIts = [&](const Row& row) { return row && row->uid() == point->uid(); };
        if (std::ranges::any_of(m_selectedDatas, isIts)) chosen.edit().push_back(point);
    }
    return chosen;
}

void AreaWindow::OnConfirm() {
    // Closes before confirm runs, so that a callback may open the window again without its being
    // closed right after.
    Close();
    Points chosen = GetSelected();
    if (!chosen.empty()) confirm(std::move(chosen));
}

} // namespace game
