/*
 * Joins the skill tree, the masteries, the shortcut bar and the description panels in one window
 * with two tabs. Changes of selection, preset, tab or shortcuts all lead to DoInvalidate, which
 * draws both tabs: the one not selected hides its parts. The flag showingNextLevel_ is shared by
 * skills and masteries and is cleared whenever there is no next level to show. The tree panel is
 * made on demand for the character's class, so code that uses panel_ has to run after ensurePanel
 * or test it.
 */
#include "client/skills/learning/SkillWindow.h"

#include "client/net/session/CurrentBattle.h"
#include "client/net/shortcuts/ShortcutSlotDataSource_TeamInfo.h"
#include "client/net/stores/IStore.h"
#include "client/news/IngamePushManager.h"
#include "client/ui/drag/DragHandler.h"
#include "client/ui/windows/InnerPanel.h"
#include "client/ui/windows/Modal.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/points/InfoBar.h"
#include "data/abilities/MasteryTable.h"
#include "data/parameters/GameParameters.h"
#include "data/skills/SkillTable.h"
#include "data/skills/levels/SkillLevelValueTable.h"
#include "engine/ui/Rect.h"
#include "messages/skills/SkillLevels.h"

namespace game {

AUTHORED(SkillWindow, WidgetWindow, shortcut, skillDesc_active, skillDesc_passive, skillDesc_passivenext,
         skillDesc_activenext, mastery, masteryDesc, masteryDescNext, Tab_Skill, Tab_Mastery, panelPivot,
         resetSkillPointPrice, Btn_ResetSkillpoints, Btn_ChangeDefaultAttackType, obj_fx_ui_skill_lvup,
         obj_fx_ui_skill_reset, defaultAttackAttrWidget)

void SkillWindow::onCreate() {
    onClick(Btn_ResetSkillpoints, [this] { OnResetSkillpoints(); });
    onClick(Btn_ChangeDefaultAttackType, [this] { OnChangeDefaultAttackType(); });
    const std::initializer_list<WidgetWindow*> nextLevels{skillDesc_activenext, skillDesc_passivenext,
                                                          masteryDescNext};
    for (WidgetWindow* const each : nextLevels) {
        each->object()->setActive(false);
        // However such a panel is closed, the flag follows; otherwise the next redraw would open
        // it again.
        each->onClosed = [this] { showingNextLevel_ = false; };
        InnerPanel::on(each, [each] { each->Close(); });
    }
    shortcut->onPresetChanged = [this] { Invalidate(); };
    mastery->onSelected = [this] { Invalidate(); };
    tabs_.init({Tab_Skill, Tab_Mastery});
    tabs_.setSelected(Tab_Skill);
    // Set after the first selection, so that choosing the starting tab does not run selectTab and
    // draw during creation.
    tabs_.OnTabChanged = [this](TabMenu& tab) { selectTab(&tab); };
}

// --- Opened and closed ---

void SkillWindow::Show(bool show) {
    // Drag mode lasts as long as the window is open. Closing also drops the picked skill, so none
    // stays marked for dragging.
    DragHandler::SetDragMode(show);
    if (!show) {
        showingNextLevel_ = false;
        DragHandler::SetPickedDragging(0);
        return WidgetWindow::Show(false);
    }
    // The attribute window is a part of this one and would otherwise reappear if it had been left
    // open.
    defaultAttackAttrWidget->object()->setActive(false);
    shortcut->init();
    IngamePushManager::Remove(PushType::Character_SkillPointAvailable);
    IngamePushManager::Remove(PushType::Character_UnlockSkillSlot);
    WidgetWindow::Show(true);
    offerTutorials();
}
void SkillWindow::onEnable() {
    listen(ShortcutSlotDataMgr::onShortcutChanged, [this] { Invalidate(); });
}

void SkillWindow::selectTab(TabMenu* tab) {
    tabs_.setSelected(tab);
    // The flag serves both tabs, so without this the other tab would open its own next-level
    // panel.
    showingNextLevel_ = false;
    InvalidateNow();
}

void SkillWindow::ShowNextLevel() {
    showingNextLevel_ = true;
    InvalidateNow();
}

void SkillWindow::DoInvalidate() {
    // Levels and prices are those of the hero, so nothing is drawn before he is there.
    if (!CurrentBattle::hero()) return;
    showSkills(Tab_Skill->selected());
    showMasteries(Tab_Mastery->selected());
    showReset();
}

// --- Skills ---

void SkillWindow::ensurePanel() {
    const RaceType race = mine().raceType();
    // A panel fits one class only. It is made at the first showing and replaced when the class
    // differs from the one remembered in raceType_.
    if (!panel_ || race != raceType_) {
        if (panel_) panel_->object()->destroy();
        raceType_ = race;
        panel_ = Templates::make<SkillTreePanelWidget>(format("Ui/SkillTrees/SkillTreePanel_{0}", race),
                                                       panelPivot);
        Rect::of(*panel_->object()).anchoredPosition = {};
        panel_->onSelectedCallback = [this](SkillTreeIcon* icon) {
            // A tap on no icon arrives as null and clears the selection.
            SelectSkill(icon ? icon->skillData() : nullptr);
        };
        panel_->Init(race, obj_fx_ui_skill_lvup, obj_fx_ui_skill_reset);
    }
    // The first icon is the default. A class without icons leaves the selection null, which the
    // code below accepts.
    if (!panel_->selected && !panel_->icons.empty()) panel_->selected = panel_->icons.front();
    // Repeated even if the selection is the same, because hiding the tab has set the picked skill
    // to 0.
    choose(panel_->selected ? panel_->selected->skillData() : nullptr);
}

void SkillWindow::RefreshTreePanel() {
    if (panel_) panel_->object()->destroy();
    // Set to null so that ensurePanel builds a new one. That happens in the redraw if the skill
    // tab is selected, else when it is next shown. The old selection is lost and the first icon
    // takes its place.
    panel_ = nullptr;
    DoInvalidate();
}

void SkillWindow::choose(const SkillData* skill) {
    // Needs a panel. The icon is found by skill type, so an entry of the same skill at another
    // level works too.
    panel_->selected = skill ? panel_->findIcon(skill->skillType) : nullptr;
    // Passive skills have no place in the shortcut slots, so they count as nothing picked.
    DragHandler::SetPickedDragging(!skill || skill->isPassive() ? 0 : skill->skillType);
}
void SkillWindow::SelectSkill(const SkillData* skill) {
    if (panel_) choose(skill);
    Invalidate();
}

std::vector<const SkillData*> SkillWindow::GetUpgradables() const {
    std::vector<const SkillData*> skills;
    // Before the skill tab has been drawn there are no icons to ask, and the result is empty.
    if (!panel_) return skills;
    for (const auto& each : panel_->icons) {
        if (each->canLevelUp(SkillUpgradeCheckFlag::All)) skills.push_back(each->skillData());
    }
    return skills;
}

void SkillWindow::showSkills(bool shown) {
    panelPivot->setActive(shown);
    shortcut->object()->setActive(shown);
    if (!shown) {
        DragHandler::SetPickedDragging(0);
        return showSkill(nullptr);
    }
    // Has to come first: the lines below use panel_ without a test.
    ensurePanel();
    panel_->DoInvalidate();
    shortcut->refresh(false);
    showSkill(panel_->selected ? panel_->selected->skillData() : nullptr);
}

// Null for none.
void SkillWindow::showSkill(const SkillData* skill) {
    const int32_t level = skill ? mine().getSkillLevel(skill->skillType) : 0;
    const auto& levels = Data::LoadedTable<SkillLevelValueTable>();
    // At a highest level of 10, a skill at 10 would ask for 11, which SkillDescWidget::Set
    // refuses. Without a skill the flag is left as it is, because showMasteries still needs it
    // after this.
    if (skill && (level == 0 || level >= levels.getMaxLevel(skill))) showingNextLevel_ = false;
    const bool isPassive = skill && skill->isPassive(), withNext = showingNextLevel_;
    const auto describe = [=, this](SkillDescWidget& desc, bool isWanted, int32_t shownLevel) {
        // A panel that is not wanted is switched off and not filled, so of the active and passive
        // ones at most one is visible.
        desc.object()->setActive(skill && isWanted);
        if (!skill || !isWanted) return;
        desc.Set(*skill, shownLevel,
                 [this](const SkillData& raised, int32_t now) { OnSkillLevelUp(raised, now); });
    };
    describe(*skillDesc_active, !isPassive, level);
    describe(*skillDesc_passive, isPassive, level);
    // The next-level panels use the same skill one level higher: at level 4 the main panel shows 4
    // and this one 5.
    describe(*skillDesc_activenext, !isPassive && withNext, level + 1);
    describe(*skillDesc_passivenext, isPassive && withNext, level + 1);
}

// A new skill can be used at once. During a match as somebody else the player finds a place for it later:
// what looks free there has a skill of his own.
void SkillWindow::OnSkillLevelUp(const SkillData& skill, int32_t level) {
    const bool areOwnSlots = ShortcutSlotDataMgr::source() == Session::GetShortcutSlotDataSourceTeamInfo();
    // Level 1 means that the skill has just been learned; later levels leave the slots as the
    // player arranged them.
    if (level != 1 || skill.isPassive() || !areOwnSlots) return;
    // With no empty slot nothing happens. Otherwise the skill enters as if the player had dropped
    // it there.
    if (SkillShortcutBtn* const slot = shortcut->FindEmptySlot()) slot->OnDropped(skill.skillType);
}

// --- Masteries ---

void SkillWindow::showMasteries(bool shown) {
    mastery->object()->setActive(shown);
    if (shown) {
        // The list is filled before its selection is read below.
        mastery->Set();
        offerMasteryTutorial();
    }
    // Null while the tab is hidden, which switches off both panels below.
    const MasteryData* const selected = shown ? mastery->selected() : nullptr;
    const int32_t level = selected ? mine().skillInfo.GetMasteryLevel(selected->masteryType) : 0;
    // The same rule as for skills: level 0 and the highest level have no next-level panel.
    if (selected && (level == 0 || MasteryWidget::isMaxLevel(mine(), *selected))) showingNextLevel_ = false;
    const auto describe = [=](MasteryDescWidget& desc, bool isWanted, int32_t shownLevel) {
        desc.object()->setActive(isWanted);
        // Both calls want a panel only with a mastery selected, so the pointer is not null here.
        if (isWanted) desc.Set(*selected, shownLevel);
    };
    describe(*masteryDesc, selected, level);
    describe(*masteryDescNext, selected && showingNextLevel_, level + 1);
}

// --- All points back ---

static const StorePriceInfo& resetPrice() {
    return Data::LoadedTable<GameParameters>().resetSkillPrice;
}

static bool offerResetItem() {
    const auto& items = resetPrice().materialItemTypes;
    constexpr auto otherwise = StoreMenuCategory::Consumption;
    // The shop opens at the menu of the first material item, or at that of the payment type if the
    // price names no item. Consumption is the fallback for both.
    const StoreMenuCategory menu = items.empty()
                                       ? IStore::get().FindMenuCategory(resetPrice().paymentType, otherwise)
                                       : IStore::get().FindMenuCategory(items[0], otherwise);
    return ButtonHandler::OnGoToShop_Consumption(1, menu);
}

void SkillWindow::showReset() {
    resetSkillPointPrice->Set(resetPrice(), 1);
    GUIHelper::SetInteractable(
        Btn_ResetSkillpoints,
        ButtonHandler::Checker(resetPrice(), 1, Toast::Key("insufficientskillresetpoint"), offerResetItem));
}

void SkillWindow::OnResetSkillpoints() {
    // The answer may come after the window is gone, so it is held by a Ref that is tested before
    // use.
    const auto answered = [self = Ref(this)](MessageWindowResultType answer) {
        if (!self || answer != MessageWindowResultType::Yes) return;
        // The handler only refreshes the bar. Skills, slots and the price are dealt with where the
        // reply is applied to the team.
        ask(self, NetMsg::ResetSkillPoints(),
            [](const NetMsg::ResetSkillPoints::Result&) { InfoBar::Refresh(); });
    };
    MessageWindow::ShowYesNo("skillwindow.confirmtoreset", answered, {resetPrice().price});
}

void SkillWindow::OnChangeDefaultAttackType() {
    // Set comes before showing, so a choice left over from the last time gives way to the present
    // attribute.
    defaultAttackAttrWidget->Set();
    Modal::instance()->Show(*defaultAttackAttrWidget->object(), object(), {}, true);
}

} // namespace game
