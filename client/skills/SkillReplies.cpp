// What the server's replies change in what the character knows.
#include "client/net/Replies.h"
#include "client/widgets/BattlePowerUpHelper.h"
#include "messages/character/Shortcuts.h"
#include "messages/quests/SkillLevels.h"
#include "records/team/skills/ShortcutSchema.h"
#include "state/TeamInfo.h"

namespace game {
namespace {

using namespace NetMsg;

void learned(TeamInfo& mine, const LevelUpSkill& asked, const LevelUpSkill::Result& reply) {
    const BattlePowerUpHelper powerUp;
    mine.team.gold = reply.gold;
    mine.setSkillLevel(asked.skillType, reply.level);
}

void slotChanged(TeamInfo& mine, const ChangeShortcut& asked, const ChangeShortcut::Result&) {
    if (asked.removeSlot != ShortcutSlotIdx::None) mine.removeShortcutSlot(asked.removeSlot);
    if (asked.addSlot != ShortcutSlotIdx::None)
        mine.addShortcutSlot(asked.addSlot, asked.value, asked.autouse);
}

void useSwitched(TeamInfo& mine, const ChangeShortcutAuto&, const ChangeShortcutAuto::Result& reply) {
    for (const auto& each : mine.shortcuts) {
        if (each->slot() == reply.onslot) each->autouse = true;
        if (each->slot() == reply.offslot) each->autouse = false;
    }
}

const Replies skills(learned, slotChanged, useSwitched);

} // namespace
} // namespace game
