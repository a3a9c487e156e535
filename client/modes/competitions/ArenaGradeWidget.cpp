/*
 * Shows the one object whose index equals the grade: 1 lights the second, and -1 lights none, as
 * std::cmp_equal compares by value.
 */
#include "client/modes/competitions/ArenaGradeWidget.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(ArenaGradeWidget, Component, optional(tmp_label), grades)

void ArenaGradeWidget::Set(int32_t grade) {
    for (std::size_t i = 0; i < grades.size(); ++i) grades[i]->setActive(std::cmp_equal(i, grade));
}

} // namespace game
