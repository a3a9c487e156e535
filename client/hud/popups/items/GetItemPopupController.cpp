/*
 * Keeps a list of popups that climb a ladder of positions and fade out. AddItem takes a popup from
 * the pool, moves the older entries up and puts the new one on the lowest step. onFrame counts
 * each entry's time down, starts its fade and, once that is over, gives the popup back to the
 * pool.
 */
#include "client/hud/popups/items/GetItemPopupController.h"

#include <algorithm>

#include "client/battle/presentation/pools/UITemplatePool.h"
#include "client/ui/motion/AlphaTween.h"
#include "client/ui/motion/PositionTween.h"
#include "engine/loop/FrameLoop.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(GetItemPopupController, Component, savePos)

constexpr float fadeTime = 0.3f; // seconds

float GetItemPopupController::paceOf(int32_t waiting) {
    // The more are waiting, the quicker it goes: 20 give 5 / 20 = 0.25 s, while 10 or fewer give
    // the upper limit of 0.5 s.
    return waiting > 0 ? std::min(5.0f / static_cast<float>(waiting), 0.5f) : 0.5f;
}

void GetItemPopupController::AddItem(const std::shared_ptr<IGetItemInfo>& item, int32_t waiting) {
    const auto popUp =
        UITemplatePool::getPoolObject<GetItemPopUp>(ResourcePath("Ui/Prefabs/GetItem.prefab"), object());
    if (!popUp) return;
    // Must come before the push_back below, or the new entry would leave step 0 at once.
    UpMovePopup(paceOf(waiting));
    // A popup that is used again can still carry the tweens of its last showing, which would pull
    // it off the foot of the ladder or leave it faded.
    if (auto* const moved = popUp->object()->get<PositionTween>()) moved->setEnabled(false);
    if (auto* const faded = popUp->object()->get<AlphaTween>()) faded->Reset();
    Rect::of(*popUp->object()).anchoredPosition = savePos.front()->anchoredPosition;
    popUp->Show(item);
    // Half a second less than the popup's own delay: with 5 s the fade starts at 4.5 s and its 0.3
    // s are over before the popup closes by itself.
    itemPopupDataList_.push_back({.getItemPopup = popUp, .left = popUp->closeDelay - 0.5f});
}

void GetItemPopupController::UpMovePopup(float duration) {
    for (GetItemPopupData& each : itemPopupDataList_) {
        ++each.index;
        if (!each.getItemPopup) continue;
        if (each.index < savePos.size()) {
            SceneObject* const popUp = each.getItemPopup->object();
            PositionTween::Play(popUp, Rect::of(*popUp).anchoredPosition,
                                savePos[each.index]->anchoredPosition, duration, false,
                                EaseValue::Method::EaseInOut);
        }
        // With four steps an entry fades as soon as it gets to index 3, even if it has time left.
        if (each.index + 1 >= savePos.size()) AlphaStart(each);
    }
}

// Fades an entry out, but only once: it may reach the top of the list just when its time is over.
void GetItemPopupController::AlphaStart(GetItemPopupData& data) {
    if (data.fading > 0) return;
    data.fading = fadeTime;
    AlphaTween& fade = data.getItemPopup->object()->need<AlphaTween>();
    fade.duration = fadeTime;
    fade.autoPlay = false; // not when it is used again
    fade.deactivateObject = false;
    fade.Play();
}

void GetItemPopupController::onFrame() {
    const float time = FrameLoop::deltaTime();
    std::erase_if(itemPopupDataList_, [time](GetItemPopupData& each) {
        GetItemPopUp* const popUp = each.getItemPopup;
        // The popup is gone already, so there is nothing to give back to the pool.
        if (!popUp) return true;
        if (each.fading > 0) {
            if ((each.fading -= time) > 0) return false;
            UITemplatePool::releasePoolObject(popUp->object());
            return true;
        }
        if (popUp->isClosingDelayPlay && (each.left -= time) <= 0) AlphaStart(each);
        return false;
    });
}

} // namespace game
