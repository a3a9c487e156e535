/*
 * Draws lists of chances, one row for each reward, and opens a further panel for a group that is
 * tapped. The window turns its parameter, a box or a store entry, into elements and hands them to
 * the selected panel, whose grid reads them through callbacks. A tap on a group climbs to the
 * window, which copies m_subPanel and fills the copy. The copies form a stack, taken down from its
 * end.
 */
#include "client/store/chances/StoreProbabilityWindow.h"

#include "client/store/rules/StoreHelper.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/StoreDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/items/ItemData.h"
#include "data/rewards/RewardTable.h"

namespace game {

AUTHORED(StoreProbabilityListItem, WidgetBase, tmp_name, tmp_probility, tmp_amount, iconWidget, more)
AUTHORED(StoreProbabilityListPanel, WidgetBase, tmp_title, rows<StoreProbabilityListItem>(grid))
AUTHORED(StoreProbabilityWindow, ModalWindow, selectedPanel, m_subPanel)

// --- A row ---

static void showChance(Label* label, float chance) {
    // A chance of 0.0234567 reads 2.346%. Below this bound the helper picks the places, since
    // three of them would show 0.000004 as 0.000%.
    constexpr float least = 0.00001f; // of those that three places can tell
    if (chance >= 1 || chance < least) return GUIHelper::setPercentWithAutoPlaces(label, chance);
    GUIHelper::setText(label, format("{0:F3}%", chance * 100));
}

void StoreProbabilityListItem::Set(const ProbElem& elem) {
    GUIHelper::setText(tmp_name, elem.GetTitle());
    showChance(tmp_probility, elem.GetProb());
    GUIHelper::setText(tmp_amount, textOf("StoreResultWindow_Small", "front.num", {elem.GetAmount()}));
    if (iconWidget) elem.SetIcon(*iconWidget);
    const RewardItem* const group = elem.GetGroup();
    EngineHelper::setActive(more, group);
    // Title and pick type are copied, but the group stays a raw pointer, so it has to outlive this
    // handler.
    onClick(this, [this, group, pickType = elem.GroupPickType(), title = elem.GetTitle()] {
        auto* const window = getParent<StoreProbabilityWindow>();
        if (!group || !window) return;
        window->SpawnSubPanel().Set(title,
                                    RewardProbListBuilder::Build(group->group.get(), group->type, pickType));
    });
}

// --- A list ---

void StoreProbabilityListPanel::Set(std::string title, ProbElems elems, bool fromTop) {
    tmp_title->setText(std::move(title));
    // Has to come before SetData3, whose callbacks read the member and not a copy.
    elems_ = std::move(elems);
    grid->SetData3([this] { return static_cast<int32_t>(elems_.size()); },
                   [this](int32_t idx, SceneObject& cell, bool) {
                       const bool isThere = idx >= 0 && idx < std::ssize(elems_);
                       cell.setActive(isThere);
                       if (isThere) cell.need<StoreProbabilityListItem>().Set(*elems_[idx]);
                   });
    if (fromTop) grid->setPos(0);
}

void StoreProbabilityListPanel::OnCloseClicked() {
    if (auto* const window = getParent<StoreProbabilityWindow>()) window->ClosePanel();
}

// --- The window ---

StoreProbabilityWindow* StoreProbabilityWindow::ShowEntry(const StoreData& entry) {
    return WindowManager::open<StoreProbabilityWindow>(false, &entry);
}

void StoreProbabilityWindow::onCreate() {
    m_subPanel->object()->setActive(false);
}

void StoreProbabilityWindow::Show(bool show) {
    // Each opening starts at the top. The first drawing uses the flag up, so later ones keep the
    // place the player has scrolled to.
    fromTop_ = true;
    ModalWindow::Show(show);
}

void StoreProbabilityWindow::DoInvalidate() {
    const bool fromTop = std::exchange(fromTop_, false);
    // This form of any_cast gives null for another type instead of throwing, so a store entry
    // falls through to the next branch.
    if (const auto* const box = std::any_cast<const ItemData*>(&param)) {
        const RewardData* const contents = Data::RewardTable()->Get((*box)->rewardId.get());
        selectedPanel->Set(ItemDescTool::BuildName((*box)->id),
                           contents ? RewardProbListBuilder::Build(*contents) : ProbElems(), fromTop);
    } else if (const StoreData* const entry = getParam<const StoreData*>()) {
        selectedPanel->Set(StoreDescTool::BuildName(*entry), RewardProbListBuilder::Build(*entry), fromTop);
    }
}

StoreProbabilityListPanel& StoreProbabilityWindow::SpawnSubPanel() {
    SceneObject* const copy = Templates::copy(*m_subPanel->object(), object());
    copy->setActive(true);
    copy->toLast();
    panelList_.emplace_back(copy->get<StoreProbabilityListPanel>());
    return *panelList_.back();
}

void StoreProbabilityWindow::ClosePanel() {
    if (panelList_.empty()) return;
    if (auto* const last = panelList_.back().get()) last->object()->destroy();
    // Popped even when the panel itself is gone already, or the loop in Close would not end.
    panelList_.pop_back();
}

bool StoreProbabilityWindow::Close() {
    while (!panelList_.empty()) ClosePanel();
    return ModalWindow::Close();
}

} // namespace game
