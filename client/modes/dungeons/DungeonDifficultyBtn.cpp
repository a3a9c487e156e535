/*
 * Fills a difficulty button from its table entry and, when pressed, passes the index stored by the
 * last Set to the callback, if there is one.
 */
#include "client/modes/dungeons/DungeonDifficultyBtn.h"

#include "client/texts/FieldDescTool.h"
#include "client/ui/windows/Window.h"
#include "data/parameters/GameParameters.h"

namespace game {

AUTHORED(DungeonDifficultyBtn, Component, over, optional(tmp_text), optional(tmp_battlePower), areaDots)

void DungeonDifficultyBtn::onCreate() {
    onClick(this, [this] {
        if (callback) callback(difficulty_);
    });
}

void DungeonDifficultyBtn::Set(const DungeonDifficulty& data) {
    difficulty_ = data.idx;
    GUIHelper::setText(tmp_text, textOf("difficulties", difficulty_));
    GUIHelper::setInt(tmp_battlePower, data.recommendedBattlePower, true);
    // Dot i is lit from difficulty i upwards: difficulty 0 lights one dot, difficulty 2 lights
    // three.
    for (std::size_t i = 0; i < areaDots.size(); ++i) {
        areaDots[i]->object()->setActive(difficulty_ >= static_cast<int32_t>(i));
        areaDots[i]->color = FieldDescTool::getDifficultyColor(difficulty_);
    }
}

} // namespace game
