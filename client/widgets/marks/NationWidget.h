#pragma once

#include "client/ui/windows/WidgetBase.h"
#include "core/text/Nationality.h"
#include "engine/ui/Graphic.h"

namespace game {

// The flag of a nation. It hides itself for one that the tables lack.
class NationWidget : public WidgetBase {
public:
    Ref<Image> img;

    void Set(Nationality nation);
    void SetRoundIcon(Nationality nation);
    COMPONENT
};

} // namespace game
