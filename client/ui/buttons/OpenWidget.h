#pragma once

#include "client/ui/windows/WidgetBase.h"

namespace game {

// A click on its button shows a widget that lies hidden in the same template.
class OpenWidget : public Component {
public:
    Ref<WidgetBase> widget; // none: nothing happens

    void OnClick();
    void onCreate() override;
    COMPONENT
};

} // namespace game
