#pragma once

#include <functional>
#include <vector>

#include "client/ui/windows/Parts.h"
#include "core/values/RaceType.h"

namespace game {

// Chooses a class of characters, or all.
class ItemFilterClass : public WidgetBase {
public:
    Ref<Dropdown> classFilter;
    std::function<void(const RaceType&)> OnValueChanged; // the player has chosen; may be absent

    RaceType GetClassFilter() const; // none for all
    void Reset() { classFilter->setValue(0); }

    void fillDropdown();

    void onCreate() override;
    COMPONENT

private:
    std::vector<RaceType> filterOptions_{RaceType::None}; // as in the list
};

} // namespace game
