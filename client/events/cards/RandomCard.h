#pragma once

#include <cstdint>
#include <functional>

#include "client/app/sound/SfxHandle.h"
#include "client/inventory/icons/ItemIconWidget.h"
#include "client/ui/motion/FingerClickAnimation.h"
#include "client/ui/motion/Flipper.h"
#include "engine/ui/Label.h"
#include "engine/ui/Pointer.h"

namespace game {

// A card on the fortune teller's table. A tap chooses it, while it may be touched.
class RandomCard : public Component, public IPointerClick {
public:
    // --- From the template ---
    Ref<SceneObject> image;                // the whole card, which grows and shrinks
    Ref<SceneObject> originImg, flipedImg; // its back and its face
    Ref<Label> itemName;                   // both are on the face
    Ref<ItemIconWidget> itemIcon;
    Ref<SceneObject> effect_Fail, effect_Success, effect_Get;
    Ref<Flipper> flipper;
    Ref<FingerClickAnimation> fingerClickAnim; // here you tap

    int32_t idx = 0; // of its item among those of the event
    std::function<void(RandomCard&)> OnPicked;

    void SetData(int32_t rewardId, int32_t amount);
    void SetItemAmount(int32_t amount);
    void EnableTouch(bool enable);
    bool isOpen() const { return flipedImg->activeSelf(); }

    void InitCard(); // it lies on its face again
    void Flip(float duration, float delay);
    void resize(float scale); // in a moment
    void TurnOnFailEffect();
    void TurnOnSuccessEffect();
    void TurnOnGetEffect(bool isInit); // with its sound

    void onPointerClick(PointerEvent& event) override;
    void onDisable() override { SfxHandle::StopSafe(sound_); }
    COMPONENT

private:
    void showFace(bool show);
    void playSound(const char* once, const char* loop);

    Ref<SfxHandle> sound_; // as long as the card shines
    int32_t rewardId_ = 0;
    bool isEnabledTouch_ = false;
};

} // namespace game
