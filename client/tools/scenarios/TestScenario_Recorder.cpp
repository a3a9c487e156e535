#include "client/tools/scenarios/TestScenarioBase.h"
#include "client/ui/buttons/ButtonHandler.h"

namespace game {

// Tells the path of each button that the tester presses, as ClickBtns takes them, until it is stopped.
class TestScenario_Recorder : public TestScenarioBase {
public:
    Routine DoTest(std::shared_ptr<Context>, std::shared_ptr<Config>) override {
        if (handler_ == 0) {
            handler_ = ButtonHandler::OnButtonClick.add([this](SceneObject& button, bool disabled) {
                ButtonHandler_OnButtonClick(button, disabled);
            });
        }
        co_await nextFrame();
    }
    void OnStop() override { ButtonHandler::OnButtonClick.remove(std::exchange(handler_, 0)); }
    void onDestroy() override { OnStop(); }
    COMPONENT

private:
    void ButtonHandler_OnButtonClick(const SceneObject& button, bool disabled) {
        Log("\"@" + button.path() + "\"", disabled ? LogMessageType::Warning : LogMessageType::Log);
    }

    int handler_ = 0;
};
AUTHORED(TestScenario_Recorder, TestScenarioBase)

} // namespace game
