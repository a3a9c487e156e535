/*
 * Fills one cell for one target of an entry: its picture, how many are done, a bar and the marks
 * for done and rewarded. The numbers are read from the character's progress at each Set, so a cell
 * shows a change once it is set again. A tap, where wanted, opens the tooltip of the item or
 * monster.
 */
#include "client/collections/fieldguide/FieldGuideThumbnailWidget.h"

#include <algorithm>

#include "client/collections/FieldGuideDescTool.h"
#include "client/hud/MainUI.h"
#include "client/hud/targets/MonsterToolTip.h"
#include "client/inventory/details/ItemTooltip.h"
#include "client/ui/windows/Window.h"
#include "data/collections/FieldGuideTable.h"

namespace game {

AUTHORED(FieldGuideThumbnailWidget, Component, icon, countText, completed, rewarded, progressBar)

using EngineHelper::setActive;

void FieldGuideThumbnailWidget::Set(const FieldGuideData& entry, int32_t target, bool explains) {
    const FieldGuideThumbnail& wanted = entry.thumbnails[static_cast<std::size_t>(target)];
    GUIHelper::setSprite(icon, FieldGuideDescTool::getIconTex(entry.type, wanted));
    const bool isEntryDone = mine().isFieldGuideCompleted(entry.id);
    // A completed entry counts as full, whatever its single counts say.
    const int32_t done = isEntryDone ? wanted.count : mine().getFieldGuideCompletingCount(entry.id, target);
    setActive(completed, done >= wanted.count);
    // With 7 of 10 done this reads "7/10" and the bar stands at 0.7; at 10 the text gives way to
    // the mark.
    if (setActive(countText, done < wanted.count)) countText->setText(format("{0}/{1}", done, wanted.count));
    // A count of 0 would divide by zero; the bar then keeps its value.
    if (wanted.count > 0) progressBar->setValue(static_cast<float>(done) / static_cast<float>(wanted.count));
    setActive(rewarded, mine().isFieldGuideElementRewarded(entry.id));
    // The handler keeps a reference to the entry, which therefore has to outlive the cell's use of
    // it.
    if (explains) onClick(this, [this, &entry, target] { OnSelectedThumbnail(entry, target); });
}

void FieldGuideThumbnailWidget::OnSelectedThumbnail(const FieldGuideData& entry, int32_t target) {
    if (!MainUI::instance) return;
    const FieldGuideThumbnail& wanted = entry.thumbnails[static_cast<std::size_t>(target)];
    if (entry.type == FieldGuideType::Acquisition) {
        MainUI::instance->itemTooltip.Get(true)->Show(wanted.itemType, object());
    } else {
        MainUI::instance->monsterTooltip->Show(RaceType::create(wanted.tid), object());
    }
}

} // namespace game
