// Skills to learn, and quick slots to use them.
#include <algorithm>

#include "battle/skills/SkillManager.h"
#include "core/generic/EnumUtil.h"
#include "core/time/TimeUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/GameParameters.h"
#include "data/quests/ContentsUnlockTable.h"
#include "data/skills/SkillTable.h"
#include "messages/character/Settings.h"
#include "messages/character/Shortcuts.h"
#include "messages/skills/SkillLevels.h"
#include "records/team/skills/ShortcutSchema.h"
#include "server/Answers.h"
#include "server/Pace.h"
#include "server/Player.h"
#include "server/battle/AmongEnemies.h"
#include "server/subjects/events/Deeds.h"
#include "state/purse/Payment.h"
#include "state/skills/MasteryLearning.h"
#include "state/skills/SkillLearning.h"

namespace game {
namespace {

using namespace NetMsg;

// Answers what players ask about skills, masteries, the attribute of their plain attack, quick
// slots and skill presets. Checks by require stand before the first change to the character,
// because a refusal throws and nothing here would undo a change made earlier. A quick slot passes
// two more gates, requireSkillFor and needTimeToChoose, before changeShortcut touches the list of
// shortcuts. The second gate and changeSkillPreset go by the same cool time, so that filling slots
// anew is no quicker way to other skills than changing the preset.
void levelUpSkill(Player& player, const LevelUpSkill& request, LevelUpSkill::Result& reply) {
    TeamInfo& team = *player.team;
    require(SkillLearning::isPossible(team, request.skillType), "skill.notupgradable");
    SkillLearning::learn(team, request.skillType);
    reply.level = team.getSkillLevel(request.skillType);
    player.changed();
    // Deeds are told before the gold is read below. A quest may pay for them, and an earlier
    // reading would leave the client with a sum that is already out of date.
    Deed{AchievementTaskType::MaxSkillLevel, {}, reply.level}.tell(player);
    Deed{AchievementTaskType::AccumSkillLevel}.tell(player);
    reply.gold = team.getPoint(RewardType::Gold); // with what a quest has paid for it
}

// Works as levelUpSkill does, but learn itself writes into reply.points, so no gold is read at the
// end. The level is read after learning and is therefore the new one.
void levelUpMastery(Player& player, const LevelUpMastery& request, LevelUpMastery::Result& reply) {
    TeamInfo& team = *player.team;
    require(MasteryLearning::isPossible(team, request.masteryType), "skill.notupgradable");
    MasteryLearning::learn(team, request.masteryType, reply.points.edit());
    reply.masteryType = request.masteryType;
    reply.level = team.skillInfo.GetMasteryLevel(request.masteryType);
    player.changed();
    Deed{AchievementTaskType::MaxMasteryLevel, {}, reply.level}.tell(player);
    Deed{AchievementTaskType::AccumMasteryLevel}.tell(player);
}

void resetSkillPoints(Player& player, const ResetSkillPoints& request, ResetSkillPoints::Result& reply) {
    const StorePriceInfo& price = Data::LoadedTable<GameParameters>().resetSkillPrice;
    // There is a single price for this, so an index other than 0 names no offer.
    require(request.priceIdx == 0, "store.nooffer");
    require(price.Check(*player.team) >= 1, "store.notenough");
    // Checked before the payment, so that nobody pays to forget nothing.
    require(SkillLearning::knowsAny(*player.team), "skill.notlearned");
    Payment::pay(*player.team, price, 1, reply.points.edit());
    SkillLearning::forgetAll(*player.team);
    player.changed();
}

void setDefaultAttackAttrType(Player& player, const SetDefaultAttackAttrType& request,
                              SetDefaultAttackAttrType::Result& reply) {
    TeamInfo& team = *player.team;
    const AttributeType wanted = request.attributeType;
    const StorePriceInfo& price = Data::LoadedTable<GameParameters>().setDefaultAttackAttrTypePrice;
    // The enum has values that are no attribute of an attack, and a client can send them. The
    // present attribute is refused too, as it would cost the price and change nothing.
    const bool isAttack = wanted == AttributeType::Physical || AttributeTypeUtil::isMagic(wanted);
    require(isAttack && wanted != team.team.defaultAttackAttrType, "skill.noattribute");
    require(price.Check(team) >= 1, "store.notenough");
    Payment::pay(team, price, 1, reply.points.edit());
    team.team.defaultAttackAttrType = wanted;
    player.changed();
}

// A slot takes a skill that the character has learned, once its level has opened the slot.
void requireSkillFor(const TeamInfo& team, ShortcutSlotIdx slot, int32_t skillType) {
    // Looks the skill up by the character's race. A number that is not found gets the same answer
    // as a passive skill or one at level 0.
    const SkillData* const skill = Data::SkillTable()->GetSkill(team.raceType(), skillType);
    require(skill && !skill->isPassive() && team.getSkillLevel(skillType) > 0, "skill.notlearned");
    // Unlock levels are looked up by a place counted from the first skill slot, not by the slot in
    // the request. An index of 2 gives SkillSlot_1_StartIdx + 2.
    const int32_t place = static_cast<int32_t>(ShortcutSlotIdx::SkillSlot_1_StartIdx) +
                          ShortcutSlotIdxUtil::GetSkillSlotIdx(slot);
    const auto* const contents = Data::GetTable<ContentsUnlockTable>();
    // Without the table no slot counts as open.
    require(contents && team.level() >= contents->getSkillSlotUnlockLevel(place), "skill.slotlocked");
}

// Asked only when a skill that is new to the preset in use is put there among enemies. Other
// changes of slots never come to it.
const CharacterState<Pace> skillPace("skillpace");

// Among enemies a program would bring each skill just when it strikes with it, and have them all. Whoever
// fills all his slots anew may do so, as often as he may change to his other preset. Skills that are there
// may change places at any time.
void needTimeToChoose(const Player& player, ShortcutSlotIdx slot, int32_t skillType) {
    // As many as a preset is filled with: six new skills may come within one cool time.
    constexpr std::size_t slots = 6;
    const int32_t preset = ShortcutSlotIdxUtil::GetSkillPresetNumber(slot);
    // The preset has to match as well. A skill that stands only in the other preset counts as new
    // here.
    const bool isThere = std::ranges::any_of(player.team->shortcuts, [=](const auto& each) {
        return ShortcutSlotIdxUtil::IsSkillSlot(each->slot()) && each->value == skillType &&
               ShortcutSlotIdxUtil::GetSkillPresetNumber(each->slot()) == preset;
    });
    // The preset that is not in use may be filled freely even among enemies, since
    // changeSkillPreset has its own wait before it can serve.
    if (preset == player.team->team.skillPresetNumber && !isThere && isAmongEnemies(player))
        require(skillPace.of(player).allows(slots, SkillManager::skillPresetChangeCoolTime),
                "request.toooften");
}

// Fills or empties a quick slot. Only skills in quick slots can be used, and each can be there only once.
void changeShortcut(Player& player, const ChangeShortcut& request, ChangeShortcut::Result&) {
    // The numbers come from the client and may lie outside the enum, so both are checked before
    // anything is done with them.
    for (const ShortcutSlotIdx slot : {request.removeSlot, request.addSlot})
        require(EnumUtil<ShortcutSlotIdx>::IsValid(static_cast<int32_t>(slot)), "skill.noslot");
    if (ShortcutSlotIdxUtil::IsSkillSlot(request.addSlot)) {
        requireSkillFor(*player.team, request.addSlot, request.value);
        // Has to come before the removal below. It looks for the skill among the present
        // shortcuts, and once removed, a skill that only changes places would count as new.
        needTimeToChoose(player, request.addSlot, request.value);
        const int32_t preset = ShortcutSlotIdxUtil::GetSkillPresetNumber(request.addSlot);
        // Keeps a skill single within its preset: moved from the first slot to the third, it
        // leaves the first. The other preset keeps its own entry.
        player.team->removeShortcutSlotsBySkill(preset, request.value);
    }
    // Removing comes before adding. If both name the same slot, the new entry stays.
    if (request.removeSlot != ShortcutSlotIdx::None) player.team->removeShortcutSlot(request.removeSlot);
    if (request.addSlot != ShortcutSlotIdx::None)
        player.team->addShortcutSlot(request.addSlot, request.value, request.autouse);
    player.changed();
}

// What auto battle uses.
void changeShortcutAuto(Player& player, const ChangeShortcutAuto& request,
                        ChangeShortcutAuto::Result& reply) {
    // A slot that is not among the shortcuts changes nothing. If both fields name the same slot it
    // ends switched off, because that test runs second.
    for (const auto& each : player.team->shortcuts) {
        if (each->slot() == request.onslot) each->autouse = true;
        if (each->slot() == request.offslot) each->autouse = false;
    }
    reply.onslot = request.onslot;
    reply.offslot = request.offslot;
}

void changeSkillPreset(Player& player, const ChangeSkillPreset& request, ChangeSkillPreset::Result& reply) {
    const bool isLent = player.visit.supplies.has_value(); // a ready-made character, whose skills are shown
    require(!isLent, "skill.onepreset");
    TeamInfo& team = *player.team;
    const auto* const contents = Data::GetTable<ContentsUnlockTable>();
    // Presets are numbered from 0, so 0 and 1 are the two there are, and 2 is refused.
    require(contents && contents->getSkillPresetUnlock(team).first && request.skillPresetNumber <= 1,
            "skill.presetlocked");
    // Turned into ticks because the time of the last change is kept in them. The change is allowed
    // from the very tick at which the wait ends.
    const int64_t wait = TimeUtil::SecondsToTicks(SkillManager::skillPresetChangeCoolTime);
    require(TimeUtil::Now() >= team.skillPresetChangeTime + wait, "skill.presetwait");
    team.team.skillPresetNumber = reply.skillPresetNumber = request.skillPresetNumber;
    // The client gets the same time that is stored, and can count the wait from it.
    team.skillPresetChangeTime = reply.skillPresetChangeTime = TimeUtil::Now();
    player.changed();
}

// The handlers are in an unnamed namespace, so other files reach them only through this object. A
// new handler has to be added to the list.
const Answers skills(levelUpSkill, levelUpMastery, resetSkillPoints, setDefaultAttackAttrType, changeShortcut,
                     changeShortcutAuto, changeSkillPreset);

} // namespace
} // namespace game
