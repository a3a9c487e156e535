// Skills to learn, and quick slots to use them.
#include "messages/character/Shortcuts.h"
#include "messages/quests/SkillLevels.h"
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
    if (request.removeSlot != ShortcutSlotIdx::None) player.team->removeShortcutSlot(request.removeSlot);
    if (request.addSlot != ShortcutSlotIdx::None)
        player.team->addShortcutSlot(request.addSlot, request.value, request.autouse);
    player.changed();
}

const Answers skills(levelUpSkill, changeShortcut);

} // namespace
} // namespace game
