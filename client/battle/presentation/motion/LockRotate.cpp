#include "client/battle/presentation/motion/LockRotate.h"

#include "engine/templates/Authored.h"

namespace game {

AUTHORED(LockRotateElem, Component, lockX, lockY, lockZ, angles)

void LockRotate::add(SceneObject* tr, const Quaternion& rot) {
    if (Instance) Instance->elements_.push_back({tr, rot});
}

void LockRotate::onLateFrame() {
    std::erase_if(elements_, [](const Element& each) {
        if (!each.tr || !each.tr->active()) return true;
        each.tr->setRotation(each.rot);
        return false;
    });
}

void LockRotateElem::onFrame() {
    Vector3 turned = object()->rotation().eulerAngles();
    if (lockX) turned.x = angles.x;
    if (lockY) turned.y = angles.y;
    if (lockZ) turned.z = angles.z;
    object()->setRotation(Quaternion::Euler(turned));
}

} // namespace game
