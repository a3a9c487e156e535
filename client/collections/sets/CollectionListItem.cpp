/*
 * Fills one row of a collection list. Set stores what to show and draws the parts that follow from
 * the collection, the ability icons and the material widgets; DoInvalidate draws the rest from the
 * character's progress and can run again later by itself. A click passes the collection to the
 * callback, if there are both.
 */
#include "client/collections/sets/CollectionListItem.h"

#include <algorithm>
#include <numeric>

#include "client/collections/CollectionDescTool.h"
#include "client/collections/parts/PeriodLabels.h"
#include "client/collections/sets/CollectionMaterialWidget.h"
#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/collections/CollectionTable.h"

namespace game {

AUTHORED(CollectionListItem, WidgetBase, optional(icon), tmp_name, completed, selected, notifier, progress,
         rows<CollectionMaterialWidget>(materials), icons, iconBgs, optional(period), optional(remainTime),
         optional(uiInvalidationQueue))

void CollectionListItem::onCreate() {
    onClick(object(), [this] {
        if (shown_.data && callback_) callback_(*shown_.data);
    });
}

void CollectionListItem::Set(const Shown& shown, bool force, Callback callback) {
    // Without force the same collection returns at once, so a new selection, news mark or callback
    // is not taken over either.
    if (!force && shown.data == shown_.data) return;
    shown_ = shown;
    callback_ = std::move(callback);
    if (!shown_.data) return;
    showAbilities();
    showMaterials();
    DoInvalidate();
}

void CollectionListItem::showAbilities() {
    const auto& buffs = shown_.data->buffs;
    // The row has a fixed set of icons: with 5 icons and 3 buffs the last 2 are hidden, and buffs
    // beyond the last icon are not shown. There may be fewer grounds than icons.
    for (std::size_t i = 0; i < icons.size(); ++i) {
        if (i < buffs.size()) MonsterDescTool::setAbilityIcon(icons[i], buffs[i].abilityType);
        EngineHelper::setActive(icons[i], i < buffs.size());
        if (i < iconBgs.size()) EngineHelper::setActive(iconBgs[i], i < buffs.size());
    }
}

void CollectionListItem::showMaterials() {
    std::vector<int32_t> places(shown_.data->materials.size());
    std::iota(places.begin(), places.end(), 0);
    materials->SetData<CollectionMaterialWidget>(
        places, [this](const int32_t place, CollectionMaterialWidget& widget) {
            widget.Set(*shown_.data, place);
            UIInvalidationQueue::Enqueue(uiInvalidationQueue, widget);
        });
}

void CollectionListItem::DoInvalidate() {
    if (!shown_.data || !Session::getTeamInfo()) return;
    const CollectionData& data = *shown_.data;
    const bool done = mine().isCollectionCompleted(data.id);
    int32_t full = 0;
    for (int32_t i = 0; i < std::ssize(data.materials); ++i) {
        full += mine().getCollectionImprinted(data, i) >= data.materials[i].count;
    }
    GUIHelper::setSprite(icon, data.icon);
    GUIHelper::setText(tmp_name, CollectionDescTool::BuildName(data.id));
    EngineHelper::setActive(selected, shown_.isSelected);
    EngineHelper::setActive(completed, done);
    EngineHelper::setActive(notifier, shown_.hasNews && !done);
    // With 2 of 5 places full the bar stands at 0.4; a partly filled place counts nothing. Testing
    // for 0 also avoids 0/0 when there are no places.
    const float part = full == 0 ? 0 : static_cast<float>(full) / static_cast<float>(data.materials.size());
    GUIHelper::setValue(progress, done ? 1 : part);
    InvalidatePeriod(period, remainTime, data);
}

void CollectionListItem::InvalidatePeriod(Label* period, Label* remainTime, const CollectionData& data) {
    const bool done = mine().isCollectionCompleted(data.id);
    PeriodLabels::show(period, remainTime, data, done ? mine().getCollectionEndTime(data.id) : 0);
}

} // namespace game
