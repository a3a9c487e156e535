/*
 * Plays the main quests one after another by looking at the game again and again and answering
 * what it finds. Play decides whether to go on, and DoPlayTask makes one turn: it handles a lost
 * battle, a tutorial or a death first, then tidies the screen, and at last either does the task
 * through QuestWork or lets QuestManager lead the hero. Most turns end early, so that the next one
 * starts from a fresh look. The context carries what lasts between turns: the failures, and
 * whether there is something new to wear.
 */
#include "client/tools/scenarios/TestScenario_Quest.h"

#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/view/WorldProxy.h"
#include "client/battle/view/stage/BattleStage.h"
#include "client/hud/MainUI.h"
#include "client/hud/PopUps.h"
#include "client/hud/dialogs/Dialog.h"
#include "client/hud/notices/NoticeEventWindow.h"
#include "client/hud/quests/QuestPopUp.h"
#include "client/hud/tutorials/TutorialMainWindow.h"
#include "client/login/ReconnectWindow.h"
#include "client/modes/dungeons/TutorialDungeonBattleSceneParam.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/social/cards/RegisterLicenseWindow.h"
#include "client/tools/scenarios/HeroDeaths.h"
#include "client/tools/scenarios/QuestWork.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "client/tools/scenarios/TestScenario_CheatEquips.h"
#include "client/ui/windows/WindowManager.h"
#include "data/field/FieldData.h"
#include "data/framework/Data.h"
#include "data/quests/QuestTable.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "messages/quests/QuestLog.h"
#include "state/TeamInfo.h"

namespace game {

AUTHORED(TestScenario_Quest, TestScenarioBase)

using Context = TestScenarioContext;

std::shared_ptr<TestScenarioBase::Config> TestScenario_Quest::CreateTestConfig() {
    auto config = TestScenarioBase::CreateTestConfig();
    config->AddToggle("SetQuestStart", false);
    askForQuests(*config);
    return config;
}

// A story whose ids begin later is played to its end.
void TestScenario_Quest::askForQuests(Config& config) {
    const QuestTable& quests = *Data::QuestTable();
    int32_t last = 0;
    for (const QuestData* const each : quests.GetAll()) {
        if (each->category == QuestCategory::Main) last = std::max(last, each->id);
    }
    // The sliders reach at least 1000, even if the last main quest has a lower id.
    const int32_t most = std::max(last, 1000);
    config.AddSlider("QuestStart", 1, most, 1);
    // If the first main quest is 1, the end starts at 500. If the first is 2001 and the last 2300,
    // it starts at 2300.
    config.AddSlider("QuestEnd", 1, most, quests.GetNextAviliableMainQuest(1) < 500 ? 500 : last);
}

TestScenarioBase::Contexts TestScenario_Quest::CreateTestContexts(Config& config) {
    auto context = std::make_shared<Context>();
    // With this set, the first turn that gets as far as tidyUp already dresses him.
    context->equip = true;
    context->testQuestStart = config.GetSlider("QuestStart");
    context->testQuestEnd = config.GetSlider("QuestEnd");
    context->testSkipTutorial = true;
    return {context};
}

void TestScenario_Quest::stopQuests() {
    QuestManager::instance().DeactivateQuest();
}

// Gives 0 while there is no team, which callers take as not knowing the quest yet.
static int32_t mainQuestId() {
    const TeamInfo* const mine = TestScenarioBase::teamInfo();
    return mine ? mine->quest.mainQuestId() : 0;
}
static bool isWorldReady() {
    const WorldProxy* const world = WorldProxy::instance();
    const bool isConnected = !Scenes::find<ReconnectWindow>(); // else the old battle is still there
    return isConnected && world && world->getHero() && !world->simul().isPaused();
}

// --- From quest to quest ---

Routine TestScenario_Quest::DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) {
    // As a local of the coroutine it lives through all of Play and goes when DoTest ends.
    // DoPlayQuest and DoPlayTask make none of their own.
    const Context::News news(context);
    co_await Play(context, config);
}

