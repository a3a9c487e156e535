/*
 * Gives a cover the size of its target plus the corrections, at scale one: 100 and a correctionX
 * of 10 make 110.
 */
#include "client/hud/tutorials/TutorialInfoCover.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TutorialInfoCover, Component, correctionX, correctionY)

void TutorialInfoCover::SetSize(const Rect& target) {
    targetSizeDelta = target.size();
    object()->setLocalScale(Vector3::one);
    Rect::of(*object()).setSize(targetSizeDelta + Vector2(correctionX, correctionY));
}

} // namespace game
