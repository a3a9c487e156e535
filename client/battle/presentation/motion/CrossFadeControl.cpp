/*
 * Sends two cameras into textures and shows the screen object when a fade starts, and undoes all
 * of this when it ends. Each reference may be empty and is then passed over. The messages must
 * come as a pair, or the cameras keep drawing into the textures.
 */
#include "client/battle/presentation/motion/CrossFadeControl.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(CrossFadeControl, Component, camera_1, camera_2, renderTexture_1, renderTexture_2, screenObj)

void CrossFadeControl::OnFade_Start() {
    if (camera_1) camera_1->target = renderTexture_1;
    if (camera_2) camera_2->target = renderTexture_2;
    if (screenObj) screenObj->setActive(true);
}
void CrossFadeControl::OnFade_End() {
    if (camera_1) camera_1->target = nullptr;
    if (camera_2) camera_2->target = nullptr;
    if (screenObj) screenObj->setActive(false);
}

void CrossFadeControl::onMessage(std::string_view message, const std::any&) {
    if (message == "OnFade_Start") OnFade_Start();
    if (message == "OnFade_End") OnFade_End();
}

} // namespace game