Routine TestScenario_Quest::Play(std::shared_ptr<Context> context, std::shared_ptr<Config> config) {
    bool shallSet = config->GetToggle("SetQuestStart") && context->testQuestStart >= 0;
    // The end quest itself is not played: with 500 as the end, the loop stops as soon as the main
    // quest is 500 or higher. One failure allows another try; a second in a row makes the count 2
    // and ends it.
    while (mainQuestId() < context->testQuestEnd && context->failedCountInRow <= 1) {
        if (CurSceneType() != SceneType::Battle) {
            // Outside of battle there is nothing to answer, so it looks again a second later.
            co_await seconds(1);
        } else if (mainQuestId() != 0 && std::exchange(shallSet, false)) {
            // The jump happens once. While the id is still 0 the exchange isn't reached, so the
            // wish is kept until the quests are known.
            co_await SetMainQuest(context->testQuestStart);
        } else {
            co_await seconds(1);
            co_await DoPlayTask(*this, context, config);
        }
    }
}

Routine TestScenario_Quest::SetMainQuest(int32_t questId) {
    // If there is no quest with that id to be had, the next one becomes the target, and the wait
    // at the end looks for that one.
    const int32_t target = Data::QuestTable()->GetNextAviliableMainQuest(questId);
    NetMsg::CheatQuest request;
    request.args = std::vector<std::string>{"setmain", toText(target)};
    const auto set = [](const NetMsg::CheatQuest::Result& reply) {
        // The reply may come without quests, or when there is no team any more; then nothing is
        // changed.
        if (!reply.quests.present() || !teamInfo()) return;
        teamInfo()->quest.setQuestList(*reply.quests);
        QuestManager::instance().fireQuestChanged(false);
    };
    NetMsgExtension::Request(request, NetMsgExtension::OnResult<NetMsg::CheatQuest>(set));
    // The request itself isn't awaited. What counts is that the handler has put in the new list
    // and the main quest is the target.
    co_await until([target] { return mainQuestId() == target; });
}

Routine TestScenario_Quest::DoPlayQuest(TestScenarioBase& scenario, int32_t questIdToTest,
                                        std::shared_ptr<Context> context, std::shared_ptr<Config> config) {
    if (mainQuestId() != questIdToTest) co_await SetMainQuest(questIdToTest);
    // SetMainQuest may have landed on a later quest, say 121 instead of 120. Then the loop isn't
    // entered and nothing is played.
    while (mainQuestId() == questIdToTest) {
        if (!isWorldReady()) {
            scenario.Log(format("mainQuest is null {0}", questIdToTest), LogMessageType::Error);
            co_await seconds(1);
            // Unlike Play, this doesn't wait for the world to come back: it returns with the quest
            // undone.
            co_return;
        }
        co_await DoPlayTask(scenario, context, config);
    }
}

// --- One turn ---

// What he could wear, and the lesson and the notices that cover the screen: quests wait behind them.
static Routine tidyUp(TestScenarioBase& scenario, std::shared_ptr<Context> context,
                      std::shared_ptr<TestScenarioBase::Config> config) {
    // Nothing else is done here about a gained level; the note is only taken back.
    context->levelUp = false;
    if (context->equip) {
        co_await scenario.SubTest<TestScenario_AutoEquip>(context, config);
        context->equip = false;
    }
    if (auto* const lesson = Scenes::find<TutorialMainWindow>()) lesson->CloseTutorialWindow();
    auto* const notices = WindowManager::get<NoticeEventWindow>(false);
    if (notices && notices->isOpened()) notices->Close();
    // Where quests and dungeons have led him.
    MainUI::instance->mainMenuWindow()->CloseBattleWindow(true);
    for (const char* const each : {"CharacterWindow", "StoreWindow"}) {
        WidgetWindow* const window = WindowManager::get(each, false);
        if (window && window->isOpened()) window->Close();
    }
}

static Routine answerQuest(TestScenarioBase& scenario) {
    const auto& popup = MainUI::instance->popups->quest;
    if (!popup.isActive()) co_return;
    const Ref<QuestPopUp> asked = popup.made();
    // Receiving is the answer for every kind of pop-up but the two daily ones below.
    std::pair<Ref<Button>, const char*> answer{asked->Btn_Receive, "Receive {0}"};
    if (asked->popupType == QuestPopUp::PopUpType::DailyQuestAccept)
        answer = {asked->Btn_Accept, "Accept {0}"};
    if (asked->popupType == QuestPopUp::PopUpType::DailyQuestDrop) answer = {asked->Btn_Drop, "Drop {0}"};
    co_await scenario.Click(answer.first, 1);
    // The number is that of the main quest after the click, also when the pop-up was about a daily
    // quest.
    scenario.Log(format(answer.second, mainQuestId()));
}

