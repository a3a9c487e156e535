/*
 * Keeps the enabled components in opened_, in the order they were shown, and lets the last one set
 * up the bar. When one is disabled the bar is set up again from the new last one, or hidden if
 * none is left. The list holds bare pointers, so each has to be disabled before it is destroyed.
 */
#include "client/widgets/points/OpenInfoBar.h"

#include "client/widgets/points/InfoBar.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(OpenInfoBar, Component, coin, cash, skillpoint, jobpoint, masterypoint, warppoint, topaz, mileage,
         arenapoint, skylight, wrappingpoint)

void OpenInfoBar::onEnable() {
    DoShow();
    opened_.push_back(this);
}
void OpenInfoBar::onDisable() {
    // Removed wherever it stands, since windows may close in any order. With A, B and C open,
    // closing B leaves C in charge, and closing C then brings back A's choice.
    std::erase(opened_, this);
    opened_.empty() ? InfoBar::SetActive(false) : opened_.back()->DoShow();
}

void OpenInfoBar::DoShow() const {
    const auto shown = list();
    InfoBar::SetActive(!shown.empty());
    InfoBar::Set(shown);
}

// The order doesn't matter, as InfoBar::Set only looks kinds up. CharacterCrystal has no flag, so
// it is never asked for.
std::vector<InfoBarItem::ValueType> OpenInfoBar::list() const {
    using enum InfoBarItem::ValueType;
    const std::pair<bool, InfoBarItem::ValueType> all[] = {{coin, Gold},
                                                           {cash, Crystal},
                                                           {skillpoint, SkillPoint},
                                                           {jobpoint, JobPoint},
                                                           {masterypoint, MasteryPoint},
                                                           {warppoint, WarpPoint},
                                                           {topaz, Topaz},
                                                           {mileage, Mileage},
                                                           {arenapoint, ArenaPoint},
                                                           {skylight, SkyLight},
                                                           {wrappingpoint, WrappingPaper}};
    std::vector<InfoBarItem::ValueType> wanted;
    for (const auto& [isWanted, type] : all) {
        if (isWanted) wanted.push_back(type);
    }
    return wanted;
}

} // namespace game
