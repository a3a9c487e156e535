#include "client/ui/lists/CellFilling.h"

#include <algorithm>
#include <utility>
#include <vector>

#include "engine/assets/Texture.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"
#include "engine/ui/Presses.h"

namespace game {

static bool hasWords(const std::string& text) {
    return std::ranges::any_of(text, [](char each) {
        return (each >= 'a' && each <= 'z') || (each >= 'A' && each <= 'Z') || (each & 0x80) != 0;
    });
}

// A text by which a cell is recognised: its words or, if it has none, its numbers. Times are left out, as
// they change.
static std::string faceOf(const SceneObject& cell) {
    std::string words, numbers;
    for (const Label* const each : cell.allInTree<Label>()) {
        const bool isTime = each->text.find(':') != std::string::npos;
        if (hasWords(each->text)) {
            words += each->text + '\n';
        } else if (!isTime) {
            numbers += each->text + '\n';
        }
    }
    return words.empty() ? numbers : words;
}

void fillLine(SceneObject& cell, const std::function<void()>& fill) {
    if (!Presses::isOn(cell)) return fill();
    const Ref<SceneObject> filled = &cell;
    const std::string before = faceOf(cell);
    fill();
    if (filled && faceOf(*filled) != before) Presses::letGo(*filled);
}

// What a cell is about, without what is counted there: its words or, if it has none, its pictures.
static std::pair<std::string, std::vector<const Texture*>> subjectOf(const SceneObject& cell) {
    std::string words = faceOf(cell);
    std::erase_if(words, [](char each) { return each >= '0' && each <= '9'; });
    std::vector<const Texture*> pictures;
    if (hasWords(words)) return {words, pictures};
    for (const Image* const each : cell.allInTree<Image>()) pictures.push_back(each->picture.get());
    return {words, pictures};
}

void fillCell(SceneObject& cell, const std::function<void()>& fill) {
    if (!Presses::isQuiet()) return fillLine(cell, fill);
    const Ref<SceneObject> filled = &cell;
    const auto before = subjectOf(cell);
    fillLine(cell, fill);
    if (filled && subjectOf(*filled) != before) Presses::showsItself(*filled);
}

} // namespace game
