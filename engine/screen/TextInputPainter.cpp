#include <cmath>

#include "engine/loop/FrameLoop.h"
#include "engine/screen/InterfacePainter.h"
#include "engine/ui/Label.h"
#include "engine/ui/TextPlaces.h"

namespace game {

// Draws behind the letters what is selected.
void InterfacePainter::drawSelection(const Label& label, const TextInput::Marks& marks, const Place& place) {
    constexpr Color color{0.91f, 0.71f, 0.30f, 0.35f};
    const auto [from, to] = marks.selected;
    for (const auto& [low, high] : TextPlaces(label).between(from, to)) drawBox(low, high, color, place);
}

// Draws where the next letter will come, which blinks. What an input method has not finished is underlined.
void InterfacePainter::drawCaret(const Label& label, const TextInput::Marks& marks, const Place& place) {
    const Color color = label.color;
    const TextPlaces places(label);
    const auto [from, to] = marks.unfinished;
    for (const auto& [low, high] : places.between(from, to)) {
        drawBox(low, {high.x, low.y + 1.5f}, color, place);
    }
    if (std::fmod(FrameLoop::realTime(), 1) > 0.6) return;
    const auto [low, high] = places.at(marks.caret);
    drawBox(low, {high.x + 2, high.y}, color, place);
}

} // namespace game
