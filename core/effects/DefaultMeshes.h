#pragma once

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"

namespace game {

// What a character model wears until it is given something else.
class DefaultMeshes {
public:
    ResourcePath head;
    ResourcePath face;
    ResourcePath body;
    ResourcePath hand;
    ResourcePath foot;
    ResourcePath weapon;
    List<std::string> weaponAttachTo; // the model's bones

    // Whether there is any part of the body; a weapon is none.
    bool hasMeshs() const { return head || face || body || hand || foot; }

    void sync(ISynchronizer& s);
};

} // namespace game
