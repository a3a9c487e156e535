/*
 * Gives back all skill points, spends them again by a fixed order of preference and puts the
 * learned skills to use. settingsOf names the preferred skills of a class, CalcPriority turns them
 * into one number for each skill, and learnAll raises the skill with the highest number until
 * nothing can be raised. The steps build on each other: the SkillWindow must be open for resetting
 * and learning, and the slots are filled from what has been learned by then.
 */
#include "client/tools/scenarios/TestScenario_UpgradeSkill.h"

#include <algorithm>
#include <map>

#include "battle/monsters/Monster.h"
#include "battle/skills/Skill.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/shortcuts/ShortcutSlotDataMgr.h"
#include "client/net/stores/ContentsUnlockStore.h"
#include "client/skills/learning/SkillWindow.h"
#include "client/ui/windows/WindowManager.h"
#include "data/framework/Data.h"
#include "data/skills/SkillTable.h"
#include "data/skills/SkillTreeTable.h"
#include "engine/loop/FrameLoop.h"
#include "state/TeamInfo.h"

namespace game {

AUTHORED(TestScenario_UpgradeSkill, TestScenarioBase)

// --- What comes first ---

const TestScenario_UpgradeSkill::Settings& TestScenario_UpgradeSkill::settingsOf(const RaceType& race) {
    // Each pair is a slot and a skill type. Slots may be left out or named twice, but they must
    // begin at 1, because CalcPriority takes 0 as no place.
    static const Settings plain{{1, 3}, {2, 4}, {3, 9}, {4, 13}, {5, 10}, {6, 11}};
    static const std::map<std::string, Settings, std::less<>> all{
        {"Babarian", {{1, 4}, {2, 10}, {3, 6}, {4, 9}, {5, 13}, {6, 14}}},
        {"Panacea", {{1, 12}, {2, 16}, {3, 13}, {5, 11}}},
        {"DarkWizard", {{1, 16}, {2, 7}, {3, 5}, {4, 8}, {5, 14}, {6, 17}}},
        {"DarkMage", {{1, 3}, {2, 4}, {3, 6}, {4, 8}, {5, 9}, {6, 7}}},
        {"ShadowArrow", {{1, 6}, {2, 8}, {3, 4}, {4, 7}, {5, 14}, {6, 17}}},
        {"Crusader", {{1, 13}, {2, 4}, {3, 14}, {4, 5}, {5, 6}, {6, 8}}},
        {"SwordMaster", {{1, 3}, {2, 20}, {3, 7}, {4, 14}, {5, 18}, {6, 16}, {9, 101}, {9, 102}}},
        {"Saint", {{1, 3}, {2, 4}, {3, 14}, {4, 21}, {5, 6}, {6, 7}, {9, 101}, {9, 102}}},
        {"Musketier", plain},
        {"Assassin", plain},
        {"SorceryKnight", plain},
        {"Slayer", plain},
        {"Guardaian", plain}};
    static const Settings none;
    // The keys have to be spelled just as toText gives the class. A class that isn't found gets
    // empty settings, and its skills then rank by their type numbers alone.
    const auto found = all.find(toText(race));
    return found == all.end() ? none : found->second;
}

int32_t TestScenario_UpgradeSkill::CalcPriority(const RaceType& race, const Settings& settings,
                                                const SkillData& skill) {
    // The place of the first setting to which that skill leads; 0 for none.
    const auto placeBehind = [&](int32_t skillType) {
        const auto& tree = Data::LoadedTable<SkillTreeTable>();
        const auto found = std::ranges::find_if(settings, [&](const SkillSetting& each) {
            return tree.IsParentOf(race, skillType, each.skillType);
        });
        return found == settings.end() ? 0 : found->slot;
    };
    if (skill.isPassive() && skill.triggerType == MonsterSkillTriggerType::OnOtherSkill &&
        !skill.triggerSubInfo.empty()) {
        // A passive skill that is set off by another one ranks by that other skill: if that leads
        // to the setting in slot 2, the passive gets 80,000. If it leads to none, the passive is
        // judged like the rest.
        const int32_t place = placeBehind(static_cast<int32_t>((*skill.triggerSubInfo)[0]));
        if (place > 0) return 100'000 - place * 10'000;
    }
    const auto wanted = std::ranges::find(settings, skill.skillType, &SkillSetting::skillType);
    // Preferred skills get 90,000 for slot 1 down to 10,000 for slot 9. For DarkWizard, skill 16
    // in slot 1 gets 90,000 and skill 17 in slot 6 gets 40,000.
    if (wanted != settings.end()) return 100'000 - wanted->slot * 10'000;
    const int32_t place = placeBehind(skill.skillType);
    // Skills on the way to a preferred one come below: 9,000 for slot 1, 1,000 for slot 9. The
    // rest have their own type number, so these ranks stay apart as long as type numbers are below
    // 1,000.
    return place > 0 ? 10'000 - place * 1'000 : skill.skillType;
}

// --- Its steps ---

Routine TestScenario_UpgradeSkill::DoTest(std::shared_ptr<Context>, std::shared_ptr<Config>) {
    co_await NeedCharacter();
    const Ref<SkillWindow> window = WindowManager::open<SkillWindow>();
    co_await resetPoints();
    co_await learnAll();
    co_await fillSlots();
    useThemAll();
    co_await CloseWindow(window, 10);
}

Routine TestScenario_UpgradeSkill::resetPoints() {
    constexpr ItemType resetTicket{5604};
    co_await CheatItem(resetTicket, 1, 0, {});
    WindowManager::Invalidate(); // the button asks for the ticket
    co_await seconds(0.1);
    const auto* const window = WindowManager::get<SkillWindow>(false);
    co_await Click(window ? window->Btn_ResetSkillpoints : nullptr, 1);
    co_await ClickYes();
    // At level 1 the reset may bring no points at all, so waiting for them alone might not end.
    co_await until([] { return teamInfo()->getSkillPoint() > 0 || teamInfo()->level() == 1; });
}

Routine TestScenario_UpgradeSkill::learnAll() {
    const Ref<SkillWindow> window = WindowManager::get<SkillWindow>(false);
    const RaceType race = teamInfo()->raceType();
    const auto priority = [&](const SkillData* skill) {
        return CalcPriority(race, settingsOf(race), *skill);
    };
    while (window) {
        // The list is asked for anew after each level, since every level spends points and can
        // change what may be raised.
        const auto skills = window->GetUpgradables();
        if (skills.empty()) break;
        // The priority doesn't depend on the level reached, so a skill keeps its lead over the
        // others in the list until it can't be raised further.
        co_await learn(window, *std::ranges::max_element(skills, {}, priority));
    }
}

Routine TestScenario_UpgradeSkill::learn(Ref<SkillWindow> window, const SkillData* skill) {
    // The level is read before the click, because the wait below recognises success by its growth.
    const int32_t type = skill->skillType, level = teamInfo()->getSkillLevel(type);
    window->SelectSkill(skill);
    co_await seconds(0.1); // now it is described
    co_await Click((skill->isPassive() ? window->skillDesc_passive : window->skillDesc_active)->Btn_LevelUp,
                   1);
    constexpr double most = 10;
    const double begin = FrameLoop::time();
    co_await until(
        [=] { return teamInfo()->getSkillLevel(type) > level || FrameLoop::time() > begin + most; });
    // Without this failure learnAll would pick the same skill again and again.
    if (teamInfo()->getSkillLevel(type) == level) co_await fail(format("Skill {0} cannot be raised", type));
}

// The preferred ones from the first slot on, then others, as far as the character's level has opened the
// slots.
Routine TestScenario_UpgradeSkill::fillSlots() {
    const RaceType race = teamInfo()->raceType();
    std::vector<int32_t> learned;
    for (const SkillSetting& each : settingsOf(race)) {
        // The settings come first, in their own order and without skills not learned yet. Their
        // slot numbers play no part here: the skills that remain move up into the free places.
        if (teamInfo()->getSkillLevel(each.skillType) > 0) learned.push_back(each.skillType);
    }
    teamInfo()->skillInfo.ForEachSkill([&](int32_t type, int32_t) {
        if (std::ranges::find(learned, type) == learned.end()) learned.push_back(type);
    });
    // What is unknown for the class, works passively or is a default skill takes no slot.
    std::erase_if(learned, [&](int32_t type) {
        const SkillData* const skill = Data::SkillTable()->GetSkill(race, type);
        return !skill || skill->isPassive() || skill->isDefault;
    });
    constexpr auto first = static_cast<int32_t>(ShortcutSlotIdx::SkillSlot_1_0);
    constexpr auto last = static_cast<int32_t>(ShortcutSlotIdx::SkillSlot_1_5);
    auto next = learned.begin();
    for (int32_t slot = first; slot <= last && next != learned.end(); ++slot) {
        // A locked slot is passed over without using up a skill: if the second slot is closed, the
        // second skill goes into the third. Slots left over when the skills run out keep what they
        // had.
        if (teamInfo()->level() < ContentsUnlockStore::getSkillSlotUnlockLevel(slot)) continue;
        ShortcutSlotDataMgr::setSlot(ShortcutSlotIdx{slot}, *next++);
        co_await seconds(0.5);
    }
}

void TestScenario_UpgradeSkill::useThemAll() {
    const Monster* const hero = CurrentBattle::hero();
    if (!hero) return;
    // This goes by the active skills of the hero in battle, not by the slots filled before, and
    // without a hero nothing is switched. Skills that are already automatic are left alone.
    for (const auto& each : hero->getActiveSkills()) {
        const int32_t type = each->getData().skillType;
        if (!ShortcutSlotDataMgr::IsSkillAutoEnabled(type, -1))
            ShortcutSlotDataMgr::SetSkillAutoEnabled(type, true, -1);
    }
}

} // namespace game
