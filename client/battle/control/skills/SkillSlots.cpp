/*
 * Finds and changes the skills in the player's slots. Reading goes to the team of the session,
 * while changes only go out as requests to the server and leave the local records alone. The
 * choice of preset decides which slot a button stands for, so a button has to pass through the
 * preset mapping before its slot is looked up.
 */
#include "client/battle/control/skills/SkillSlots.h"

#include <algorithm>

#include "client/net/NetMsgExtension.h"
#include "client/net/session/Session.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/character/Shortcuts.h"
#include "records/team/skills/ShortcutSchema.h"

namespace game::SkillSlots {

bool isFirstPreset() {
    const TeamInfo* const team = Session::getTeamInfo();
    // Without a team the first preset counts, so buttons keep their own numbers.
    return !team || team->skillPresetIndex() == 0;
}

ShortcutSlotIdx behind(ShortcutSlotIdx button) {
    if (isFirstPreset() || !ShortcutSlotIdxUtil::IsSkillSlot(button)) return button;
    // Slots of the second preset are numbered 100 higher: skill button 3 stands for slot 103.
    // Buttons that are not for skills are shared by both presets.
    return ShortcutSlotIdx{static_cast<int32_t>(button) + 100};
}

const ShortcutSchema* find(ShortcutSlotIdx slot) {
    const TeamInfo* const team = Session::getTeamInfo();
    if (!team) return nullptr;
    const auto found =
        std::ranges::find_if(team->shortcuts, [=](const auto& each) { return each->slot() == slot; });
    return found == team->shortcuts.end() ? nullptr : found->get();
}

void setAutoUse(ShortcutSlotIdx slot, bool autoUse) {
    const ShortcutSchema* const now = find(slot);
    // An empty slot or one that already has this setting sends no request.
    if (!now || now->value == 0 || now->autouse == autoUse) return;
    NetMsg::ChangeShortcutAuto request;
    (autoUse ? request.onslot : request.offslot) = slot;
    NetMsgExtension::RequestWithLock(request, [](const NetMsg::ChangeShortcutAuto::Result&) {});
}

bool isSecondPresetOpen() {
    const TeamInfo* const team = Session::getTeamInfo();
    const auto* const contents = Data::GetTable<ContentsUnlockTable>();
    return team && contents && contents->getSkillPresetUnlock(*team).first;
}

void changePreset(std::function<void()> onChanged) {
    NetMsg::ChangeSkillPreset request;
    // The request names presets by index, 0 or 1.
    request.skillPresetNumber = isFirstPreset() ? 1 : 0;
    NetMsgExtension::RequestWithLock(request, [onChanged = std::move(onChanged)](
                                                  const NetMsg::ChangeSkillPreset::Result&) { onChanged(); });
}

} // namespace game::SkillSlots
