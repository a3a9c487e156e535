// What the server's replies change in what the character knows.
#include "client/net/Replies.h"
#include "client/net/session/BattlePowerUpHelper.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/news/NotifierManager.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "messages/character/Settings.h"
#include "messages/character/Shortcuts.h"
#include "messages/skills/SkillLevels.h"
#include "records/team/skills/ShortcutSchema.h"
#include "state/TeamInfo.h"
#include "state/purse/Payment.h"
#include "state/skills/SkillLearning.h"

namespace game {
namespace {

using namespace NetMsg;

void learned(TeamInfo& mine, const LevelUpSkill& asked, const LevelUpSkill::Result& reply) {
    // Lives until the function returns, so it spans the change of level: it is made before the
    // first write and destroyed after the notice.
    const BattlePowerUpHelper powerUp;
    // Gold and level are overwritten with what the reply says, so no price is worked out here.
    mine.team.gold = reply.gold;
    mine.setSkillLevel(asked.skillType, reply.level);
    NotifierManager::Notify(NotifyType::Skill);
}

void trained(TeamInfo& mine, const LevelUpMastery&, const LevelUpMastery::Result& reply) {
    const BattlePowerUpHelper powerUp;
    mine.skillInfo.SetMasteryLevel(reply.masteryType, reply.level);
    NotifierManager::Notify(NotifyType::Mastery);
}

void forgotten(TeamInfo& mine, const ResetSkillPoints&, const ResetSkillPoints::Result&) {
    // The reply's content is not used: the price comes from the game parameters and is taken off
    // here, once.
    Payment::payMaterial(mine, Data::LoadedTable<GameParameters>().resetSkillPrice, 1);
    SkillLearning::forgetAll(mine);
    ShortcutSlotDataMgr::removeSkillSlotsByReset();
    NotifierManager::Notify(NotifyType::Skill);
    NotifierManager::Notify(NotifyType::Mastery);
}

void attackChosen(TeamInfo& mine, const SetDefaultAttackAttrType& asked,
                  const SetDefaultAttackAttrType::Result&) {
    Payment::payMaterial(mine, Data::LoadedTable<GameParameters>().setDefaultAttackAttrTypePrice, 1);
    mine.team.defaultAttackAttrType = asked.attributeType;
}

void slotChanged(TeamInfo& mine, const ChangeShortcut& asked, const ChangeShortcut::Result&) {
    using namespace ShortcutSlotIdxUtil;
    // During a match as somebody else the request does not name the slot that the skill had.
    if (IsSkillSlot(asked.addSlot))
        mine.removeShortcutSlotsBySkill(GetSkillPresetNumber(asked.addSlot), asked.value);
    // Removing comes before adding. A skill that moves from one slot to another leaves the first
    // and then enters the second; if both are the same slot, the new entry stays. None skips a
    // step, so a request may only add or only remove.
    if (asked.removeSlot != ShortcutSlotIdx::None) mine.removeShortcutSlot(asked.removeSlot);
    if (asked.addSlot != ShortcutSlotIdx::None)
        mine.addShortcutSlot(asked.addSlot, asked.value, asked.autouse);
}

void useSwitched(TeamInfo& mine, const ChangeShortcutAuto&, const ChangeShortcutAuto::Result& reply) {
    for (const auto& each : mine.shortcuts) {
        // Two separate tests, so one reply can switch one slot on and another off. If both named
        // the same slot, off would win. A slot that is not among the shortcuts changes nothing.
        if (each->slot() == reply.onslot) each->autouse = true;
        if (each->slot() == reply.offslot) each->autouse = false;
    }
}

// The parameter types of each handler name the request and the reply that it is for. A new handler
// has to be added to this list, as nothing else here refers to them.
const Replies skills(learned, trained, forgotten, attackChosen, slotChanged, useSwitched);

} // namespace
} // namespace game
