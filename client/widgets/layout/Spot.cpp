/*
 * Moves a part into the group that its Spot names within the owner; a part without a Spot, or
 * whose group is not found, stays where it is.
 */
#include "client/widgets/layout/Spot.h"

#include "engine/objects/SceneObject.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Spot, Component, spot)

void Spot::put(SceneObject& part, SceneObject& owner) {
    const Spot* const wanted = part.get<Spot>();
    SceneObject* const group = wanted ? owner.find(wanted->spot) : nullptr;
    if (group) part.setParent(group, false);
}

} // namespace game
