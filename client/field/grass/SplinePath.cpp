/*
 * Lists the children of the root by name; the stable sort leaves those with equal names in child
 * order.
 */
#include "client/field/grass/SplinePath.h"

#include <algorithm>

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(SplinePath, Component, splineRoot)

std::vector<SceneObject*> SplinePath::controlPoints() const {
    std::vector<SceneObject*> points = splineRoot->children();
    std::ranges::stable_sort(points, {}, &SceneObject::name);
    return points;
}

} // namespace game
