#pragma once

#include "client/news/badges/NotifierWidget.h"
#include "data/collections/CollectionType.h"

namespace game {

// On the tab of a kind of collections: one of them can take something, or be completed.
class CollectionNotifierWidget : public NotifierWidget {
public:
    CollectionType collectionType = CollectionType::Costume; // under which they are listed

    int32_t Check() override;
    COMPONENT
};

} // namespace game
