/*
 * Holds the table that ties guides to the moments that bring them, with the small conditions it
 * uses. GameGuideMgr walks it from the top and shows one guide at a time, so the order of the rows
 * is their priority. The conditions are mostly thresholds rather than exact matches: a guide that
 * had to give way still fits at a later quest or reward.
 */
#include "client/hud/guides/GameGuideRules.h"

#include <algorithm>

#include "battle/params/BattleParam.h"
#include "client/hud/guides/GameGuideMgr.h"
#include "client/net/session/Session.h"
#include "data/items/ItemData.h"
#include "records/team/items/ItemSchema.h"
#include "records/team/items/MaterialSchema.h"
#include "state/TeamInfo.h"
#include "state/quests/QuestInfo.h"
#include "state/rewards/RewardInfo.h"
#include "state/skills/SkillLearning.h"

namespace game {

namespace {

// The limit itself is excluded: isLaterThan<1> holds from quest 2 on.
template <int32_t id>
bool isLaterThan(const QuestInfo& quest) {
    return quest.questId > id;
}
// Quest 4 counts from taskIdx 2 on, quest 5 and later with any task.
bool sendsToCollect(const QuestInfo& quest) {
    return quest.questId > 4 || (quest.questId == 4 && quest.taskIdx > 1);
}

bool isFrom(int32_t level) {
    const TeamInfo* const team = Session::getTeamInfo();
    return team && team->level() >= level;
}
// On a level-up the level in the reward decides, otherwise the team's present level, and then only
// if experience was gained. For bringsTo<5>, reaching level 5 fits and reaching 4 does not; at
// level 6 a gain of 10 fits and a gain of 0 does not.
template <int32_t level>
bool bringsTo(const RewardInfo& reward) {
    return reward.exp->isLevelUp ? reward.exp->newLevel >= level : reward.exp->gainExp > 0 && isFrom(level);
}

template <ItemKindType kind, class Rows>
bool hasKind(const Rows& rows) {
    return std::ranges::any_of(rows, [](const auto& each) {
        // Empty entries and those without data are passed over.
        const ItemData* const data = each ? each->data() : nullptr;
        return data && data->kindType == kind;
    });
}
template <ItemKindType kind>
bool bringsItem(const RewardInfo& reward) {
    return hasKind<kind>(reward.items);
}
template <ItemKindType kind>
bool bringsMaterial(const RewardInfo& reward) {
    return hasKind<kind>(reward.materials);
}
bool bringsPet(const RewardInfo& reward) {
    return !reward.pets.empty();
}
bool bringsVehicle(const RewardInfo& reward) {
    return !reward.vehicles.empty();
}

// With a new level the character can learn something.
bool bringsSkills(const RewardInfo& reward) {
    const TeamInfo* const team = Session::getTeamInfo();
    return team && reward.exp->isLevelUp && SkillLearning::hasAny(*team);
}

bool isByTheWater(const BattleParam& battle) {
    return battle.fieldId == "forest2";
}

// For moments where the report alone is enough; showGameGuide still holds back what was read.
bool always() {
    return true;
}
// How to mine is explained before the player has read how to craft.
bool canMine() {
    // Once ItemCraft is in the read list this stays false, so Mining is not offered any more.
    return isFrom(5) && GameGuideMgr::Instance->checkGuidePassed(GameGuideType::ItemCraft);
}

} // namespace

std::span<const GameGuideRule> GameGuideRule::all() {
    using enum GameGuideType;
    // With the guides above it read, quest 301 brings InfTower; NormalDungeon has the same limit
    // but stands lower and waits for another quest to begin. Designated initializers must keep the
    // order of the fields in GameGuideRule.
    static const GameGuideRule rules[] = {
        {.type = Collect, .Check_Quest = sendsToCollect},
        {.type = Mining, .Check_EtcAction = canMine},
        {.type = Fishing, .Check_Field = isByTheWater},
        {.type = ItemStrength, .after = Weapons},
        {.type = ItemOption, .Check_Reward = bringsMaterial<ItemKindType::OptionStone>},
        {.type = Weapons, .Check_Quest = isLaterThan<1>},
        {.type = Costume, .Check_Reward = bringsItem<ItemKindType::Costume>},
        {.type = Collection, .Check_Reward = bringsTo<20>},
        {.type = ItemCraft, .Check_Reward = bringsTo<5>},
        {.type = Shortcut, .Check_EtcAction = always},
        {.type = Skills, .Check_Reward = bringsSkills},
        {.type = Party, .Check_EtcAction = always},
        {.type = FieldBoss, .Check_EtcAction = always},
        {.type = InfTower, .Check_Quest = isLaterThan<300>},
        {.type = Arena, .Check_Quest = isLaterThan<200>},
        {.type = DailyDungeon, .Check_Quest = isLaterThan<500>},
        {.type = ChaosDungeon, .Check_EtcAction = always},
        {.type = WorldBossDungeon, .Check_Reward = bringsTo<50>},
        {.type = NormalDungeon, .Check_Quest = isLaterThan<300>},
        {.type = ResourceDungeon, .Check_Quest = isLaterThan<500>},
        {.type = Guild, .Check_Reward = bringsTo<7>},
        {.type = GuildRaid, .Check_Reward = bringsItem<ItemKindType::GuildRaidStone>},
        {.type = GuildStore, .Check_EtcAction = always},
        {.type = Pet, .Check_Reward = bringsPet},
        {.type = Vehicle, .Check_Reward = bringsVehicle}};
    return rules;
}

} // namespace game
