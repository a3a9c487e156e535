/*
 * Drives the panels of the quest dungeons: countdowns, and the health display of a protected unit
 * or a boss. Each init resets its panel or reads the field data, and onFrame then refreshes what
 * changes. Protected units are looked for in every frame until one is shown, whereas the boss is
 * set once in init on the panel of the main UI.
 */
#include "client/modes/dungeons/QuestDungeonUIs.h"

#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "battle/world/BattleWorld.h"
#include "client/hud/MainUI.h"
#include "core/time/GameTime.h"
#include "data/field/kinds/QuestDungeonData.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(QuestDungeonUI, DungeonUI, timer)
AUTHORED(QuestDungeonDefenseUI, DungeonUI, timer, vipHud)
AUTHORED(QuestDungeonEscortUI, DungeonUI, vipHud)
AUTHORED(QuestDungeonSingleBossUI, DungeonUI)

template <class Data>
static const Data* fieldOf(const BattleSimulation* simul) {
    // The pointer cast gives null for a field of another kind, so callers check one result for
    // both a missing simulation and a wrong field.
    return simul ? dynamic_cast<const Data*>(&simul->world().fieldData) : nullptr;
}

// Shows the unit on the panel as soon as it is there. It may arrive later than the player.
static void show(BossTargetHud& hud, const BattleSimulation& simul, uint64_t uid) {
    // Runs in every frame, so it ends at once when the panel has a target. An id of 0 means that
    // there is nobody to show.
    if (hud.target() || uid == 0) return;
    Monster* const monster = simul.world().findMonster(uid);
    if (monster && !monster->IsDead()) hud.Set(monster);
}
static void showVip(BossTargetHud& hud, const BattleSimulation* simul) {
    const auto* const field = fieldOf<QuestDungeonBase>(simul);
    // Only the first id is shown, however many units are protected.
    if (field && !field->vipIds.empty()) show(hud, *simul, field->vipIds[0]);
}

// --- Any ---

void QuestDungeonUI::init(BattleSimulation& simulation) {
    DungeonUI::init(simulation);
    // Stays hidden until an area with a time limit starts; onFrame takes this state as the sign
    // whether to count.
    timer->object()->setActive(false);
}
void QuestDungeonUI::startArea(int32_t area) {
    const AreaData* const data = simul()->world().fieldData.getAreaData(area);
    if (!data || data->limittime <= 0) return;
    timer->object()->setActive(true);
    // The time is counted from the tick at which the area starts, not from the start of the
    // battle.
    timerStartTick_ = simul()->elapsedTicks();
    timerLimitTicks_ = GameTime::secToTicks(data->limittime);
    // Shown at once, so that the timer doesn't appear with an old text until the next frame.
    showTimeLeft(*timer, timerLimitTicks_, timerStartTick_);
}
void QuestDungeonUI::onFrame() {
    if (timer->object()->activeSelf()) showTimeLeft(*timer, timerLimitTicks_, timerStartTick_);
}

// --- Defence ---

void QuestDungeonDefenseUI::init(BattleSimulation& simulation) {
    DungeonUI::init(simulation);
    // The target has to be cleared, because show never replaces one that is set.
    vipHud->Set(nullptr);
    // The limit comes in seconds and is turned into ticks once, as the countdown in onFrame needs
    // it in each frame.
    if (const auto* const field = fieldOf<QuestDungeonDefenseData>(&simulation))
        totalTicks_ = GameTime::secToTicks(field->totalTime);
}
void QuestDungeonDefenseUI::onFrame() {
    showTimeLeft(*timer, totalTicks_);
    showVip(*vipHud, simul());
}

// --- Escort ---

void QuestDungeonEscortUI::init(BattleSimulation& simulation) {
    DungeonUI::init(simulation);
    vipHud->Set(nullptr);
}
void QuestDungeonEscortUI::onFrame() {
    showVip(*vipHud, simul());
}

// --- One boss ---

void QuestDungeonSingleBossUI::init(BattleSimulation& simulation) {
    DungeonUI::init(simulation);
    const auto* const field = fieldOf<QuestDungeonSingleBossData>(&simulation);
    BossTargetHud* const hud = MainUI::instance ? MainUI::instance->bossTargetHud() : nullptr;
    // Done only here and not again in onFrame, so it shows the boss that the world has at this
    // moment.
    if (field && hud) hud->Set(simulation.world().findMonster(field->bossId));
}

} // namespace game
