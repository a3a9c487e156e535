/*
 * Runs one scripted scenario at a time as a chain of coroutines. Start stops the previous
 * scenario, loads the console and sets TestAll going, which awaits OnStart, then DoTest for one
 * context after another, then OnEnd. Scenarios build DoTest from the awaitable steps below, and a
 * step that fails calls Stop, which ends the whole chain. Stop and OnLogOut act on the static
 * scenario, which still refers to the last run after its end, so that its log can be closed later.
 */
#include "client/tools/scenarios/TestScenarioBase.h"

#include <algorithm>

#include "battle/monsters/Monster.h"
#include "client/app/helpers/LoadUI.h"
#include "client/app/loading/UnifiedSceneManager.h"
#include "client/app/reports/ErrorReportModule.h"
#include "client/battle/view/WorldProxy.h"
#include "client/field/loading/LoadingUI.h"
#include "client/net/session/CurrentBattle.h"
#include "client/net/session/Session.h"
#include "client/tools/scenarios/TestScenarioConsole.h"
#include "client/tools/scenarios/TestScenarioContext.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "client/ui/messages/MessageWindow.h"
#include "client/ui/windows/WidgetWindow.h"
#include "core/json/JsonSerialize.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "data/framework/Data.h"
#include "data/parameters/BattleParameter.h"
#include "engine/loop/FrameLoop.h"
#include "engine/objects/Scenes.h"
#include "engine/ui/TextInput.h"
#include "messages/base/ServerError.h"
#include "messages/inventory/ItemCheats.h"
#include "messages/system/ServerCommand.h"
#include "records/team/items/ItemSchema.h"
#include "records/units/MonsterInfo.h"
#include "state/rewards/RewardInfo.h"

