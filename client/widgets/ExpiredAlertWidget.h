#pragma once

#include <cstdint>

#include "engine/objects/SceneObject.h"
#include "engine/ui/Label.h"

namespace game {

class IPeriodItem;

// A badge that tells how long something is still there.
class ExpiredAlertWidget : public Component {
public:
    Ref<Label> tmp_remain;
    Ref<SceneObject> icon;

    void Set(uint32_t endSec, bool showIcon); // in USec; the time then runs down by itself
    void ShowOnlyIcon();
    COMPONENT
};

namespace ExpiredAlertWidgetUtil {

// For what is there for good it is hidden. It may be absent.
void SetSafe(ExpiredAlertWidget* widget, const IPeriodItem& item, bool showIcon);

} // namespace ExpiredAlertWidgetUtil
} // namespace game
