#pragma once

#include <functional>

#include "client/ui/tabs/TabMenu.h"
#include "client/ui/windows/WidgetBase.h"
#include "data/collections/CollectionType.h"

namespace game {

// A switch of the panel that narrows the list of collections which last some time: to those of a kind, to all
// of them, or also to complete ones.
class CollectionPeriodFilterElement : public WidgetBase {
public:
    GAME_NESTED_ENUM(FilterType, All, Item, Costume, Pet, Vehicle, Monster, Item2, Period, Event,
                     includeCompleted)

    FilterType filterType = FilterType::All;
    Ref<TabMenu> selectTab;
    std::function<void(CollectionPeriodFilterElement&)> updateFilter; // the player has turned it

    void Init(); // all are on, but that for complete ones
    bool Equals(CollectionType type) const;
    bool isKind() const {
        return filterType != FilterType::All && filterType != FilterType::includeCompleted;
    }
    COMPONENT
};

} // namespace game
