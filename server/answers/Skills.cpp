// Skills to learn, and quick slots to use them.
#include "data/framework/Data.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillTable.h"
#include "data/skills/SkillTreeTable.h"
#include "messages/character/Shortcuts.h"
#include "messages/quests/SkillLevels.h"
#include "server/Answers.h"
#include "server/Player.h"

namespace game {
namespace {

using namespace NetMsg;

void levelUpSkill(Player& player, const LevelUpSkill& request, LevelUpSkill::Result& reply) {
    TeamInfo& team = *player.team;
    const uint8_t level = team.getSkillLevel(request.skillType);
    const SkillData* const skill =
        Data::SkillTable()->GetSkillByLevel(team.raceType(), request.skillType, std::max<int32_t>(level, 1));
    require(skill && Data::SkillTreeTable()->isUpgradable(team, *skill, SkillUpgradeCheckFlag::All) ==
                         SkillUpgradeCheckFlag::None,
            "skill.notupgradable");
    team.setSkillLevel(request.skillType, static_cast<uint8_t>(level + 1));
    reply.level = team.getSkillLevel(request.skillType);
    reply.gold = team.getPoint(RewardType::Gold);
    player.changed();
}

// Only skills in quick slots can be used.
void changeShortcut(Player& player, const ChangeShortcut& request, ChangeShortcut::Result&) {
    if (request.removeSlot != ShortcutSlotIdx::None) player.team->removeShortcutSlot(request.removeSlot);
    if (request.addSlot != ShortcutSlotIdx::None)
        player.team->addShortcutSlot(request.addSlot, request.value, request.autouse);
    player.changed();
}

const Answers skills(levelUpSkill, changeShortcut);

} // namespace
} // namespace game
