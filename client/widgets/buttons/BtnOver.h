#pragma once

#include "client/ui/windows/WidgetBase.h"

namespace game {

// A picture that a button shows while the pointer is over it. Its template sends "over" and "overout".
class BtnOver : public WidgetBase {
public:
    Ref<SceneObject> overimg;

    void over() { show(true); }
    void overout() { show(false); }

    void onStart() override { show(false); }
    void onMessage(std::string_view name, const std::any& argument) override;
    COMPONENT

private:
    void show(bool on);
};

} // namespace game
