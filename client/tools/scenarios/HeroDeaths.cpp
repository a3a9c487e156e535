/*
 * Notices when the hero falls, and answers the popup that follows. The mark isDown in the context
 * links the two: isNew sets it and reports the change from alive to dead, and await, the last step
 * of revive, clears it once he lives.
 */
#include "client/tools/scenarios/HeroDeaths.h"

#include "battle/monsters/Monster.h"
#include "client/hud/MainUI.h"
#include "client/hud/PopUps.h"
#include "client/hud/popups/deaths/DieHelpPopUp.h"
#include "client/net/session/CurrentBattle.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "data/framework/Data.h"
#include "data/parameters/SettingsTable.h"
#include "engine/loop/FrameLoop.h"
#include "state/TeamInfo.h"

namespace game {

static DieHelpPopUp* popup() {
    const bool isShown = MainUI::instance && MainUI::instance->popups->dieHelp.isActive();
    return isShown ? MainUI::instance->popups->dieHelp.made() : nullptr;
}
bool HeroDeaths::isAsked() {
    return popup() != nullptr;
}

bool HeroDeaths::isNew(TestScenarioBase& scenario, Context& context) {
    const Monster* const hero = CurrentBattle::hero();
    const TeamInfo* const mine = TestScenarioBase::teamInfo();
    if (!hero || !mine) return false;
    // The exchange stores the present state and yields the last one: alive, dead, dead, alive,
    // dead makes two deaths. The return above leaves the mark alone while there is no hero, so a
    // gap does not count one death twice.
    const bool wasDown = std::exchange(context.isDown, hero->IsDead());
    if (!context.isDown || wasDown) return false;
    scenario.Log("Player Died", LogMessageType::Assert);
    ++context.died;
    context.failedLevel = mine->level();
    context.failedQuestId = mine->quest.mainQuestId();
    return true;
}

Routine HeroDeaths::await(std::shared_ptr<Context> context, float length) {
    const double end = FrameLoop::time() + length;
    while (FrameLoop::time() < end) {
        const Monster* const hero = CurrentBattle::hero();
        // isNew may not be asked during this wait. Clearing the mark here lets a second fall count
        // as new.
        if (hero && !hero->IsDead()) context->isDown = false;
        co_await nextFrame();
    }
}

Routine HeroDeaths::revive(TestScenarioBase& scenario, std::shared_ptr<Context> context) {
    const DieHelpPopUp* const asked = popup();
    const TeamInfo* const mine = TestScenarioBase::teamInfo();
    if (!asked || !mine) co_return;
    const bool canPay =
        mine->getPoint(RewardType::Crystal) >= Data::LoadedTable<SettingsTable>().crystalToReviveHere;
    // Crystals equal to the price are enough, but the button must be active as well.
    const bool here = canPay && asked->btnImmediateRevive->object()->activeSelf();
    co_await scenario.Click(here ? asked->btnImmediateRevive : asked->btnStartRevive, 1);
    co_await seconds(1);
    co_await scenario.ClickYes();
    co_await await(context, 5);
}

} // namespace game
