#include "client/hud/MainMenuWindow.h"

#include "client/hud/control/HeroControlWidget.h"
#include "client/hud/shortcuts/ShortcutItemWidget.h"
#include "client/ui/helpers/EngineHelper.h"
#include "client/ui/helpers/GUIHelper.h"

namespace game {

// What the main menu does without in some battles.
void MainMenuWindow::showPartsFor(BattleType type) {
    using enum BattleType;
    const auto hideIn = [type](const auto& part, std::initializer_list<BattleType> types) {
        EngineHelper::setActive(part, std::ranges::find(types, type) == types.end());
    };
    hideIn(btnGrid, {TutorialDungeon});
    hideIn(Btn_Push, {TutorialDungeon, GuildPvP});
    hideIn(party.object(), {TutorialDungeon, GlobalField, GlobalMoba});
    hideIn(chatMini.object(), {TutorialDungeon});
    hideIn(heroControlWidget->shortcutItemWidget, {TutorialDungeon});
    hideIn(LeftTopMenu, {TutorialDungeon, GlobalMoba, ShowDown_SingleBounty});
    hideIn(LeftTopMenuSub, {CastleBattle, GuildRaid, WorldBoss, BossDungeon, DailyDungeon});
    hideIn(Btn_Store, {GuildPvP, CastleBattle, GlobalField, Arena, Moba, GlobalMoba, ShowDown_SingleBounty});
    hideIn(tabMainMenu, {GuildPvP, ShowDown_Single, CastleBattle, GlobalField, Arena, Moba, GlobalMoba,
                         ShowDown_SingleBounty});
    // Games and offers belong to the menu in the corner, though they stand beside it.
    const bool hasCorner = LeftTopMenu->activeSelf();
    eventButtons.object()->setActive(hasCorner);
    Btn_SpecialOffer->object()->parent()->setActive(hasCorner && LeftTopMenuSub->activeSelf());
    hideIn(tabSocial,
           {GuildPvP, ShowDown_Single, GlobalField, CastleBattle, Moba, GlobalMoba, ShowDown_SingleBounty});
    // Heroes are ready-made there, and wear nothing else.
    hideIn(tabInventory, {Moba, GlobalMoba, ShowDown_SingleBounty});
    hideIn(equipItemAlerts.object(), {Arena, Moba, GlobalMoba, ShowDown_SingleBounty}); // nor in most duels
    for (const auto& tab : {tabBattleMenu, tabNews}) {
        hideIn(tab,
               {GuildPvP, InfTowerDungeon, ResourceDungeon, BossDungeon, NormalDungeon, DailyDungeon,
                DatingDungeon, ShowDown_Single, CastleBattle, GuildRaid, WorldBoss, GuildExpDungeon,
                QuestDungeon, Arena, ChaosDungeon, GlobalField, Moba, GlobalMoba, ShowDown_SingleBounty});
    }

    // At the right are quests, or targets where there are none.
    const bool hasTabs = type != Arena && type != GlobalMoba;
    const bool hasQuests = type != Moba && type != GlobalField && type != ShowDown_Single;
    rightTabs_.setActive(hasTabs);
    EngineHelper::setActive(tab_quest, hasTabs && hasQuests);
    rightTabs_.setSelected(type == GlobalMoba ? nullptr : hasQuests ? tab_quest : tab_targetSelect);
    OnRightTabChanged();
}

// --- What those who watch, and the players of two modes, do without ---

static void showAll(const std::vector<Ref<SceneObject>>& objects, bool active) {
    for (SceneObject* const each : objects) EngineHelper::setActive(each, active);
}
void MainMenuWindow::ActiveUI_Observer(bool active) {
    showAll(offObjUIList_observer, active);
    for (Image* const each : offImgUIList_observer) GUIHelper::setAlpha(each, active ? 1 : 0);
    if (active) return;
    for (const HudPartBase* const each :
         std::initializer_list<const HudPartBase*>{&questlist, &targetSelect, &party})
        EngineHelper::setActive(each->object(), false); // until the next field
}
void MainMenuWindow::ActiveUI_PlayerGlobalMoba(bool active) {
    showAll(offObjUIList_globalmoba, active);
}
void MainMenuWindow::ActiveUI_ShowdownSingleBounty(bool active) {
    showAll(offObjUIList_bounty, active);
}

} // namespace game
