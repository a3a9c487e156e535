/*
 * Replaces the present character by a new one when he doesn't suit the context, and brings the new
 * one into the game. The way leads from any scene to the character list, where the old characters
 * are deleted, then to the creation scene, back to the list and into battle.
 * TestScenario_DoCreateChr fills in the creation window and leaves the name in the context, by
 * which DoSelectChr finds the character afterwards. Loading a scene takes time, so each stage
 * waits for its scene before it touches a window.
 */
#include "client/tools/scenarios/TestScenario_CreateChr.h"

#include <algorithm>

#include "client/app/options/OptionInfoWindow.h"
#include "client/battle/view/WorldProxy.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/field/loading/SceneLoader.h"
#include "client/login/characters/CreateWindow.h"
#include "client/login/characters/SelectWindow.h"
#include "client/modes/dungeons/TutorialDungeonBattleSceneParam.h"
#include "client/net/login/LoginModule.h"
#include "client/net/session/CurrentBattle.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/windows/WindowManager.h"
#include "core/containers/RandomPicks.h"
#include "core/definitions/TextLength.h"
#include "core/ids/Uid.h"
#include "core/random/MersenneTwister.h"
#include "data/characters/ChrTable.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "engine/ui/TextInput.h"
#include "records/team/SimpleTeamInfo.h"
#include "records/units/MonsterInfo.h"

namespace game {

AUTHORED(TestScenario_CreateChr, TestScenarioBase)
AUTHORED(TestScenario_DoCreateChr, TestScenarioBase)

Routine TestScenario_CreateChr::DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) {
    // Without a hero the comparison uses an empty RaceType and level 0. If level 50 is wanted, a
    // hero of the right class stays at level 30 or 50, but one at 60 is replaced.
    const MonsterInfo* const hero = CurrentBattle::heroInfo();
    if (context->raceType == (hero ? hero->raceType : RaceType()) &&
        context->testLevel >= (hero ? hero->level : 0))
        co_return;
    co_await GoToCreate();
    co_await WaitForScene(SceneType::CreateScene);
    co_await SubTest<TestScenario_DoCreateChr>(context, config);
    co_await WaitForScene(SceneType::SelectScene);
    co_await DoSelectChr(context->teamName.get());
    // With testSkipTutorial set, the creation window has already been told to leave the tutorial
    // out, and waiting for its dungeon here would be in vain.
    if (!context->testSkipTutorial) co_await skipTutorial();
}

// --- To the window where characters are made ---

Routine TestScenario_CreateChr::GoToCreate() {
    // Someone who is already in the creation scene stays there, and then no character is deleted.
    if (CurSceneType() == SceneType::CreateScene) co_return;
    if (CurSceneType() != SceneType::SelectScene) OptionInfoWindow::DoGoToChrSelect();
    co_await WaitForScene(SceneType::SelectScene);
    co_await deleteAll();
    // The number of characters serves as the index of the slot to ask about: with three in the
    // list, slot 3 must be open.
    if (!SelectChrSlot::isOpen(LoginModule::Instance->teamList()->Count()))
        co_await fail("There is no place for another character");
    SceneLoader::Load(SceneType::CreateScene);
}

// Moves the list to the character before: a slot is only there while it is in sight.
Routine TestScenario_CreateChr::choose(uint64_t teamId) {
    const Ref<SelectWindow> window = WindowManager::get<SelectWindow>(false);
    const auto& teams = LoginModule::Instance->teamList()->teamlist;
    const auto place = std::ranges::find(teams, teamId, &SimpleTeamInfo::teamId) - teams.begin();
    window->slotGrid->setPos(static_cast<int32_t>(place));
    co_await seconds(0.1);
    Ref<Button> button;
    for (SceneObject* const each : window->slotGrid->Objs()) {
        const auto* const slot = each->active() ? each->get<SelectChrSlot>() : nullptr;
        // The button stays null if no active slot shows that team after the list has moved.
        if (slot && slot->teamInfo && slot->teamInfo->teamId == teamId) button = each->get<Button>();
    }
    co_await Click(button, 3);
}

