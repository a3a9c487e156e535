/*
 * Shows a button over a thing while that thing can be operated, and runs a callback when it is
 * pressed. Set stores the icon, the callback and the proxy; onFrame asks the proxy, and
 * BtnOperateble changes the look only when the answer changes. All buttons made by create share
 * one list, in which PerformOperations looks for the nearest.
 */
#include "client/battle/huds/OperateBtn.h"

#include "battle/monsters/Monster.h"
#include "client/app/helpers/LoadUI.h"
#include "client/battle/view/ClientProxy.h"
#include "client/ui/drag/PassDragToJoystick.h"
#include "client/ui/helpers/GUIHelper.h"
#include "core/math/PlaneGeometry.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(OperateBtn, UIFollowTargetHandlerBase, operateBtn, operateBtnImg)

// PerformOperations can press the button from then on, also before it has been on the screen.
OperateBtn* OperateBtn::create(SceneObject* parent) {
    OperateBtn* const made = LoadUI<OperateBtn>("UI/OperateBtn.prefab", parent);
    std::erase_if(btns_, [](const auto& each) { return !each; });
    if (made) btns_.emplace_back(made);
    return made;
}

void OperateBtn::onCreate() {
    operateBtn->object()->need<PassDragToJoystick>();
    GUIHelper::AddButtonHandler(operateBtn, [this] { OnClickOperate(); });
    // Must agree with isOperatable_, which begins as false: BtnOperateble does nothing until the
    // state differs.
    operateBtn->object()->setActive(false);
}

void OperateBtn::Set(const TexturePath& iconPath, std::function<void()> callback, ClientProxy& proxy,
                     NpcType type) {
    callback_ = std::move(callback);
    proxy_ = &proxy;
    npcType_ = type;
    setShouldShow(bool(iconPath));
    if (iconPath && GUIHelper::setSprite(operateBtnImg, iconPath)) operateBtnImg->setNativeSize();
}

void OperateBtn::setColor(const Color& color) {
    operateBtnImg->color = color;
}
Vector3 OperateBtn::getPos() const {
    return proxy_ ? proxy_->getPos() : Vector3();
}
void OperateBtn::OnClickOperate() {
    // Runs a copy, because the callback may lead to Set, which would replace callback_ while it
    // runs.
    if (const auto callback = callback_) callback();
}

// --- Whether it can be pressed ---

void OperateBtn::onFrame() {
    BtnOperateble(proxy_ && proxy_->isOperatable());
}

// Shows or hides the button. At a place for fishing it stays, dimmed, until there is fish again.
void OperateBtn::BtnOperateble(bool operatable) {
    if (operatable == isOperatable_) return;
    isOperatable_ = operatable;
    const bool stays = npcType_ == NpcType::FishingPoint;
    operateBtn->object()->setActive(stays || operatable);
    if (!stays) return;
    dim(operatable ? 1 : 0.7f);
    operateBtn->interactable = operatable;
}

void OperateBtn::dim(float brightness) {
    for (Graphic* const each : operateBtn->object()->allInTree<Graphic>(true)) {
        // The first color seen is kept, so dimming does not add up: a red of 0.8 becomes 0.56 and
        // then 0.8 again.
        const Color& original = originalColors_.try_emplace(each, each->color).first->second;
        GUIHelper::setColorWithoutAlpha(
            each, {original.r * brightness, original.g * brightness, original.b * brightness});
    }
}

// --- Pressed by itself ---

bool OperateBtn::PerformOperations(const Monster* hero, const std::function<bool(NpcType)>& typeFilter,
                                   const std::function<bool(const ClientProxy&)>& proxyFilter) {
    if (!hero || !hero->isIdle(true)) return false;
    const auto way = [hero](const OperateBtn& each) {
        return MathHelper::CalcDist2DSq(each.getPos(), hero->getPos());
    };
    OperateBtn* nearest = nullptr;
    for (const auto& each : btns_) {
        // A button has no proxy before Set or after its thing has gone. This is tested first,
        // since proxyFilter takes a reference.
        if (!each || !each->proxy_ || !typeFilter(each->npcType_) || !proxyFilter(*each->proxy_)) continue;
        if (!nearest || way(*each) < way(*nearest)) nearest = each.get();
    }
    // Goes straight to the callback, so a hidden or dimmed button is pressed too unless a filter
    // has refused it.
    if (nearest) nearest->OnClickOperate();
    return nearest;
}

} // namespace game
