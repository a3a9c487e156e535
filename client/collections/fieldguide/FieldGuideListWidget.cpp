/*
 * Decides which entries of the field guide the player is offered and lists them with one chosen. A
 * draw, shared by all lists through FieldGuideInfo, yields positions, and offered turns these into
 * rows of this week's candidates. The widget is the grid's data provider: fill has to set datas_
 * before the grid asks for cells by index. A click stores the choice first and then tells the
 * owner.
 */
#include "client/collections/fieldguide/FieldGuideListWidget.h"

#include <algorithm>
#include <numeric>
#include <utility>

#include "client/collections/FieldGuideDescTool.h"
#include "client/collections/fieldguide/FieldGuideThumbnailWidget.h"
#include "client/ui/windows/Window.h"
#include "state/collections/GuideProgress.h"

namespace game {

AUTHORED(FieldGuideListItem, Component, tmp_name, selected, completed, notifier, progress,
         rows<FieldGuideThumbnailWidget>(thumbnails), several(2, rewards))
AUTHORED(FieldGuideListWidget, WidgetBase, rows<FieldGuideListItem>(grid), optional(nothing))

using EngineHelper::setActive;

// --- One entry ---

void FieldGuideListItem::Set(const FieldGuideData& entry, bool isSelected) {
    tmp_name->setText(FieldGuideDescTool::BuildName(entry.id));
    setActive(selected, isSelected);
    // The row has two places for rewards. An entry with one reward fills the first and hides the
    // second; a third reward would not be shown.
    for (std::size_t i = 0; i < rewards.size(); ++i) {
        if (setActive(rewards[i], i < entry.rewards.size()))
            FieldGuideDescTool::applyRewardInfo(rewards[i], &entry.rewards[i]);
    }
    UpdateProgress(entry);
    std::vector<int32_t> targets(entry.thumbnails.size());
    std::iota(targets.begin(), targets.end(), 0);
    // The cells refer to the entry itself, so it has to outlive their filling.
    thumbnails->SetData<FieldGuideThumbnailWidget>(
        targets,
        [&entry](int32_t target, FieldGuideThumbnailWidget& cell) { cell.Set(entry, target, false); });
}

void FieldGuideListItem::UpdateProgress(const FieldGuideData& entry) {
    const bool isDone = mine().isFieldGuideCompleted(entry.id);
    // At least 1, so that an entry without targets doesn't divide by zero.
    const auto all = static_cast<float>(std::max<std::size_t>(entry.thumbnails.size(), 1));
    const auto done = static_cast<float>(mine().getFieldGuideCompletedCount(entry.id, entry.thumbnails));
    // Two of four targets give 0.5. A completed entry shows a full bar whatever the count says.
    progress->setValue(isDone ? 1 : done / all);
    setActive(completed, mine().isFieldGuideElementRewarded(entry.id));
    setActive(notifier, GuideProgress::isTakable(mine(), entry));
}

// --- All ---

void FieldGuideListWidget::Set(FieldGuideType type, std::function<void()> onClick) {
    // The type has to be set before the redraw, which picks the entries by it. Only this Set
    // scrolls to the top; a mere redraw doesn't ask for that.
    type_ = type;
    onClick_ = std::move(onClick);
    DoInvalidate();
    grid->setPos(0);
}

void FieldGuideListWidget::DoInvalidate() {
    fill();
    setActive(nothing, datas_.empty());
    grid->SetData(this, true);
}

// Draws anew for a new level, and after another character has played.
static void drawFor(const TeamInfo& team) {
    // One value for the whole program, like the draw that it describes, and not one for each list.
    static std::pair<int32_t, int32_t> drawn;
    const std::pair now{team.fieldGuideInfo.seasonInfo.phase, team.level()};
    // The exchange stores the new pair and returns the old one in a single step. After a draw for
    // phase 2 and level 10, the same pair draws again only if no seed is available, while level 11
    // draws at once.
    if (std::exchange(drawn, now) != now || !FieldGuideInfo::IsAvailableSeed())
        FieldGuideInfo::UpdateSeedData(now.first, FieldGuideInfo::AddCntLimit, now.second);
}

FieldGuideTable::Rows FieldGuideListWidget::offered(const TeamInfo& team, FieldGuideType type) {
    // Has to come before the containers are read, or the positions could be those of an earlier
    // draw.
    drawFor(team);
    FieldGuideTable::Rows offered;
    const auto& picked = FieldGuideInfo::fieldguideContainers[static_cast<std::size_t>(type)];
    const auto candidates = Data::FieldGuideTable()->getByWeek(type, team.getFieldGuideWeeks());
    // The draw holds positions among the candidates, not ids. If it is 4, 0, 7 and there are six
    // candidates, the fifth and the first are offered in this order and 7 is passed over. Nothing
    // is added beyond AddCntLimit.
    for (const int32_t position : *picked) {
        const bool isFull = std::ssize(offered) >= FieldGuideInfo::AddCntLimit;
        if (!isFull && position < std::ssize(candidates))
            offered.push_back(candidates[static_cast<std::size_t>(position)]);
    }
    return offered;
}

void FieldGuideListWidget::fill() {
    datas_ = offered(mine(), type_);
    // A choice that is no longer offered gives way to the first entry.
    if (!datas_.empty() && std::ranges::count(datas_, selected_) == 0) selected_ = datas_.front();
}

void FieldGuideListWidget::Set(int32_t index, SceneObject& cell, bool) {
    // The index isn't checked here, so it must be from 0 to below count().
    const FieldGuideData& entry = *datas_[static_cast<std::size_t>(index)];
    auto& item = cell.need<FieldGuideListItem>();
    item.Set(entry, &entry == selected_);
    // The click holds on to the entry and not to its index, which may mean another one after the
    // list was filled again.
    onClick(&item, [this, &entry] { OnClicked(entry); });
}

void FieldGuideListWidget::OnClicked(const FieldGuideData& entry) {
    // Stored before the call, so that the owner finds the new choice in selected(). Moving the
    // mark in the list takes a redraw, which isn't asked for here.
    selected_ = &entry;
    if (onClick_) onClick_();
}

} // namespace game
