#pragma once

#include "client/news/badges/NotifierWidget.h"
#include "data/collections/FieldGuideTable.h"

namespace game {

// On the tab of a type of entries: something that they give can be taken.
class FieldguideNotifierWidget : public NotifierWidget {
public:
    FieldGuideType fieldguideType = FieldGuideType::Hunt;

    int32_t Check() override;
    COMPONENT
};

} // namespace game
