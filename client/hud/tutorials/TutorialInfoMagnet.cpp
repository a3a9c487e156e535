/*
 * Takes a number from TutorialMgr at the first call and keeps it; -1 stands for none taken yet.
 */
#include "client/hud/tutorials/TutorialInfoMagnet.h"

#include "client/hud/tutorials/TutorialMgr.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(TutorialInfoMagnet, Component, nameTag, fluidTransform, optional(cover))

void TutorialInfoMagnet::ReserveMagenticIdx() {
    if (magneticIdx == -1) magneticIdx = TutorialMgr::GetCurMargeticTransformIdx();
}

} // namespace game
