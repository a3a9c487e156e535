#pragma once

#include <optional>
#include <string>

#include "client/inventory/icons/ItemIconWidget.h"
#include "data/items/ApplyResult.h"

namespace game {

// All that can be on an icon, so that each part is switched once.
struct ItemIconWidget::Drawing {
    bool hasIcon = true;
    const ItemData* data = nullptr; // whose picture it is; none for another one
    GradeType grade = GradeType::None;
    TexturePath buff; // in place of a grade
    int64_t count = 0;
    int32_t strengthen = 0, tier = 0;
    std::string name;
    const ItemSchema* item = nullptr; // with its marks and options; none for one that nobody has yet
    bool isFixed = false;
    AddIcon mark = AddIcon::None;
    std::optional<ApplyResult> fits;

    Drawing() = default;
    // Draws an item type; without a row there is nothing on it.
    Drawing(const ItemData* data, bool withGrade);
    bool isBrekStone() const;
};

} // namespace game
