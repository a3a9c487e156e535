#pragma once

#include <functional>
#include <vector>

#include "client/skills/slots/SkillShortcutBtn.h"
#include "client/ui/tabs/TabMenuGroup.h"
#include "client/ui/windows/WidgetBase.h"

namespace game {

// The slots for the hero's skills, of one of his two presets: that is skillWindowPresetNumber of
// ShortcutSlotDataMgr, whichever of them he fights with.
class SkillShortcutsWidget : public WidgetBase {
public:
    // --- From the template ---
    std::vector<Ref<SkillShortcutBtn>> skillBtnSlots;
    Ref<TabMenu> Tab_Basic, Tab_Add; // the presets; the second may be absent

    std::function<void()> onPresetChanged; // the player has chosen the other one

    void init(); // the first preset again
    void refresh(bool playEffect);
    SkillShortcutBtn* FindEmptySlot() const; // the first that is open, or none

    void onCreate() override;
    COMPONENT

private:
    void OnTabChanged(const TabMenu& tab);
    void showPreset(int32_t preset);

    TabMenuGroup tabs_;
};

} // namespace game
