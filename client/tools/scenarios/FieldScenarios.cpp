/*
 * Sends the hero through the fields and lets him fight there. One scenario tours the table and
 * plays the quests that it reads from the names of people's settings, one warps at random until it
 * is stopped, one puts him at a spawn point found by his level, and one keeps auto battle on for a
 * set time. Those that travel go through FieldBattleSceneParam::GoToBattle and wait before they
 * use the new world. The length of the fight passes from the slider through the context to Play,
 * which leaves his deaths to HeroDeaths.
 */
#include "client/tools/scenarios/FieldScenarios.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "battle/simulation/BattleSimulation.h"
#include "client/battle/scenes/FieldBattleSceneParam.h"
#include "client/battle/view/Combatant.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/npcs/FieldNpcs.h"
#include "client/field/npcs/FieldSettingNpc.h"
#include "client/field/npcs/LobbyNpc.h"
#include "client/hud/MainUI.h"
#include "client/hud/control/HeroControlWidget.h"
#include "client/hud/control/areas/AutoBattleWindow.h"
#include "client/net/NetMsgExtension.h"
#include "client/net/session/CurrentBattle.h"
#include "client/tools/scenarios/HeroDeaths.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "client/tools/scenarios/TestScenario_Quest.h"
#include "client/ui/windows/WindowManager.h"
#include "core/containers/RandomPicks.h"
#include "core/random/MersenneTwister.h"
#include "core/text/NumberText.h"
#include "core/text/TextUtil.h"
#include "data/field/FieldTable.h"
#include "data/framework/Data.h"
#include "engine/loop/FrameLoop.h"
#include "messages/battle/Movement.h"
#include "state/TeamInfo.h"

namespace game {

AUTHORED(TestScenario_Field, TestScenarioBase)
AUTHORED(TestScenario_MoveField, TestScenarioBase)
AUTHORED(TestScenario_MoveToAutoBattleField, TestScenarioBase)
AUTHORED(TestScenario_AutoBattle, TestScenarioBase)

static auto isIn(std::string fieldId) {
    // The predicate owns its string, because the routine that waits goes on asking it after isIn
    // has returned.
    return [fieldId = std::move(fieldId)](const FieldData& field) { return field.id.get() == fieldId; };
}

// --- All fields ---

bool TestScenario_Field::HasTimeline(const LobbyNpc& npc) {
    return npc.setting && npc.setting->timelineController;
}

int32_t TestScenario_Field::parseQuestId(const LobbyNpc& npc) {
    constexpr std::string_view mark = "_q_f";
    const std::string name = npc.setting ? npc.setting->object()->name : "";
    const std::size_t begin = name.find(mark);
    if (begin == std::string::npos) return 0;
    // What follows the mark is cut at underscores, and the first two parts give the number:
    // "gate_q_f7_12_b" gives "7", "12" and "b", so 7 * 100 + 12 = 712. Further parts are ignored.
    const auto numbers = split(std::string_view(name).substr(begin + mark.size()), '_');
    try {
        return parse<int32_t>(numbers[0]) * 100 + parse<int32_t>(numbers.size() > 1 ? numbers[1] : "");
    } catch (const std::exception& e) {
        // A part that parse refuses ends here as 0, which DoTest takes for no quest, so one odd
        // name does not end the tour.
        Log(format("parseQuestId failed {0} {1}", object()->name, e.what()), LogMessageType::Error);
        return 0;
    }
}

void TestScenario_Field::OnStop() {
    TestScenario_Quest::stopQuests();
}

Routine TestScenario_Field::DoTest(std::shared_ptr<Context>, std::shared_ptr<Config> config) {
    const auto fields = *Data::FieldTable()->fields;
    for (const auto& field : fields) {
        FieldBattleSceneParam::GoToBattle(field->id);
        co_await WaitForBattleStage(60, isIn(field->id));
        // The quests are gathered before the first is played, since playing gives control away and
        // the people may change meanwhile. Two people with the same quest give it once.
        std::vector<int32_t> quests;
        for (const auto& [id, npc] : WorldProxy::instance()->npcs().all()) {
            const int32_t quest = npc && HasTimeline(*npc) ? parseQuestId(*npc) : 0;
            if (quest != 0 && std::ranges::find(quests, quest) == quests.end()) quests.push_back(quest);
        }
        // The quests of one field share this context. The one that DoTest is given is not used.
        const auto context = std::make_shared<Context>();
        for (const int32_t quest : quests)
            co_await TestScenario_Quest::DoPlayQuest(*this, quest, context, config);
        co_await seconds(3);
    }
}

// --- From one to another ---

void TestScenario_MoveField::OnStop() {
    TestScenario_Quest::stopQuests();
}

Routine TestScenario_MoveField::DoTest(std::shared_ptr<Context>, std::shared_ptr<Config>) {
    std::vector<const FieldData*> fields = Data::FieldTable()->GetAll();
    // Where none has a way out by warp, he arrives in each as players do.
    const bool haveExits = std::ranges::any_of(fields, &FieldData::hasWarpPointOut);
    std::erase_if(fields, [=](const FieldData* each) {
        return haveExits ? !each->hasWarpPointOut() : !each->isField();
    });
    if (fields.empty()) co_await fail("There are no fields");
    while (true) {
        const WorldProxy* const world = WorldProxy::instance();
        // The world is fetched anew in each round, as a warp may replace it. Without a hero, or
        // while the simulation is paused, the round is put off by a second.
        if (!world || !world->getHero() || world->simul().isPaused()) {
            co_await seconds(1);
            continue;
        }
        const FieldData* const next = ContainerExtention::Pick(fields, MersenneTwister::instance);
        const int32_t cost = Data::FieldTable()->getWarpCost(&world->fieldData(), next);
        if (teamInfo()->team.warppoint < cost) co_await CheatPoint(RewardType::WarpPoint, 30);
        // Shared with the callback, which may still run after the wait has been given up. Each
        // round has its own flag, so a late arrival cannot pass for the next one.
        const auto arrived = std::make_shared<bool>(false);
        const NpcPointData* const exit = next->findNpc(NpcType::WarpPointOut);
        FieldBattleSceneParam::GoToBattle(next->id, true, exit ? *exit->id : "",
                                          [arrived] { *arrived = true; });
        constexpr double longest = 60; // a field may be closed
        const double begin = FrameLoop::time();
        // Ends at arrival or after 60 seconds: begun at 200, it gives up past 260, and the loop
        // then picks again.
        co_await until([=] { return *arrived || FrameLoop::time() > begin + longest; });
        if (!*arrived) Log(format("{0} cannot be reached", next->id), LogMessageType::Error);
        co_await seconds(5);
    }
}

// --- Auto battle ---

Routine TestScenario_MoveToAutoBattleField::DoTest(std::shared_ptr<Context>, std::shared_ptr<Config>) {
    co_await NeedCharacter();
    co_await CheatPoint(RewardType::WarpPoint, 20);
    const auto [field, spawn] = Data::FieldTable()->FindSpawnPointForAutoBattleField(teamInfo()->level());
    if (!field || !spawn) co_return;
    if (CurrentBattle::getFieldId() != field->id.get()) {
        FieldBattleSceneParam::GoToBattle(field->id, true);
        co_await WaitForBattleStage(30, isIn(field->id));
    }
    Monster* const hero = CurrentBattle::hero();
    if (!hero) co_return;
    const Vector3 place = spawn->pos->ToVector3();
    // His place is set in the simulation, then in the view, where his height is 0, and then told
    // to the server. Leave one out and they disagree about where he is.
    hero->setPos(place);
    WorldProxy::instance()->getHero()->setPos({place.x, 0, place.z});
    NetMsg::MoveState request;
    request.monsterUid = hero->getUid();
    request.dirIdx = -1;
    request.pos = spawn->pos;
    NetMsgExtension::Request(request);
}

std::shared_ptr<TestScenarioBase::Config> TestScenario_AutoBattle::CreateTestConfig() {
    auto config = TestScenarioBase::CreateTestConfig();
    config->AddSlider("TestTime", 3, 10, 3); // minutes
    return config;
}

TestScenarioBase::Contexts TestScenario_AutoBattle::CreateTestContexts(Config& config) {
    auto context = std::make_shared<Context>();
    // Minutes become the seconds that Play counts: 3 gives 180.
    context->testTime = config.GetSlider("TestTime") * 60;
    return {context};
}

Routine TestScenario_AutoBattle::DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config>) {
    // Named so that it lives until Play has ended; a temporary would be gone before the fight
    // begins.
    const Context::News news(context);
    co_await Play(context);
}