// Tries to delete each character once: some are too young, and all stay for some days.
Routine TestScenario_CreateChr::deleteAll() {
    // This is a copy, because the loop waits for the game between its steps and the real list may
    // change meanwhile.
    const auto teams = LoginModule::Instance->teamList()->teamlist;
    for (const auto& team : teams) {
        // A time other than 0 means that this one's deletion has been asked for before.
        if (team->deletedTime != 0) continue;
        co_await choose(team->teamId);
        const Ref<SelectWindow> window = WindowManager::get<SelectWindow>(false);
        // The button belongs to the chosen character, so it can be judged only after choose. If it
        // doesn't respond, the next character has his turn.
        if (!window->Btn_Delete->object()->get<ButtonHandler>()->interactable()) continue;
        co_await Click(window->Btn_Delete, 3);
        // The name typed has to be that of the character, taken from the copied entry.
        co_await Input(window->deletenameInput, team->teamName.get());
        co_await Click(window->Btn_DeleteConfirm, 6);
    }
}

// --- Into the game ---

Routine TestScenario_CreateChr::DoSelectChr(std::string characterName) {
    const auto& teams = LoginModule::Instance->teamList()->teamlist;
    const auto team = std::ranges::find(teams, Text(characterName), &SimpleTeamInfo::teamName);
    // The next line reads through team, so fail must not come back to here.
    if (team == teams.end()) co_await fail("There is no character " + characterName);
    co_await choose((*team)->teamId);
    co_await Click(WindowManager::get<SelectWindow>(false)->Btn_Confirm, 1);
}

// The dungeon where new characters learn to fight.
Routine TestScenario_CreateChr::skipTutorial() {
    co_await WaitForBattleStage(
        60, [](const FieldData& field) { return field.type == BattleType::TutorialDungeon; });
    // The skip is repeated each second until the tutorial is gone. World and stage are looked up
    // anew in each round, since they can vanish during the wait.
    while (WorldProxy::instance() && BattleStage::instance()) {
        auto* const tutorial =
            dynamic_cast<TutorialDungeonBattleSceneParam*>(BattleStage::instance()->sceneParam());
        if (!tutorial) break;
        tutorial->OnSkip();
        co_await seconds(1);
    }
}

// --- The window ---

// The end of an id tells two of them apart. Its beginning is the same for all that are made in one second.
std::string TestScenario_DoCreateChr::newName() {
    const std::string id = toText(Uid::genUnique());
    // With the "C" the name is exactly TextLength::TeamName long: a limit of 12 would take the
    // last 11 characters of the id. An id shorter than that would make the position wrap around
    // and substr throw.
    return "C" + id.substr(id.size() - (TextLength::TeamName - 1));
}

Routine TestScenario_DoCreateChr::DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config>) {
    const Ref<CreateWindow> window = WindowManager::get<CreateWindow>(false);
    if (CurSceneType() != SceneType::CreateScene || !window) co_return;
    // This has to be set before Btn_Confirm is clicked at the end.
    window->skipTutorial = context->testSkipTutorial;
    const auto& classes = Data::ChrTable()->heroDatas;
    // An empty RaceType leaves the class to chance, among those in heroDatas.
    window->selectCharacter(context->raceType == RaceType()
                                ? ContainerExtention::Pick(classes, MersenneTwister::instance)
                                : context->raceType);
    co_await seconds(0.1); // the costumes of that class come into sight
    // There are classes without any.
    if (!window->preview->IsEmpty()) {
        // The check above also guards front(), which must not be called on an empty list.
        co_await Click(window->preview->previewGrid->Objs().front()->get<Button>(), 1);
    }
    co_await Click(window->Btn_ShowNamePopup, 1);
    // The name goes into the context before it is typed, so the field and the later search by name
    // use the same one.
    context->teamName = newName();
    co_await Input(window->teamnameInput, context->teamName.get());
    co_await Click(window->Btn_Confirm, 1);
}

} // namespace game
