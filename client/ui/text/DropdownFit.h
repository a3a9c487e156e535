#pragma once

#include "engine/ui/Dropdown.h"

namespace game {

// A dropdown whose list opens above it and is as high as its options.
class DropdownFit : public Dropdown {
public:
    bool UseOrgSize = false; // the list stays as its template has it
    COMPONENT

protected:
    SceneObject* createList(SceneObject& model) override;
};

} // namespace game