static TabMenu* autoBattle() {
    // Null while the interface or its hero control is missing. Play checks for that before it
    // calls switchOn, which uses the button unchecked.
    const auto* const control = MainUI::instance ? MainUI::instance->heroControlWidget() : nullptr;
    return control ? control->autoBattle.get() : nullptr;
}

// Switches auto battle on, and confirms the window that asks where the hero shall fight.
Routine TestScenario_AutoBattle::switchOn() {
    autoBattle()->OnClick();
    co_await seconds(1);
    const auto* const window = WindowManager::get<AutoBattleWindow>(true);
    if (window && window->isOpened()) co_await Click(window->m_btnConfirm, 0);
}

// Time counts while he can fight, and where there is nobody to be fought.
Routine TestScenario_AutoBattle::Play(std::shared_ptr<Context> context) {
    bool hasTried = false;
    for (float elapsed = 0; elapsed < static_cast<float>(context->testTime);
         elapsed += FrameLoop::deltaTime()) {
        const Monster* const hero = CurrentBattle::hero();
        // Called for its counting, so the answer is dropped. It has to come before revive: once he
        // lives again, a death not yet noted would be missed.
        HeroDeaths::isNew(*this, *context);
        if (HeroDeaths::isAsked()) {
            co_await HeroDeaths::revive(*this, context);
        } else if (hero && !hero->IsDead() && autoBattle() && !autoBattle()->selected()) {
            // switchOn waits a second, but the loop adds one frame for it. If the button does not
            // stay on, each further try in a row therefore counts a second, and about 180 tries
            // end a run of 180 seconds. The first try in a row is free.
            if (std::exchange(hasTried, true)) elapsed += 1; // as long as that takes
            co_await switchOn();
        } else {
            // A frame with nothing to switch on ends the row of tries.
            hasTried = false;
        }
        co_await nextFrame();
    }
    // Otherwise he would fight on after his time is up.
    if (autoBattle() && autoBattle()->selected()) autoBattle()->OnClick();
}

} // namespace game
