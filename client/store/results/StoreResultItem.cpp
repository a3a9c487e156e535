/*
 * Drives a card with a back and a front: its flip, its flight, its grade effects and what is drawn
 * on it. Set fills the card but doesn't turn it; TurnDown, FlipCard or OnMoveComplete decide which
 * side is seen. StoreResultItem keeps the state of the card, while StoreResultItemAnimation moves
 * the object and reports back through callbacks. Both animate by tweens on the same object, so a
 * new movement first stops the old ones.
 */
#include "client/store/results/StoreResultItem.h"

#include "client/app/sound/SoundPlayer.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/texts/ItemDescTool.h"
#include "client/texts/PetDescTool.h"
#include "client/texts/StoreDescTool.h"
#include "client/texts/VehicleDescTool.h"
#include "client/ui/windows/Window.h"
#include "engine/animation/Tween.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "records/team/pets/PetSchema.h"
#include "records/team/pets/VehicleSchema.h"

namespace game {

AUTHORED(StoreResultItemAnimation, Component, optional(obj_fx_ui_card_result_s),
         optional(obj_fx_ui_card_result_rs))
AUTHORED(StoreResultItem, WidgetBase, root, back, front, icon, tmp_txt, anim)

using EngineHelper::setActive;

// --- How it moves ---

void StoreResultItemAnimation::PlayFlip(GradeType grade, std::function<void()> onEdge) {
    // The suffix picks the sound: S plays "eff_opencard_s", grades above it "eff_opencard_rs" and
    // those below plain "eff_opencard".
    const char* const rank = grade > GradeType::S ? "_rs" : grade == GradeType::S ? "_s" : "";
    SoundPlayer::PlaySfx(std::string("eff_opencard") + rank);
    Tween::stopAll(object());
    // Runs when the width has reached 0 after 0.12 s. The sides are swapped at that moment, when
    // the card can't be seen, and it then widens again in 0.16 s.
    const auto edge = [self = Ref(this), onEdge = std::move(onEdge)] {
        if (onEdge) onEdge();
        if (self) Tween::scale(self->object(), Vector3::one, 0.16f, {.ease = Ease::OutQuad});
    };
    Tween::scale(object(), {0, 1.06f, 1}, 0.12f, {.ease = Ease::InQuad, .onEnd = edge});
}

void StoreResultItemAnimation::PlayHighGrade(GradeType grade) {
    SetGradeEffect(grade);
    // Swells and shrinks without end, so it lasts until something stops the tweens, such as
    // ResetAnimation, PlayFlip or onDisable.
    Tween::scale(object(), {1.06f, 1.06f, 1}, 0.45f,
                 {.ease = Ease::InOutSine, .back = true, .endless = true});
}

void StoreResultItemAnimation::SetGradeEffect(GradeType grade) {
    setActive(obj_fx_ui_card_result_rs, grade > GradeType::S);
    setActive(obj_fx_ui_card_result_s, grade == GradeType::S);
}

void StoreResultItemAnimation::ResetAnimation() {
    // The tweens stop first, or one still running would overwrite the scale set next.
    Tween::stopAll(object());
    object()->setLocalScale(Vector3::one);
    SetGradeEffect(GradeType::None);
}

void StoreResultItemAnimation::MoveCard(const Vector3& from, const Vector3& to,
                                        std::function<void()> onComplete, bool isStart) {
    constexpr float time = 0.35f;
    const Vector3 small(0.35f, 0.35f, 1);
    object()->setActive(true);
    Tween::stopAll(object());
    object()->setPosition(from);
    // At the start of a flight the card grows from 0.35 to full size; otherwise it shrinks from
    // full size to 0.35. Both take as long as the move.
    object()->setLocalScale(isStart ? small : Vector3::one);
    Tween::moveInWorld(object(), to, time, {.onEnd = std::move(onComplete)});
    Tween::scale(object(), isStart ? Vector3::one : small, time);
}

void StoreResultItemAnimation::ResetCard() {
    object()->setPosition(InitPos());
    object()->setLocalScale(Vector3::one);
    object()->setActive(false);
}

void StoreResultItemAnimation::onDisable() {
    Tween::stopAll(object());
}

// --- What is on it ---

void StoreResultItem::onCreate() {
    onClick(back.get(), [this] { OnClickItemCard(); });
}

static std::string nameOf(const StoreResultElem& elem) {
    if (elem.vehicle) return VehicleDescTool::buildName(elem.vehicle->type);
    if (elem.pet) return PetDescTool::buildName(elem.pet->type);
    if (elem.item) return ItemDescTool::BuildName(elem.item->type, true);
    if (elem.material) return ItemDescTool::BuildName(ItemType{elem.material->type()}, true);
    return elem.point ? StoreDescTool::BuildPointName(elem.point->type) : "";
}

// Tests the fields in turn and stops at the first that is set. An empty element leaves the icon as
// it was.
void StoreResultItem::show(const StoreResultElem& elem, ItemIconWidget& icon) {
    if (elem.vehicle) return icon.Set(elem.vehicle);
    if (elem.pet) return icon.Set(elem.pet);
    if (elem.item) return icon.Set(std::static_pointer_cast<IBelongItem>(elem.item));
    if (elem.material) return icon.Set(elem.material, -1, true);
    if (elem.point) icon.SetPoint(elem.point->type, elem.point->point);
}

void StoreResultItem::Set(const StoreResultElem& elem, GradeType highGradeEffect,
                          std::function<void(StoreResultItem&)> onClick) {
    elem_ = elem;
    highGradeEffect_ = highGradeEffect;
    onClick_ = std::move(onClick);
    icon->clickable = false; // a tap is for the whole window
    show(elem, *icon);
    tmp_txt->setText(nameOf(elem));
}

// --- Its two sides ---

void StoreResultItem::SetFront(bool isFront) {
    back->setActive(!isFront);
    front->setActive(isFront);
}

void StoreResultItem::TurnDown() {
    isOpen_ = false;
    anim->ResetAnimation();
    anim->object()->setActive(true);
    SetFront(false);
}

void StoreResultItem::OpenCard() {
    // A high grade only pulses here and isOpen_ stays false, so a tap can still reach onClick_.
    // Other cards flip at once.
    IsHighGrade() ? anim->PlayHighGrade(elem_.Grade()) : FlipCard();
}

void StoreResultItem::FlipCard() {
    isOpen_ = true;
    anim->PlayFlip(elem_.Grade(), [self = Ref(this)] {
        if (self) self->SetFront(true);
    });
}

void StoreResultItem::OnClickItemCard() {
    if (isOpen_) return;
    // Set before the callback, so a second tap is ignored even while the first is still being
    // handled.
    isOpen_ = true;
    if (onClick_) onClick_(*this);
}

void StoreResultItem::OnMoveComplete() {
    // ResetAnimation switches the grade effects off, so SetGradeEffect has to follow it. isOpen_
    // isn't touched here; RebuyWindow sets it by calling FlipCard afterwards when it opens.
    anim->ResetAnimation();
    SetGradeEffect();
    SetFront(true);
    anim->object()->setActive(true);
}

} // namespace game
