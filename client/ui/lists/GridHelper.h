#pragma once

#include <functional>

#include "engine/ui/layout/Layout.h"

namespace game {

class GridHelper {
public:
    // Takes back an object that may come from a pool. The pool sets it; without one the object is destroyed,
    // and leaves its place to others at once.
    inline static std::function<void(SceneObject& res)> poolResource = [](SceneObject& res) {
        res.setActive(false);
        res.destroy();
    };

    // Gives all that the group holds back.
    static void ClearGrid(Layout& grid, const SceneObject* except = nullptr) {
        for (SceneObject* child : grid.object()->children()) {
            if (child != except) poolResource(*child);
        }
        grid.rebuild(); // or it would not place one that is lent to it again at once
    }
};

} // namespace game
