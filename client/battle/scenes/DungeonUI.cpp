/*
 * Fills the optional parts of a battle's extra interface from the simulation that init stores. On
 * each late frame the ticket timer gets the hero's entry time and the current time, but only
 * between init and Release, which clears simul_. Anchors that init moves into the main menu no
 * longer hang below this object, so onDestroy ends them itself. Leaving runs through a question,
 * then a request to go back to the field, and the ticket timer's isExiting flag follows its
 * outcome.
 */
#include "client/battle/scenes/DungeonUI.h"

#include <algorithm>

#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/battle/control/IBattleUI.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/scenes/LeaveQuestion.h"
#include "client/net/session/HeroNews.h"
#include "client/net/stores/IPartyWidget.h"
#include "client/ui/helpers/GUIHelper.h"
#include "client/ui/windows/IMainUI.h"
#include "client/widgets/timers/BattleTimer.h"
#include "client/widgets/timers/DungeonTicketTimerWidget.h"
#include "core/time/TimeUtil.h"
#include "data/field/FieldData.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(DungeonUI, Component, optional(wavePanel), optional(tmp_wave), optional(waveSlider),
         optional(ticketTimer), optional(questWidgetAnchor), optional(partyWidgetAnchor))

// --- Its life ---

void DungeonUI::init(BattleSimulation& simulation) {
    simul_ = &simulation;
    if (ticketTimer) ticketTimer->Init(simulation.world().fieldData.GetContentType());
    const bool hasParties = static_cast<bool>(IPartyWidget::instance);
    if (partyWidgetAnchor && hasParties) IPartyWidget::instance->SetDungeonWidget(*partyWidgetAnchor);
    SceneObject* const quests = IBattleUI::instance ? IBattleUI::instance->underQuestList() : nullptr;
    if (!quests || isForObserver) return;
    // With a party widget the second entry is null, because that anchor has just been handed over
    // above; without one, both anchors go below the quests.
    for (Rect* const each : {questWidgetAnchor.get(), hasParties ? nullptr : partyWidgetAnchor.get()}) {
        if (!each) continue;
        each->object()->setParent(quests, false);
        each->anchoredPosition = {};
    }
}
void DungeonUI::onDestroy() {
    for (Rect* const each : {questWidgetAnchor.get(), partyWidgetAnchor.get()}) {
        if (each) each->object()->destroy();
    }
}

void DungeonUI::OnHeroEntered(Entity&) {
    heroEnteredTime_ = TimeUtil::GetCurrentUSec();
}

void DungeonUI::UpdateTicketTimer() {
    if (simul_ && ticketTimer) ticketTimer->UpdateElapsedSec(heroEnteredTime_, TimeUtil::GetCurrentUSec());
}

void DungeonUI::SetWave(int32_t curWave, int32_t totalWave) {
    if (!wavePanel) return;
    wavePanel->setActive(totalWave > 0);
    GUIHelper::setFormat(tmp_wave, curWave, totalWave);
    // Wave 2 of 5 sets the slider to 0.4. A total of 0 sets it to 0 instead of dividing by zero.
    if (waveSlider)
        waveSlider->setValue(totalWave > 0 ? static_cast<float>(curWave) / static_cast<float>(totalWave) : 0);
    heroNews.waveBegins(curWave, totalWave);
}

void DungeonUI::showTimeLeft(BattleTimer& timer, int64_t totalTicks, int64_t sinceTick) const {
    // At tick 500 with sinceTick 200, 300 ticks have passed. A sinceTick still ahead gives a
    // negative number, which the max below turns into 0, so the full time shows.
    const int64_t elapsed = simul_ ? simul_->elapsedTicks() - sinceTick : 0;
    timer.SetRemainTime(totalTicks, std::max<int64_t>(0, elapsed));
}

// --- The way out ---

std::function<void()> DungeonUI::entrance(BattleType type) {
    return [type] {
        if (IMainUI::instance) IMainUI::instance->openBattle(type, "");
    };
}

void DungeonUI::askToLeave(std::function<void()> postloadCallback, const std::string& text) {
    // Captures the timer's Ref instead of this, so the answer and a later refusal need no living
    // DungeonUI.
    const auto leaves = [timer = ticketTimer](bool leaves) {
        if (timer) timer->isExiting = leaves;
    };
    LeaveQuestion::ask(text, [=] {
        leaves(true);
        FieldBattleSceneParam::GoBackToField(postloadCallback, [=] { leaves(false); });
    });
}

} // namespace game
