#pragma once

#include <cstdint>
#include <string>

#include "client/ui/motion/AlphaAnimation.h"
#include "engine/ui/Label.h"

namespace game {

// A line of text that comes up over everything, fades by itself and is kept for the next text.
class FadingStrip : public Component {
public:
    Ref<AlphaAnimation> root; // the visible part; its curve is as long as it stays
    int32_t widthAdd = 30;    // by which it is wider than the text

    void onCreate() override;
    COMPONENT

protected:
    // In place of the text before, from the beginning of the fade.
    void show(Label& label, const std::string& text);
    void makeStrip(const char* label); // its plain look
};

} // namespace game
