#pragma once

#include <cstdint>
#include <functional>
#include <map>
#include <memory>
#include <source_location>
#include <string>
#include <vector>

#include "client/app/loading/SceneType.h"
#include "client/app/status/LogMessageType.h"
#include "client/net/NetMsgExtension.h"
#include "client/tools/console/TestConfigWindow.h"
#include "data/items/ItemType.h"
#include "data/rewards/RewardType.h"
#include "engine/templates/Authored.h"

namespace game {

class FieldData;
class ItemSchema;
class TeamInfo;
class TestScenarioConsole;
class TestScenarioContext;
class TextInput;
class WidgetWindow;

// A scripted run that drives the client as a tester would: it waits for scenes, presses the buttons of real
// windows and sends the cheats of game masters. The console starts it: "TEST quest" for this one. One runs at
// a time.
//
//     class TestScenario_Quest : public TestScenarioBase {
//     public:
//         std::shared_ptr<Config> CreateTestConfig() override; // the base's first, then settings of its own
//         Routine DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) override {
//             co_await WaitForScene(SceneType::Battle);
//             co_await ClickBtns(true, 10, 0, {"WindowManager/CloseBtn"});
//             co_await SubTest<TestScenario_AutoEquip>(context, config);
//         }
//         COMPONENT
//     };
class TestScenarioBase : public Component {
public:
    using Config = TestConfigWindow::Config;
    using Context = TestScenarioContext;
    using Contexts = std::vector<std::shared_ptr<Context>>;

    inline static Ref<TestScenarioBase> scenario; // the one that runs, or ran last

    // By what follows "TestScenario_" in the names of their classes, in lower case.
    static const std::map<std::string, const ComponentType*>& all();

    // --- A run ---

    // On an object of its own, which stays when scenes change.
    static TestScenarioBase& Create(const ComponentType& type);
    template <class T>
    static T& Create() {
        return static_cast<T&>(Create(T::classType()));
    }
    static void Start(TestScenarioBase& scenario, Contexts contexts, std::shared_ptr<Config> config);
    // Ends all that it does at once, steps and scenarios that are steps too. With `close` it goes itself,
    // with what it shows.
    static void Stop(bool close);
    static void OnLogOut();
    bool IsTesting() const { return static_cast<bool>(run_); }

    // The settings of its class, which keep what was chosen the last time.
    virtual std::shared_ptr<Config> CreateTestConfig();
    virtual Contexts CreateTestContexts(Config& config); // what is to be tested, one after the other
    virtual bool DefaultSendReport() const { return false; }
    virtual void SetUp() {}
    virtual Routine TestAll(Contexts contexts, std::shared_ptr<Config> config);
    virtual Routine OnStart(Contexts contexts, std::shared_ptr<Config> config);
    virtual Routine DoTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config);
    virtual Routine OnEnd(Contexts contexts, std::shared_ptr<Config> config);
    virtual void OnStop() {} // not at its natural end

    // Another scenario as a step of this one, with the same log and results.
    template <class T>
    Routine SubTest(std::shared_ptr<Context> context, std::shared_ptr<Config> config) {
        const Part part(*this, T::classType());
        co_await part.scenario->DoTest(context, config);
    }

    // --- What it tells ---

    // On its console, which also has all errors of the client.
    void Log(const std::string& text, LogMessageType type = LogMessageType::Log,
             const std::source_location& from = std::source_location::current());
    TestScenarioConsole* console() const { return console_; } // none before it has begun
    void AddResult(const std::string& line);                  // for the report
    const std::string& GetResultTxt() const { return *results_; }

    // --- Steps. One that fails says so in the log and stops the run: nothing that follows is done ---

    static SceneType CurSceneType();
    static TeamInfo* teamInfo();
    Routine NeedCharacter();                   // fails without one, also as soon as he is logged out
    Routine WaitForScene(SceneType sceneType); // until it can be seen
    Routine Input(Ref<TextInput> input, std::string text);
    // Those with a `delay` then wait for so many seconds.
    Routine Click(Ref<Button> button, float delay);
    Routine ClickYes(); // in a message box, if there is one
    // By their paths, one after the other; "WindowManager/.../Btn_Close" is somewhere below. What is not
    // there is waited for, up to maxTime seconds. Without `wait` the first one that is missing ends the step,
    // but not the run.
    Routine ClickBtns(bool wait, float maxTime, float delay, std::vector<std::string> paths);
    Routine WaitForBattleStage(float maxTime, std::function<bool(const FieldData&)> condition);
    // Ends once the reply was handled, however late that comes. A refusal is told in the log, and the step
    // waits on: the tester sees where the run stands, and stops it.
    template <class Message>
    Routine Ask(Message request, std::function<void(const typename Message::Result&)> callback = {}) {
        const auto isDone = std::make_shared<bool>(false);
        const std::weak_ptr waiting = isDone; // gone with a run that is stopped
        const auto answered = [=](const typename Message::Result& reply) {
            if (waiting.expired()) return;
            *waiting.lock() = true;
            if (callback) callback(reply);
        };
        const auto refused = [=, self = Ref(this)](const ReqError& error) {
            if (!waiting.expired() && self) self->Log(reasonOf(error), LogMessageType::Error);
        };
        NetMsgExtension::Request<Message>(std::move(request), answered, refused);
        co_await until([isDone] { return *isDone; });
    }
    Routine CheatPoint(RewardType type, int32_t count); // for Level the level itself, unless it is reached
    using Items = std::vector<std::shared_ptr<ItemSchema>>;
    Routine CheatItem(ItemType type, int32_t count, uint8_t strengthen,
                      std::function<void(const Items&)> callback);
    Routine CheatServer(std::string command);
    Routine CloseWindow(Ref<WidgetWindow> window, int32_t maxTryCount);

    COMPONENT

protected:
    Routine fail(std::string why);
    static std::string reasonOf(const ReqError& error);

private:
    // Goes with the step that has it.
    struct Part {
        Ref<TestScenarioBase> scenario;
        Part(TestScenarioBase& parent, const ComponentType& type);
        ~Part();
    };
    void report(const std::string& summary) const;

    Running run_;
    bool needsCharacter_ = false;
    Ref<TestScenarioConsole> console_;
    std::shared_ptr<std::string> results_ = std::make_shared<std::string>();
};

} // namespace game
