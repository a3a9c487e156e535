#include "engine/effects/Flash.h"

#include <algorithm>

#include "engine/loop/FrameLoop.h"
#include "engine/scene/Camera.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(Flash, Component, delay, duration, startSize, endSize, startAngles, endAngles, color, facesCamera)

void Flash::onEnable() {
    begin_ = FrameLoop::time() + delay;
    models_.clear();
    for (auto* each : object()->allInTree<MeshRenderer>(true)) {
        each->ownMaterials();
        models_.emplace_back(each);
    }
    show(-1);
}

void Flash::onLateFrame() {
    show(static_cast<float>(FrameLoop::time() - begin_) / std::max(duration, 0.001f));
}

void Flash::show(float part) {
    const bool isSeen = part >= 0 && part < 1;
    for (const auto& each : models_) {
        if (!each) continue;
        each->setEnabled(isSeen);
        const float alpha = color.a * (1 - part * part * part);
        if (isSeen && each->material())
            each->material()->set(Material::mainColor, Color{color.r, color.g, color.b, alpha});
    }
    if (!isSeen) return;
    const float size = startSize + (endSize - startSize) * (1 - (1 - part) * (1 - part)); // quick at first
    const Quaternion turn = Quaternion::Euler(startAngles + (endAngles - startAngles) * part);
    const Camera* camera = facesCamera ? Camera::current() : nullptr;
    object()->setLocalScale(Vector3::one * size);
    if (camera) {
        object()->setRotation(camera->object()->rotation() * turn);
    } else {
        object()->setLocalRotation(turn);
    }
}

} // namespace game
