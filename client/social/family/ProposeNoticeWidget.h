#pragma once

#include "client/ui/windows/WidgetBase.h"
#include "core/containers/Maybe.h"
#include "engine/ui/Label.h"
#include "engine/ui/Slider.h"

namespace game {

// Tells in passing that somebody proposes, or that a family wants to adopt the player. It hides once its bar
// is full.
class ProposeNoticeWidget : public Component {
public:
    Ref<Label> txt_message;
    Ref<Slider> stampTimeline;
    float stampCoolTime = 3; // seconds until then

    void Set(const Text& name, bool isPropose);

    void onFrame() override;
    COMPONENT

private:
    double begun_ = 0; // real time, seconds
};

} // namespace game
