#pragma once

#include <vector>

#include "client/ui/windows/WidgetBase.h"
#include "data/events/HotTimes.h"
#include "engine/ui/Button.h"
#include "engine/ui/Label.h"

namespace game {

// How much hot times raise one thing. It is hidden while they don't.
class GlobalDropStatusLabel : public WidgetBase {
public:
    HotTimeType hotTimeType = HotTimeType::None; // authored
    Ref<Label> label;

    void SetValue(const HotTimes& values);
    COMPONENT
};

// Beside the battle while there is a hot time: a tap shows what it raises.
class GlobalDropStatusUI : public WidgetBase {
public:
    Ref<Button> mainIcon;
    Ref<SceneObject> descPanel;
    std::vector<Ref<GlobalDropStatusLabel>> labels;

    void DoInvalidate() override;
    void onCreate() override;
    COMPONENT
};

} // namespace game
