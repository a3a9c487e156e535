/*
 * Lets the player pick the skills of a preset character for a match and remembers the pick on the
 * device. Show loads the preset, the skills it offers and the stored pick. Clicks on grid rows and
 * on slots both end in ToggleSelected, which edits selecteds_, marks it as dirty and redraws
 * through DoInvalidate. The apply button, or a yes to the question at closing, stores the pick
 * through save and hands it to the caller's function. Show with a preset has to come before any
 * click, as the handlers rely on presetData_ and skills_.
 */
#include "client/modes/matches/SkillPresetSelectWidget.h"

#include <algorithm>
#include <cmath>

#include "client/app/storage/ClientSaveData.h"
#include "client/net/session/CurrentBattle.h"
#include "client/skills/tree/SkillTreePanelWidget.h"
#include "client/texts/SkillDescTool.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/skills/SkillIconWidget.h"
#include "core/log/Logger.h"
#include "core/math/ToInteger.h"
#include "data/characters/presets/MonsterPresetTable.h"
#include "data/skills/SkillTable.h"
#include "data/skills/SkillTreeTable.h"
#include "data/skills/levels/SkillLevelValueTable.h"
#include "engine/templates/Templates.h"

namespace game {

AUTHORED(SkillPresetSelectItem, Component, icon, skillName, selected)
AUTHORED(CompetitionSkillInfoWidget, WidgetBase, icon, tmp_name, tmp_desc, tmp_mp, tmp_cooltime)
AUTHORED(SkillPresetSelectWidget, WidgetBase, rows<SkillPresetSelectItem>(grid), several(6, selectedIcons),
         skillInfoWidget, btnApply, btnClose)

// --- Its parts ---

void SkillPresetSelectItem::Set(const SkillData& skill, bool isSelected) {
    icon->Set(&skill);
    skillName->setText(SkillDescTool::buildName(skill));
    selected->setActive(isSelected);
}

void CompetitionSkillInfoWidget::Set(const std::shared_ptr<MonsterInfo>& monster, const SkillData* skill) {
    object()->setActive(skill);
    if (!skill) return;
    const int32_t highest = Data::LoadedTable<SkillLevelValueTable>().getMaxLevel(skill);
    const SkillData& built = *skill->Build(static_cast<uint8_t>(highest));
    icon->Set(&built, highest);
    tmp_name->setText(SkillDescTool::buildName(built));
    // The description is worked out for a certain monster, so without one it stays empty while the
    // other texts are still filled.
    tmp_desc->setText(monster ? SkillDescTool::buildDesc(monster, built) : "");
    const float mana = built.getRequireMana(CurrentBattle::hero());
    Logger::Info(format("mana:{0}", built.mana.val));
    GUIHelper::setText(tmp_mp, GUIHelper::buildFloat(mana, 0, true));
    const auto wait = toInteger<int64_t>(std::nearbyint(built.cooltime)); // 2.5 is 2, 3.5 is 4
    GUIHelper::setInt(tmp_cooltime, wait, true);
}

// --- What is offered ---

// The skills that the class's tree shows; all where it has none.
static std::vector<int32_t> shownInTree(const RaceType& race) {
    // The panel is made just to read which of its icons are active, and is destroyed once their
    // types are copied out.
    const Ref<SkillTreePanelWidget> tree =
        Templates::make<SkillTreePanelWidget>("Ui/SkillTrees/SkillTreePanel_" + race.ToString(), nullptr);
    std::vector<int32_t> types;
    if (!tree) return types;
    for (const auto& icon : tree->icons) {
        if (icon && icon->object()->activeSelf()) types.push_back(icon->skillType);
    }
    tree->object()->destroy();
    return types;
}

// Null for one that the tables lack.
static bool IsValidSkill(const SkillData* skill) {
    return skill && !skill->isDefault && !skill->isPassive();
}

// Works the list out once for each preset id and keeps it in offered_, even when it is empty, so
// that the tree panel need not be made again. The reference stays good while other presets are
// added, as a std::map does not move its entries.
const std::vector<const SkillData*>& SkillPresetSelectWidget::skillsOf(const MonsterPresetData& preset) {
    const auto [kept, isNew] = offered_.try_emplace(preset.id);
    std::vector<const SkillData*>& skills = kept->second;
    if (!isNew) return skills;
    const std::vector<int32_t> shown = shownInTree(preset.raceType);
    for (const SkillTreeData* const row : Data::SkillTreeTable()->GetSkills(preset.raceType)) {
        const SkillData* const skill =
            Data::LoadedTable<SkillTable>().GetSkill(preset.raceType, row->skillType);
        // An empty list sets no limit, so a tree panel without a single active icon counts like a
        // missing one.
        const bool isShown = shown.empty() || std::ranges::count(shown, row->skillType) > 0;
        if (isShown && IsValidSkill(skill)) skills.push_back(skill);
    }
    return skills;
}
// The lesser of the skills on offer and the slots: with 6 slots, 4 skills give 4 and 9 give 6. An
// unknown preset gives 0. It leaves the choice on screen alone, as it changes nothing but
// offered_.
std::ptrdiff_t SkillPresetSelectWidget::mostSkills(const std::string& presetId) {
    const MonsterPresetData* const preset = Data::MonsterPresetTable()->Get(presetId);
    return preset ? std::min(std::ssize(skillsOf(*preset)), std::ssize(selectedIcons)) : 0;
}
const SkillData* SkillPresetSelectWidget::find(int32_t skillType) const {
    const auto found = std::ranges::find(skills_, skillType, &SkillData::skillType);
    return found == skills_.end() ? nullptr : *found;
}

// --- The choice ---

void SkillPresetSelectWidget::onCreate() {
    onClick(btnClose, [this] { OnClose(); });
    onClick(btnApply, [this] {
        if (!isDirty_) return;
        isDirty_ = false;
        save({presetData_->id, selecteds_}, onApply_);
        Invalidate();
    });
    // A filled slot shows a chosen skill, so a click on it takes that skill out again.
    for (const auto& slot : selectedIcons)
        slot->callback = [this](const SkillData& skill) { ToggleSelected(&skill); };
}

// An unknown preset returns before anything is replaced, so the former choice and functions stay
// in place.
void SkillPresetSelectWidget::Show(const std::string& presetId, Apply apply, std::function<void()> closed) {
    presetData_ = Data::MonsterPresetTable()->Get(presetId);
    if (!presetData_) return;
    onApply_ = std::move(apply);
    onClose_ = std::move(closed);
    isDirty_ = false;
    skills_ = skillsOf(*presetData_);
    selecteds_ = ClientSaveData::GetSkillPresetSelected(presetId).get();
    // Drops stored skills that are no longer offered but keeps the zeros of empty slots. Those
    // behind a dropped one move up: {5, 9, 0, 7} without 9 becomes {5, 0, 7}.
    std::erase_if(selecteds_, [this](int32_t type) { return type != 0 && !find(type); });
    // Built from the choice at opening and not again when the player toggles, so the descriptions
    // rest on that first choice.
    monsterInfo_ = Data::MonsterPresetTable()->createMonsterInfo({presetId, selecteds_}, mine(),
                                                                 Session::instance()->guildJoinState.get());
    skillInfoWidget->Set(monsterInfo_, nullptr);
    Show(true);
}

// Empties the skill's slot. The other skills keep theirs.
bool SkillPresetSelectWidget::RemoveFromSelected(int32_t skillType) {
    const auto chosen = std::ranges::find(selecteds_, skillType);
    if (chosen == selecteds_.end()) return false;
    *chosen = 0;
    return true;
}
// Fills the first gap before the list grows: {5, 0, 7} and 9 give {5, 9, 7}, while {5, 7} and 9
// give {5, 7, 9}.
bool SkillPresetSelectWidget::AddToSelected(int32_t skillType) {
    const auto free = std::ranges::find(selecteds_, 0);
    if (free != selecteds_.end()) {
        *free = skillType;
        return true;
    }
    if (selecteds_.size() >= selectedIcons.size()) return false;
    selecteds_.push_back(skillType);
    return true;
}
void SkillPresetSelectWidget::ToggleSelected(const SkillData* skill) {
    if (!skill) return;
    // Removal is tried first, so a chosen skill is never added twice. With all slots full a
    // further skill changes nothing and does not make the choice dirty, but its description is
    // still shown.
    if (RemoveFromSelected(skill->skillType) || AddToSelected(skill->skillType)) isDirty_ = true;
    skillInfoWidget->Set(monsterInfo_, skill);
    Invalidate();
}

// Static, with all it needs passed in, because it may run when the widget already holds another
// preset. The choice is stored before the caller hears of it.
void SkillPresetSelectWidget::save(const PresetInfo& preset, const Apply& apply) {
    ClientSaveData::SetSkillPresetSelected(preset.presetId.get(), preset.skillTypes.get());
    if (apply) apply(preset);
}

// Asks whether to save changes. The answer is about the present class, even if this is open for another one
// by then.
void SkillPresetSelectWidget::OnClose() {
    if (isDirty_) {
        // Closing does not wait for the answer, so the question takes copies of the choice and of
        // the function with it.
        const PresetInfo asked{presetData_->id, selecteds_};
        MessageWindow::ShowYesNo("confirm.changeskill",
                                 [asked, apply = onApply_](MessageWindowResultType answer) {
                                     if (answer == MessageWindowResultType::Yes) save(asked, apply);
                                 });
    }
    Close();
    if (onClose_) onClose_();
}

void SkillPresetSelectWidget::DoInvalidate() {
    GUIHelper::SetInteractable(btnApply, isDirty_);
    grid->SetData<SkillPresetSelectItem>(skills_, [this](const SkillData* skill, SkillPresetSelectItem& row) {
        row.Set(*skill, std::ranges::count(selecteds_, skill->skillType) > 0);
        onClick(row.object(), [this, skill] { ToggleSelected(skill); });
    });
    // Each slot is set on every redraw, since one that was filled before must be emptied too.
    // Slots past the end of selecteds_ get null.
    for (std::size_t i = 0; i < selectedIcons.size(); ++i)
        selectedIcons[i]->Set(i < selecteds_.size() ? find(selecteds_[i]) : nullptr);
}

} // namespace game
