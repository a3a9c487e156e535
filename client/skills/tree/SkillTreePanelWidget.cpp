/*
 * Fills a class's tree of skill icons with the player's levels and connects them. Init drops
 * unused icons, sets the rest and then creates the lines, an order that matters because a line
 * needs the skill data of both its ends. DoInvalidate later reads the levels afresh and updates
 * icons before lines, since a line's state comes from its child icon.
 */
#include "client/skills/tree/SkillTreePanelWidget.h"

#include <algorithm>

#include "client/ui/windows/Window.h"
#include "data/skills/SkillData.h"
#include "data/skills/SkillTreeTable.h"

namespace game {

AUTHORED(SkillTreePanelWidget, WidgetBase, icons)

void SkillTreePanelWidget::Init(const RaceType& race, const SceneObject* levelUpEffect,
                                const SceneObject* resetEffect) {
    race_ = race;
    // Also removes empty references, which is why the rest of the class can use each icon without
    // a check.
    std::erase_if(icons, [](const SkillTreeIcon* icon) { return !icon || !icon->object()->activeSelf(); });
    for (const auto& each : icons) setIcon(*each, levelUpEffect, resetEffect);
    CreateLines(race);
}

void SkillTreePanelWidget::setIcon(SkillTreeIcon& icon, const SceneObject* levelUpEffect,
                                   const SceneObject* resetEffect) {
    // A tap on an icon ends up in onSelected, which passes it to whoever listens to the panel.
    const auto tapped = [this](SkillTreeIcon& each) { onSelected(&each); };
    icon.Set(race_, mine().getSkillLevel(icon.skillType), tapped, levelUpEffect, resetEffect);
}

void SkillTreePanelWidget::CreateLines(const RaceType& race) {
    for (const SkillTreeData* const row : Data::SkillTreeTable()->GetSkills(race)) {
        SkillTreeIcon* const to = findIcon(row->skillType);
        // A skill without an icon in this template gets no lines.
        if (!to) continue;
        for (const int32_t required : row->reqSkills) {
            SkillTreeIcon* const from = findIcon(required);
            auto* const line =
                from ? SkillTreeLine2::Create(*from, *to, row->lineType, row->midRate) : nullptr;
            // One line for each required skill that has an icon, so a skill with two such
            // requirements gets two. Lines are only added here, so a second call would double
            // them.
            if (line) lines2.push_back(line);
        }
    }
}

SkillTreeIcon* SkillTreePanelWidget::findIcon(int32_t skillType) const {
    const auto found =
        std::ranges::find_if(icons, [=](const SkillTreeIcon* icon) { return icon->skillType == skillType; });
    return found == icons.end() ? nullptr : found->get();
}
SkillTreeIcon* SkillTreePanelWidget::FindSelectableIcon() const {
    const auto found = std::ranges::find_if(icons, [](const SkillTreeIcon* icon) {
        // canLevelUp is false without skill data, so it must stay in front of the access to that
        // data.
        return icon->canLevelUp(SkillUpgradeCheckFlag::All) && !icon->skillData()->isPassive();
    });
    return found == icons.end() ? nullptr : found->get();
}

void SkillTreePanelWidget::onSelected(SkillTreeIcon* icon) {
    // Only remembers the choice; the mark moves at the next DoInvalidate.
    selected = icon;
    if (onSelectedCallback) onSelectedCallback(icon);
}

void SkillTreePanelWidget::DoInvalidate() {
    for (const auto& each : icons) {
        // No samples this time: Init has already handed them over.
        setIcon(*each, nullptr, nullptr);
        each->SetSelected(each == selected);
    }
    for (const auto& each : lines2) each->DoInvalidate();
}

} // namespace game
