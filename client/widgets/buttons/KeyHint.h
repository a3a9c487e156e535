#pragma once

#include <string>

#include "engine/ui/Label.h"

namespace game {

// On a control: the key that does the same. Players see it as soon as they use a keyboard.
class KeyHint : public Component {
public:
    std::string key; // as players call it
    Ref<Image> face;
    Ref<Label> tmp_key;

    void onCreate() override { tmp_key->setText(key); }
    void onFrame() override;
    COMPONENT

private:
    inline static bool hasKeyboard_ = false;
};

} // namespace game
