/*
 * Keeps the chosen classes as bits and decides by them which items a recipe list shows. Taps on
 * the cells change the bits and refresh the grid, while wearers turns an item into the same kind
 * of set, so that letting it through is a test for common bits. A bit is found by the value of the
 * class, but a cell by the place in chrDatas plus one, as the first cell stands for all.
 */
#include "client/upgrade/craft/FilterGridData.h"

#include <algorithm>

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Window.h"
#include "data/abilities/BaseAbilityTable.h"
#include "data/characters/ChrTable.h"
#include "data/items/ItemData.h"
#include "data/items/models/ItemModelTable.h"

namespace game {

AUTHORED(ItemCraftFilterElement, Component, objCheck, tmpTitle, icon)

static std::size_t bit(BaseAbilityClassType classType) {
    // The unsigned byte keeps the position within 0 to 255, which is all that Classes holds; set
    // and flip throw beyond that.
    return static_cast<uint8_t>(classType);
}

FilterGridData::FilterGridData(SmartGrid* filterGrid)
    : filterGrid(filterGrid), chrDatas(Data::LoadedTable<ChrTable>().GetAllChrs(Session::IsManager())) {
    InitFilter();
}

// --- What is chosen ---

void FilterGridData::InitFilter() {
    for (const ChrData* const each : chrDatas) on_.set(bit(each->classType));
    refresh();
}
void FilterGridData::SelectType(BaseAbilityClassType classType) {
    on_.reset();
    // A class without a cell leaves all bits off; while chrDatas has rows, only items with no
    // wearers listed then pass.
    if (GetClassTypeGridIndex(classType) > 0) on_.set(bit(classType));
    refresh();
}
void FilterGridData::toggle(BaseAbilityClassType classType) {
    on_.flip(bit(classType));
    refresh();
}
void FilterGridData::refresh() {
    // The constructor comes here too, when the grid may have no data yet.
    if (filterGrid && filterGrid->HasData()) filterGrid->Refresh(true);
}

bool FilterGridData::isAll() const {
    return std::ranges::all_of(chrDatas, [this](const ChrData* each) { return on_[bit(each->classType)]; });
}
int32_t FilterGridData::GetClassTypeGridIndex(BaseAbilityClassType classType) const {
    const auto found = std::ranges::find(chrDatas, classType, &ChrData::classType);
    // The entry at position 2 has cell 3, so 0 stays free to mean that there is none.
    return found == chrDatas.end() ? 0 : static_cast<int32_t>(found - chrDatas.begin()) + 1;
}
bool FilterGridData::GetClassTypeIsActive(BaseAbilityClassType classType) const {
    return GetClassTypeGridIndex(classType) > 0 ? on_[bit(classType)] : isAll();
}

// --- What it lets through ---

// The value for items that are made for no class in particular.
constexpr std::size_t nobody = 255;

// An empty result means everybody. One look without races is enough for that, whatever the others
// say. The extra bit marks an item as bound to races, so that it is not taken for everybody's when
// none of its races has a character row.
FilterGridData::Classes FilterGridData::wearers(const ItemData& item) {
    Classes all;
    if (!item.isEquip()) return all;
    for (const ItemEquipInfo& look : item.equipInfos()) {
        const auto races = look.Races();
        if (races.empty()) return {};
        all.set(nobody);
        for (const RaceType& race : races) {
            if (const ChrData* const row = Data::GetChrData(race)) all.set(bit(row->classType));
        }
    }
    return all;
}
bool FilterGridData::letsThrough(const Classes& wearers) const {
    // With all classes chosen, each bit but the extra one counts, also those of classes without a
    // cell. Otherwise, an item with bits 3 and 255 passes when 3 is on, but not when only 4 is.
    const Classes listed = isAll() ? ~Classes().set(nobody) : on_;
    return wearers.none() || (wearers & listed).any();
}
bool FilterGridData::letsThrough(const ItemData* item) const {
    return item && letsThrough(wearers(*item));
}

// --- Its cells ---

void FilterGridData::Set(int32_t idx, SceneObject& obj, bool) {
    obj.setActive(idx >= 0 && idx < count());
    auto* const cell = obj.get<ItemCraftFilterElement>();
    // An index out of range has just switched the cell off, so chrDatas is never read with it.
    if (!cell || !obj.activeSelf()) return;
    const ChrData* const row = idx > 0 ? chrDatas[static_cast<std::size_t>(idx) - 1] : nullptr;
    EngineHelper::setActive(cell->objCheck, row ? on_[bit(row->classType)] : isAll());
    if (!row) {
        GUIHelper::setText(cell->tmpTitle, textOf("classtypenames", "all"));
        EngineHelper::setActive(cell->icon, false);
        return onClick(&obj, [this] { InitFilter(); });
    }
    GUIHelper::setText(cell->tmpTitle, MonsterDescTool::BuildClassName(row->classType));
    const auto* const look = Data::LoadedTable<BaseAbilityTable>().Get(row->classType);
    if (EngineHelper::setActive(cell->icon, look != nullptr) &&
        GUIHelper::setSprite(cell->icon, look->icon_S))
        GUIHelper::setNativeSizeWithScale(cell->icon, true);
    onClick(&obj, [this, type = row->classType] { toggle(type); });
}

// --- Its panel ---

void bindFilter(Button* opener, SceneObject* panel, SceneObject* around, std::function<void()> closed) {
    // Both ways of closing share this, so closed runs for either. It is called without a check and
    // must hold a function.
    const auto close = [panel = Ref(panel), closed = std::move(closed)] {
        EngineHelper::setActive(panel, false);
        closed();
    };
    onClick(around, close);
    InnerPanel::on(*panel, close);
    onClick(opener, [panel = Ref(panel)] { EngineHelper::setActive(panel, true); });
}

} // namespace game
