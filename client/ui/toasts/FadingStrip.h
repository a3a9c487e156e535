#pragma once

#include "engine/animation/Curve.h"
#include "engine/ui/Label.h"
#include "engine/ui/Rect.h"

namespace game {

// A line of text that comes up over everything, fades by itself and is kept for the next text.
class FadingStrip : public Component {
public:
    Ref<Rect> root;                                     // the visible part
    int32_t widthAdd = 30;                              // by which it is wider than the text
    Curve alphaCurve = Curve::Parse("0 1, 1.5 1, 2 0"); // as long as it stays

    void onFrame() override;
    COMPONENT

protected:
    // In place of the text before, from the beginning of the fade.
    void show(Label& label, const std::string& text);
    void makeStrip(const char* label); // its plain look

private:
    float elapsed_ = 0;
};

} // namespace game
