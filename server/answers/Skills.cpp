// Skills to learn, and quick slots to use them.
#include "battle/skills/SkillManager.h"
#include "core/generic/EnumUtil.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/quests/ContentsUnlockTable.h"
#include "messages/character/Shortcuts.h"
#include "messages/quests/SkillLevels.h"
#include "records/team/skills/ShortcutSchema.h"
#include "server/Answers.h"
#include "server/Player.h"
#include "state/skills/SkillLearning.h"

namespace game {
namespace {

using namespace NetMsg;

void levelUpSkill(Player& player, const LevelUpSkill& request, LevelUpSkill::Result& reply) {
    TeamInfo& team = *player.team;
    require(SkillLearning::isPossible(team, request.skillType), "skill.notupgradable");
    SkillLearning::learn(team, request.skillType);
    reply.level = team.getSkillLevel(request.skillType);
    reply.gold = team.getPoint(RewardType::Gold);
    player.changed();
}

// Only skills in quick slots can be used.
void changeShortcut(Player& player, const ChangeShortcut& request, ChangeShortcut::Result&) {
    for (const ShortcutSlotIdx slot : {request.removeSlot, request.addSlot})
        require(EnumUtil<ShortcutSlotIdx>::IsValid(static_cast<int32_t>(slot)), "skill.noslot");
    if (request.removeSlot != ShortcutSlotIdx::None) player.team->removeShortcutSlot(request.removeSlot);
    if (request.addSlot != ShortcutSlotIdx::None)
        player.team->addShortcutSlot(request.addSlot, request.value, request.autouse);
    player.changed();
}

// What auto battle uses.
void changeShortcutAuto(Player& player, const ChangeShortcutAuto& request,
                        ChangeShortcutAuto::Result& reply) {
    for (const auto& each : player.team->shortcuts) {
        if (each->slot() == request.onslot) each->autouse = true;
        if (each->slot() == request.offslot) each->autouse = false;
    }
    reply.onslot = request.onslot;
    reply.offslot = request.offslot;
}

void changeSkillPreset(Player& player, const ChangeSkillPreset& request, ChangeSkillPreset::Result& reply) {
    TeamInfo& team = *player.team;
    const auto* const contents = Data::GetTable<ContentsUnlockTable>();
    require(contents && contents->getSkillPresetUnlock(team).first && request.skillPresetNumber <= 1,
            "skill.presetlocked");
    const int64_t wait = TimeUtil::SecondsToTicks(SkillManager::skillPresetChangeCoolTime);
    require(TimeUtil::Now() >= team.skillPresetChangeTime + wait, "skill.presetwait");
    team.team.skillPresetNumber = reply.skillPresetNumber = request.skillPresetNumber;
    team.skillPresetChangeTime = reply.skillPresetChangeTime = TimeUtil::Now();
    player.changed();
}

const Answers skills(levelUpSkill, changeShortcut, changeShortcutAuto, changeSkillPreset);

} // namespace
} // namespace game
