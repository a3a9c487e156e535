/*
 * Fills a dropdown with character classes and turns the chosen line back into a RaceType. The line
 * number is the index into filterOptions_, so both lists must keep the same order and length. A
 * choice reaches OnValueChanged through the handler added in onCreate.
 */
#include "client/store/market/ItemFilterClass.h"

#include <algorithm>

#include "client/texts/MonsterDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/characters/ChrTable.h"

namespace game {

AUTHORED(ItemFilterClass, WidgetBase, classFilter)

void ItemFilterClass::onCreate() {
    classFilter->changed.add([self = Ref(this)](int32_t) {
        if (self && self->OnValueChanged) self->OnValueChanged(self->GetClassFilter());
    });
    fillDropdown();
}

void ItemFilterClass::fillDropdown() {
    filterOptions_ = {RaceType::None};
    std::vector<std::string> names{MonsterDescTool::BuildName("all")};
    const ChrTable* const characters = Data::GetTable<ChrTable>();
    for (const ChrData* each :
         characters ? characters->GetAllChrs(Session::IsManager()) : std::vector<const ChrData*>()) {
        filterOptions_.push_back(each->id);
        names.push_back(MonsterDescTool::BuildName(each->id));
    }
    classFilter->clearOptions();
    classFilter->addOptions(names);
    classFilter->setValue(0);
}

RaceType ItemFilterClass::GetClassFilter() const {
    // A value outside the list is brought to its nearest end: with 5 options, -1 gives index 0 and
    // 9 gives index 4.
    return filterOptions_[std::clamp<int32_t>(classFilter->value(), 0, std::ssize(filterOptions_) - 1)];
}

} // namespace game
