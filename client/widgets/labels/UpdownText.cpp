/*
 * Counts a number from one value to another and keeps an arrow for the result beside it. Set()
 * starts a tween whose steps go through setCur(), which writes the number and calls Layout()
 * again, as the width of the text may change with each step.
 */
#include "client/widgets/labels/UpdownText.h"

#include <cmath>

#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"
#include "engine/animation/Tween.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UpdownText, Component, up, down, draw, txt, space, ease, duration, delay, withComma)

void UpdownText::Set(int32_t before, int32_t after, ArenaResult aranaResult) {
    result_ = aranaResult;
    // Ends an earlier run, which would otherwise go on writing its own numbers.
    Tween::stopAll(this);
    setCur(duration > 0 ? before : after);
    if (duration <= 0) return;
    // The difference is taken as double, so distant values cannot overflow int32_t. From 1200 to
    // 1175 the way is -25; at share 0.5, -12.5 rounds to -13 and 1187 is shown.
    const auto show = [this, before, way = static_cast<double>(after) - before](float share) {
        setCur(before + static_cast<int32_t>(std::lround(way * share)));
    };
    Tween::number(this, 0, 1, duration, show, {.ease = ease, .delay = delay});
}

void UpdownText::setCur(int32_t val) {
    curval_ = val;
    GUIHelper::setInt(txt, val, withComma);
    Layout();
}

void UpdownText::Layout() {
    // result_ is the index here, so a new ArenaResult value needs an arrow at its position.
    Rect* const arrows[] = {up, down, draw}; // in the order of the results
    for (Rect* const each : arrows) each->object()->setActive(each == arrows[static_cast<int32_t>(result_)]);
    Rect& arrow = *arrows[static_cast<int32_t>(result_)];
    EngineHelper::layoutAandB(arrow, Rect::of(*txt->object()), arrow.size().x, txt->preferredWidth(),
                              static_cast<float>(space));
}

} // namespace game
