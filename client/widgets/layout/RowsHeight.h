#pragma once

#include <optional>

#include "engine/ui/Rect.h"

namespace game {

// Makes a window only as high as the rows of its lists need. As its template has it, it is never higher.
// Lists and grids count that grow with it, so those that are stretched from top to bottom, or over a part.
class RowsHeight : public Component {
public:
    float leastHeight = 0;   // never lower, also while its lists are empty
    float heightWithout = 0; // while it shows no lists; 0 for all that its template gives it

    void onLateFrame() override; // before the lists make their cells
    COMPONENT

private:
    // How much higher the fullest list would have to be; none without lists.
    std::optional<float> missing() const;

    // The object's Rect::sizeDelta as the template has it, and at its UprightPlace; none until then.
    std::optional<float> delta_[2];
};

} // namespace game