namespace game {

AUTHORED(TestScenarioBase, Component)

const std::map<std::string, const ComponentType*>& TestScenarioBase::all() {
    static const auto all = [] {
        std::map<std::string, const ComponentType*> found;
        for (const ComponentType* const type : ComponentTypes::all()) {
            // Types without a maker cannot be tried. The others are made once, with no scene
            // object, just to ask by dynamic_cast whether they are scenarios. TestScenario_Quest
            // gets the key "quest".
            if (!type->make || !type->name.starts_with("TestScenario_")) continue;
            if (dynamic_cast<TestScenarioBase*>(type->make().get()))
                found[toLower(replaceAll(type->name, "TestScenario_", ""))] = type;
        }
        return found;
    }();
    return all;
}

// --- A run ---

TestScenarioBase& TestScenarioBase::Create(const ComponentType& type) {
    auto* const object = SceneObject::create(type.name);
    object->keepAcrossScenes();
    return dynamic_cast<TestScenarioBase&>(*object->add(type.make()));
}

std::shared_ptr<TestScenarioBase::Config> TestScenarioBase::CreateTestConfig() {
    // One Config for each concrete class, kept until the program ends and handed out again on
    // later calls.
    static std::map<const ComponentType*, std::shared_ptr<Config>> configs;
    std::shared_ptr<Config>& config = configs[&type()];
    if (!config) config = std::make_shared<Config>();
    config->AddToggle("SetTimeScale", false);
    config->AddSlider("TimeScale", 1, 10, 5);
    config->AddToggle("SendReport", DefaultSendReport());
    return config;
}

TestScenarioBase::Contexts TestScenarioBase::CreateTestContexts(Config&) {
    return {std::make_shared<Context>()};
}

void TestScenarioBase::Start(TestScenarioBase& next, Contexts contexts, std::shared_ptr<Config> config) {
    if (scenario != &next) Stop(true);
    MessageWindow::CloseWnd(); // its steps answer only what it has asked
    scenario = &next;
    // The console comes before the first Log, which would otherwise reach the Logger alone. SetUp
    // still runs outside the routine, before run_ is assigned.
    next.console_ = LoadUI<TestScenarioConsole>("misc/TestScenarioConsole", next.object());
    next.Log(next.object()->name);
    next.SetUp();
    next.run_ = next.startForLife(next.TestAll(std::move(contexts), std::move(config)));
}

// OnStop can be called twice for one run: Btn_Stop comes with close false and leaves the log on
// the screen, then Btn_Close or the next Start comes with close true. Overrides have to bear that.
void TestScenarioBase::Stop(bool close) {
    TestScenarioBase* const stopped = scenario;
    if (!stopped) return;
    stopped->setEnabled(false);
    stopped->run_.stop();
    stopped->OnStop();
    if (stopped->console_) stopped->console_->OnStop();
    if (close) stopped->object()->destroy();
}

// Steps read the character whenever they go on.
void TestScenarioBase::OnLogOut() {
    // A scenario that runs as a step sets needsCharacter_ on itself and not on its parent, so all
    // are asked. Only the outermost one has a run_ to stop.
    const auto all = Scenes::all<TestScenarioBase>();
    const bool isNeeded = std::ranges::any_of(all, &TestScenarioBase::needsCharacter_);
    if (!isNeeded || !scenario || !scenario->IsTesting()) return;
    scenario->Log("Nobody plays", LogMessageType::Error);
    Stop(false);
}

// Whoever waits for it does not go on.
Routine TestScenarioBase::fail(std::string why) {
    Log(why, LogMessageType::Error);
    // Stop acts on the static scenario, so a failure inside a part ends the outermost run.
    Stop(false);
    co_await nextFrame();
}

std::string TestScenarioBase::reasonOf(const ReqError& error) {
    if (!error.serverError) return format("The server has not answered: {0}", error.errType);
    return format("The server has refused {0}: {1}", *error.serverError->packet, *error.serverError->msg);
}

// What the hero is at the end of it.
static void noteHero(TestScenarioContext& context) {
    const Monster* const hero = CurrentBattle::hero();
    if (!hero) return;
    const MonsterInfo& info = *hero->getInfo();
    context.battlePower = Data::LoadedTable<BattleParameter>().calcMonsterBattlePower(info, hero->abilities);
    // Absent slots are left out, so positions do not match the hero's: of three slots with the
    // second one empty, two entries remain.
    context.skills = std::vector<MonsterSkillInfo>();
    for (const auto& skill : info.skillInfos) {
        if (skill.present()) context.skills.edit().push_back(*skill);
    }
}

// The parameters are copies in the coroutine frame, so references into contexts stay valid across
// each co_await. A stopped run does not get to OnEnd and leaves neither summary nor report.
Routine TestScenarioBase::TestAll(Contexts contexts, std::shared_ptr<Config> config) {
    co_await nextFrame(); // from then on a step that fails can stop it
    co_await OnStart(contexts, config);
    for (const auto& context : contexts) {
        co_await DoTest(context, config);
        context->endTime = TimeUtil::GetCurrentUSec();
        const auto realTime = static_cast<float>(context->endTime - context->startTime);
        // The scale at the end counts for the whole span: 60 real seconds at scale 5 give 300. It
        // is read before OnEnd asks for scale 1.
        context->playTime = static_cast<int32_t>(FrameLoop::timeScale * realTime);
        noteHero(*context);
    }
    co_await OnEnd(contexts, config);
}

Routine TestScenarioBase::OnStart(Contexts, std::shared_ptr<Config> config) {
    if (!config->GetToggle("SetTimeScale")) co_return;
    co_await CheatServer(format("timescale {0}", config->GetSlider("TimeScale")));
}
Routine TestScenarioBase::DoTest(std::shared_ptr<Context>, std::shared_ptr<Config>) {
    co_await nextFrame();
}
Routine TestScenarioBase::OnEnd(Contexts contexts, std::shared_ptr<Config> config) {
    // Sent even if OnStart has left the speed alone. Ask ends only on a reply, so after a refusal
    // the run waits here and no summary is written.
    co_await CheatServer("timescale 1");
    const std::string summary = JsonSerialize::serializeToJson(contexts);
    Logger::Info(summary);
    Logger::Info(GetResultTxt());
    if (config->GetToggle("SendReport")) report(summary);
}

void TestScenarioBase::report(const std::string& summary) const {
    ReportDocument doc;
    doc.subject = type().name + "_" + TimeUtil::Now().toLocal().text("yyMMdd-HHmm");
    doc.reporterName = ErrorReportModule::ReporterName();
    doc.attachments["summary.txt"] = summary;
    doc.attachments["result.txt"] = GetResultTxt();
    ErrorReportModule::DoReport(std::move(doc));
}

// --- Scenarios as steps of others ---

TestScenarioBase::Part::Part(TestScenarioBase& parent, const ComponentType& type) : scenario(&Create(type)) {
    // A part runs DoTest alone: it has no SetUp, OnStart or OnEnd and no run_ of its own.
    parent.Log(format("{0} ({1}).{2}", parent.object()->name, parent.type().name, type.name));
    scenario->object()->setParent(parent.object());
    scenario->console_ = parent.console_;
    // Shared, not copied: what the part adds with AddResult ends up in the parent's report.
    scenario->results_ = parent.results_;
}
TestScenarioBase::Part::~Part() {
    // Empty if the object has gone before, for example with its parent.
    if (scenario) scenario->object()->destroy();
}

// --- What it tells ---

void TestScenarioBase::Log(const std::string& text, LogMessageType type, const std::source_location& from) {
    const std::string stack = format("{0} {1} {2} line\n", from.file_name(), from.function_name(),
                                     static_cast<int32_t>(from.line()));
    if (console_) console_->Log(text, stack, type);
    Logger::Info(text);
}
void TestScenarioBase::AddResult(const std::string& line) {
    *results_ += line + '\n';
}

// --- Steps in the interface ---

SceneType TestScenarioBase::CurSceneType() {
    const auto* const manager = UnifiedSceneManager::instance();
    return manager && manager->scene ? manager->scene->sceneType() : SceneType::None;
}
TeamInfo* TestScenarioBase::teamInfo() {
    return Session::getTeamInfo();
}

Routine TestScenarioBase::NeedCharacter() {
    if (!teamInfo()) co_await fail("Nobody plays");
    needsCharacter_ = true;
}

// Has no time limit. The scene type alone is not enough, since LoadingUI may still be there.
Routine TestScenarioBase::WaitForScene(SceneType sceneType) {
    while (CurSceneType() != sceneType || Scenes::find<LoadingUI>()) co_await seconds(1);
}

Routine TestScenarioBase::Input(Ref<TextInput> input, std::string text) {
    if (!input) {
        co_await fail("Input is null");
        co_return;
    }
    input->setText(text);
    co_await nextFrame();
}

Routine TestScenarioBase::Click(Ref<Button> button, float delay) {
    if (!button) {
        co_await fail("Btn is null");
        co_return;
    }
    // No touch is simulated. A ButtonHandler on the same object goes first, and clicked() is then
    // not called here.
    if (auto* const handler = button->object()->get<ButtonHandler>()) {
        handler->onClick();
    } else {
        button->clicked();
    }
    co_await seconds(delay);
}

Routine TestScenarioBase::ClickYes() {
    MessageWindow* const window =
        MessageWindow::isMessageWindowActive() ? MessageWindow::GetMessageWindow() : nullptr;
    if (window) co_await Click(window->Btn_Yes, 1);
}

static Button* findButton(const std::string& path) {
    // In "WindowManager/.../Btn_Close" the gap is at 13 and is five characters long, so the name
    // starts at 18. The first button of that name below WindowManager is taken. Without a gap the
    // whole path leads to the button's object.
    const std::size_t gap = path.find("/.../");
    SceneObject* const above = Scenes::findPath(path.substr(0, gap));
    if (!above || gap == std::string::npos) return above ? above->get<Button>() : nullptr;
    const std::string_view name = std::string_view(path).substr(gap + 5);
    for (Button* const each : above->allInTree<Button>()) {
        if (each->object()->name == name) return each;
    }
    return nullptr;
}

Routine TestScenarioBase::ClickBtns(bool wait, float maxTime, float delay, std::vector<std::string> paths) {
    for (const std::string& path : paths) {
        // Each path has its own time. The button is looked for before the time is checked, so with
        // maxTime 10 the tries come at about 0, 3, 6, 9 and 12 seconds, and the step fails after
        // the last.
        const double begin = FrameLoop::time();
        Ref<Button> button;
        while (true) {
            button = findButton(path);
            if (button) break;
            if (!wait) {
                Log("nullbtn " + path, LogMessageType::Error);
                co_return;
            }
            if (FrameLoop::time() - begin >= maxTime) {
                co_await fail("expired ClickBtns " + path);
                co_return;
            }
            co_await seconds(3);
        }
        // Click waits a second by itself, so a delay of 2 makes three seconds for each button.
        co_await Click(button, 1);
        co_await seconds(delay);
    }
}

Routine TestScenarioBase::WaitForBattleStage(float maxTime, std::function<bool(const FieldData&)> condition) {
    const double begin = FrameLoop::time();
    const auto isThere = [&] {
        const WorldProxy* const world = WorldProxy::instance();
        // The order matters: the world must exist, have a hero and be initialised before its field
        // data is passed on. An empty condition would throw when called.
        return world && world->getHero() && world->inited() && condition(world->fieldData());
    };
    // Passes even if the stage is ready, and counts towards maxTime: with 3, the checks come at
    // about 1, 2 and 3 seconds.
    co_await seconds(1);
    while (!isThere()) {
        if (FrameLoop::time() - begin >= maxTime) {
            co_await fail("expired WaitForBattleStage");
            co_return;
        }
        co_await seconds(1);
    }
}

Routine TestScenarioBase::CloseWindow(Ref<WidgetWindow> window, int32_t maxTryCount) {
    // The window is tested anew each round, as it may be gone after Close. One that is still open
    // after the last try does not fail the step.
    for (; maxTryCount > 0 && window && window->isOpened(); --maxTryCount) {
        window->Close();
        co_await seconds(1);
    }
}

// --- Cheats as steps. What the replies give, the character has by then ---

Routine TestScenarioBase::CheatPoint(RewardType type, int32_t count) {
    // At level 30 a count of 20 sends nothing, and 40 sends a request. Without a character the
    // request is sent regardless.
    if (type == RewardType::Level && teamInfo() && teamInfo()->level() >= count) co_return;
    NetMsg::CheatPoint request;
    request.type = type;
    request.count = count;
    co_await Ask(request);
}

Routine TestScenarioBase::CheatItem(ItemType type, int32_t count, uint8_t strengthen,
                                    std::function<void(const Items&)> callback) {
    NetMsg::CheatItem request;
    request.type = type;
    request.count = count;
    request.strengthen = strengthen;
    // A reply without items still ends the step, only without the callback, so a caller that
    // depends on them has to notice it.
    co_await Ask(request, [callback](const NetMsg::CheatItem::Result& reply) {
        if (callback && reply.reward && reply.reward->items.present()) callback(*reply.reward->items);
    });
}

Routine TestScenarioBase::CheatServer(std::string command) {
    const auto words = split(command, ' ');
    // "timescale 5" becomes cmd "timescale" and arg0 "5". A fourth word would be dropped.
    NetMsg::CheatServerCommand request;
    request.cmd = std::string(words[0]);
    if (words.size() > 1) request.arg0 = std::string(words[1]);
    if (words.size() > 2) request.arg1 = std::string(words[2]);
    // A bare this is enough, because Ask ignores replies once the waiting routine is gone.
    co_await Ask(request, [this](const NetMsg::CheatServerCommand::Result& reply) {
        Log(std::string(reply.msg.get()));
    });
}

} // namespace game
