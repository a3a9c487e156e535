#include "client/ui/lists/CellFilling.h"

#include <algorithm>

#include "engine/ui/Label.h"
#include "engine/ui/Presses.h"

namespace game {

static bool hasWords(const std::string& text) {
    return std::ranges::any_of(text, [](char each) {
        return (each >= 'a' && each <= 'z') || (each >= 'A' && each <= 'Z') || (each & 0x80) != 0;
    });
}

static std::string wordsOn(const SceneObject& cell) {
    std::string all;
    for (const Label* const each : cell.allInTree<Label>()) {
        if (hasWords(each->text)) all += each->text + '\n';
    }
    return all;
}

void fillCell(SceneObject& cell, const std::function<void()>& fill) {
    if (!Presses::isOn(cell)) return fill();
    const Ref<SceneObject> filled = &cell;
    const std::string before = wordsOn(cell);
    fill();
    if (filled && wordsOn(*filled) != before) Presses::letGo(*filled);
}

} // namespace game
