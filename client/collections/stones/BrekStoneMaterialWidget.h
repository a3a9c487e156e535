#pragma once

#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/windows/Parts.h"

namespace game {

class BrekStoneData;

// What a stone takes, and whether it has had any.
class BrekStoneMaterialWidget : public WidgetBase {
public:
    Ref<ItemIconWidget> icon;
    Ref<SceneObject> completedAll;
    Ref<SceneObject> fxObtain; // may be absent

    void Set(const BrekStoneData& data);
    void setObtained(); // shines for a moment

    void onDisable() override;
    COMPONENT
};

} // namespace game
