/*
 * Takes one large card on a round trip: it flies in from the place of a small card, turns over,
 * and flies back there at a click or by itself. canReturn_ is true only from the end of the turn
 * until the way back begins, so clicks at other times do nothing.
 */
#include "client/store/results/StoreResultMoveAnimation.h"

#include "client/ui/windows/Window.h"

namespace game {

AUTHORED(StoreResultMoveAnimation, WidgetBase, resultItem)

void StoreResultMoveAnimation::MoveAndOpen(const StoreResultElem& elem, const Vector3& startPos,
                                           bool autoMoveBack, GradeType highGradeEffect,
                                           std::function<void()> onFlipComplete,
                                           std::function<void()> onMoveBackComplete) {
    startPos_ = startPos;
    onMoveBackComplete_ = std::move(onMoveBackComplete);
    canReturn_ = false;
    resultItem->Set(elem, highGradeEffect, {});
    resultItem->TurnDown();
    resultItem->SetGradeEffect();
    // The flight may outlast this widget, hence the reference that is tested on arrival. The turn
    // is kept in turning_ so that Clear can stop it.
    const auto arrived = [self = Ref(this), autoMoveBack, onFlipComplete = std::move(onFlipComplete)] {
        if (self) self->turning_ = self->start(self->turnOver(autoMoveBack, onFlipComplete));
    };
    resultItem->anim->MoveCard(startPos, resultItem->anim->InitPos(), arrived, true);
}

Routine StoreResultMoveAnimation::turnOver(bool autoMoveBack, std::function<void()> onFlipComplete) {
    resultItem->FlipCard();
    co_await seconds(0.4f);
    if (onFlipComplete) onFlipComplete();
    canReturn_ = true;
    if (!autoMoveBack) co_return;
    co_await seconds(0.8f);
    // Goes through OnClick because the player may have clicked during the wait; canReturn_ is
    // false then, and the card does not fly back twice.
    OnClick();
}

void StoreResultMoveAnimation::MoveBack() {
    StoreResultItemAnimation& card = *resultItem->anim;
    card.MoveCard(
        card.InitPos(), startPos_,
        [self = Ref(this)] {
            if (!self) return;
            self->resultItem->anim->ResetCard();
            // Emptied before it runs, so it runs at most once and may itself start the next
            // MoveAndOpen.
            if (const auto back = std::exchange(self->onMoveBackComplete_, nullptr)) back();
        },
        false);
}

void StoreResultMoveAnimation::OnClick() {
    if (std::exchange(canReturn_, false)) MoveBack();
}
void StoreResultMoveAnimation::OnClickExit(const std::function<void()>& action) {
    if (canReturn_ && action) action();
}

void StoreResultMoveAnimation::Clear() {
    // Stopped before canReturn_ is reset, else the routine could set it again after its wait.
    turning_.stop();
    canReturn_ = false;
    onMoveBackComplete_ = nullptr;
    resultItem->anim->ResetAnimation();
    resultItem->anim->ResetCard();
}

} // namespace game
