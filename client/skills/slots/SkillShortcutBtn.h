#pragma once

#include "client/hud/control/HeroSkillBtnActivateEff.h"
#include "client/ui/drag/DropSlot.h"
#include "client/widgets/skills/SkillIconWidget.h"
#include "data/skills/ShortcutSlotIdx.h"

namespace game {

// A slot for a skill of the hero, as the window of skills shows it. A tap puts there what the player has
// picked in the tree, or chooses what is in it. A long press leaves its use to the hero or takes it back.
class SkillShortcutBtn : public Component {
public:
    // --- From the template ---
    Ref<SkillIconWidget> icon;
    Ref<SceneObject> iconLock;    // the hero's level is too low,
    Ref<Label> tmp_unlockLevel;   // which may say what it takes
    Ref<SceneObject> plus;        // something was picked; may be absent
    Ref<SceneObject> autoEnabled; // the hero uses it by himself; may be absent
    Ref<HeroSkillBtnActivateEff> Eff_autoActivate;

    void init(ShortcutSlotIdx slot) { slotUIUnlock_ = slot; } // of the first preset
    // Shows what the slot has in that preset. playEffect: as if the skill had just come there.
    void refresh(int32_t preset, bool playEffect);

    bool isUnlocked() const;
    bool isEmpty() const { return !skillData_; }
    ShortcutSlotIdx slotData(int32_t preset) const;
    // Puts a skill there, or tells why it cannot be.
    void OnDropped(int32_t skillType);

    void onCreate() override;
    COMPONENT

private:
    int32_t unlockLevel() const;
    void showSkill(int32_t preset, bool playEffect);
    void onTab();
    void onHold();

    Ref<DropSlot> dropSlot_; // itself
    ShortcutSlotIdx slotUIUnlock_ = ShortcutSlotIdx::SkillSlot_1_0;
    const SkillData* skillData_ = nullptr; // null for an empty slot
};

} // namespace game