static Routine skipTalk(TestScenarioBase& scenario) {
    const Dialog* const talk = MainUI::instance ? MainUI::instance->dialog() : nullptr;
    if (talk && talk->isPlaying()) co_await scenario.Click(talk->Btn_skip, 1);
}

static Routine writeCard(TestScenarioBase& scenario) {
    if (!WindowManager::isOpened<RegisterLicenseWindow>()) co_return;
    // One step of the card is handled in each turn; the following one waits for the next turn.
    const Ref<RegisterLicenseStep> step = WindowManager::get<RegisterLicenseWindow>(false)->GetCurrentStep();
    if (!step) co_return;
    step->AutoSelect();
    if (step->Btn_Next) co_await scenario.Click(step->Btn_Next, 1);
    // The step is tested again, because the window may have closed during the click before.
    if (step && step->Btn_Confirm) co_await scenario.Click(step->Btn_Confirm, 1);
}

Routine TestScenario_Quest::DoPlayTask(TestScenarioBase& scenario, std::shared_ptr<Context> context,
                                       std::shared_ptr<Config> config) {
    co_await QuestWork::goBack(scenario);
    const int32_t quest = mainQuestId();
    // From here to the last use of world, each branch that waits also returns, so the pointer
    // isn't kept across a wait. A new wait in between would need a fresh look at the world.
    const WorldProxy* const world = WorldProxy::instance();
    // This is decided before isWorldReady is asked, since a paused world would otherwise keep the
    // second try waiting.
    const bool isLost = quest != 0 && context->failedQuestId == quest && world && world->simul().isGameOver;
    if (isLost && MainUI::instance) { // he may try it again
        co_await QuestWork::fight(scenario, QuestTaskType::ClearDungeon);
        co_return;
    }
    if (quest == 0 || !isWorldReady() || !MainUI::instance) {
        co_await seconds(1);
        co_return;
    }
    // Failures count in a row only at the same quest: after a failure at 120, reaching 121 sets
    // the count back to 0.
    if (context->failedQuestId != 0 && context->failedQuestId != quest) context->failedCountInRow = 0;
    BattleSceneParam* const battle =
        BattleStage::instance() ? BattleStage::instance()->sceneParam() : nullptr;
    // A missing stage gives a null battle, and the cast of null is null again, so this branch is
    // simply passed over.
    if (auto* const lesson = dynamic_cast<TutorialDungeonBattleSceneParam*>(battle)) {
        lesson->OnSkip();
        co_await seconds(1);
        co_return;
    }
    const bool isReported = world->fieldData().isQuestDungeon(); // its result counts for the context
    // In a quest dungeon a death isn't added here, or the same failure would count twice. isNew
    // stands first, so it is asked there too.
    if (HeroDeaths::isNew(scenario, *context) && !isReported) ++context->failedCountInRow;
    co_await HeroDeaths::revive(scenario, context);
    // The hero is looked up after the revival, which may have taken several frames.
    const Monster* const hero = CurrentBattle::hero();
    if (!hero || hero->IsDead()) {
        co_await HeroDeaths::await(context, 10);
        co_return;
    }
    const auto main = teamInfo()->quest.mainQuest();
    const QuestTaskType task = main->task() ? main->task()->type : QuestTaskType::None;
    // Outside the field he first finishes the fight he is in. A ClearDungeon task is left out,
    // because for it the dungeon is where he should be.
    const bool isElsewhere = !CurrentBattle::isInField() && task != QuestTaskType::ClearDungeon;
    if (isElsewhere) {
        co_await QuestWork::fight(scenario, task);
        co_return;
    }
    co_await tidyUp(scenario, context, config);
    if (QuestWork::isWork(task)) {
        // QuestManager must not lead him elsewhere while QuestWork plays the task. The first later
        // turn without such work finds no active quest and activates it again below.
        QuestManager::instance().DeactivateQuest();
        co_await QuestWork::play(scenario, task);
        co_return;
    }
    // The team is tested again because tidyUp may have waited since it was last used.
    if (!QuestManager::instance().activeQuest() && teamInfo()) {
        QuestManager::instance().activateQuest(teamInfo()->quest.mainQuest(), false);
        scenario.Log(format("ActivateQuest {0}", mainQuestId()), LogMessageType::Assert);
    }
    co_await answerQuest(scenario);
    co_await skipTalk(scenario);
    co_await writeCard(scenario);
    co_await seconds(1);
}

} // namespace game
