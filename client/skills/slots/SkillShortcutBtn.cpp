/*
 * Shows one skill slot and changes what it holds. refresh reads the slot of a preset into
 * skillData_, on which taps and long presses then rely. A tap goes to the DropSlot first, whose
 * callback is OnDropped, and otherwise selects the skill in the window; a long press switches its
 * automatic use. Changes are written to ShortcutSlotDataMgr, and the slot draws them only at its
 * next refresh.
 */
#include "client/skills/slots/SkillShortcutBtn.h"

#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/skills/learning/SkillWindow.h"
#include "client/ui/windows/Window.h"
#include "data/skills/SkillTable.h"

namespace game {

AUTHORED(SkillShortcutBtn, Component, icon, iconLock, optional(tmp_unlockLevel), optional(plus),
         optional(autoEnabled), optional(Eff_autoActivate))

using EngineHelper::setActive;

void SkillShortcutBtn::onCreate() {
    GUIHelper::AddLongButtonAndAddListener(
        object(), [this] { onTab(); }, [this] { onHold(); }, {});
    dropSlot_ = &object()->need<DropSlot>();
    dropSlot_->callback = [this](int32_t skillType) { OnDropped(skillType); };
}

int32_t SkillShortcutBtn::unlockLevel() const {
    return ContentsUnlockStore::getSkillSlotUnlockLevel(static_cast<int32_t>(slotUIUnlock_));
}
bool SkillShortcutBtn::isUnlocked() const {
    // Reaching the level is enough: a hero of level 30 opens a slot that asks for 30.
    return mine().level() >= unlockLevel();
}
ShortcutSlotIdx SkillShortcutBtn::slotData(int32_t preset) const {
    return ShortcutSlotDataMgr::GetSlotDataIndex(slotUIUnlock_, preset);
}

void SkillShortcutBtn::refresh(int32_t preset, bool playEffect) {
    showSkill(preset, playEffect);
    iconLock->setActive(!isUnlocked());
    setActive(tmp_unlockLevel, !isUnlocked());
    GUIHelper::setLevel(tmp_unlockLevel, unlockLevel());
    setActive(plus, dropSlot_->IsPicked());
}

void SkillShortcutBtn::showSkill(int32_t preset, bool playEffect) {
    const ShortCutDataUnit* const unit = ShortcutSlotDataMgr::getDataUnit(slotData(preset));
    // Without a unit the slot is empty. The lookup takes the hero's race along with the id, and
    // its result is kept until the next refresh.
    skillData_ = unit ? Data::SkillTable()->GetSkill(mine().raceType(), unit->targetId) : nullptr;
    icon->object()->setActive(skillData_);
    setActive(autoEnabled,
              skillData_ && ShortcutSlotDataMgr::IsSkillAutoEnabled(skillData_->skillType, preset));
    // An empty slot has to end here, since the lines below read skillData_. playEffect has no say
    // in this effect, only in the one for a filled slot.
    if (!skillData_) return icon->PlayEffectSkillEquipReady();
    icon->Set(skillData_, mine().getSkillLevel(skillData_->skillType));
    if (playEffect) icon->PlayEffectSkillEquip();
}

void SkillShortcutBtn::onTab() {
    // The order decides the answer. A tap that the DropSlot takes ends here; then a locked slot
    // names its level, even if it is empty too; only an open, empty one asks for a skill.
    if (dropSlot_->onTab()) return;
    if (!isUnlocked()) return Toast::ShowMsg(Toast::KeyWithParam("unlocklv", {unlockLevel()}));
    if (isEmpty()) return Toast::ShowMsg(Toast::Key("registerskillfirst"));
    if (auto* const window = object()->getInParents<SkillWindow>()) window->SelectSkill(skillData_);
}

void SkillShortcutBtn::onHold() {
    if (isEmpty()) return;
    const int32_t preset = ShortcutSlotDataMgr::skillWindowPresetNumber;
    // The setting belongs to a skill within a preset, so switching it here leaves the same skill
    // in the other preset as it was.
    const bool isOn = ShortcutSlotDataMgr::IsSkillAutoEnabled(skillData_->skillType, preset);
    ShortcutSlotDataMgr::SetSkillAutoEnabled(skillData_->skillType, !isOn, preset);
    if (Eff_autoActivate) Eff_autoActivate->Show();
}

void SkillShortcutBtn::OnDropped(int32_t skillType) {
    // Level 0 means that the hero doesn't have the skill yet. This is told before a locked slot
    // is, so only one toast appears when both are true.
    if (mine().getSkillLevel(skillType) == 0)
        return Toast::ShowMsg(Toast::Key("changeskill.insufficient_skilllevel"));
    if (!isUnlocked()) return Toast::ShowMsg(Toast::Key("changeskill.insufficient_slotlevel"));
    ShortcutSlotDataMgr::setSlot(slotData(ShortcutSlotDataMgr::skillWindowPresetNumber), skillType);
}

} // namespace game
