#pragma once

#include <cstdint>

#include "engine/objects/SceneObject.h"

namespace game::UI {

class EnumTable;

// What an EnumTable knows of a tab: the tab stands for one of its states and shows whether that is on.
class IStateTab : public Component {
public:
    // From now on a click on it switches the table to the key.
    virtual void init(EnumTable* enumTable, int32_t key) = 0;
    virtual void setSelected(bool selected) = 0;
    COMPONENT
};

} // namespace game::UI
