// Small components that test scenes carry. Nobody else makes them.
#include <chrono>

#include "client/battle/control/quests/QuestManager.h"
#include "client/battle/presentation/character/Character.h"
#include "client/hud/quests/QuestWidgetList.h"
#include "client/ui/buttons/ButtonHandler.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "engine/device/Input.h"
#include "engine/objects/Scenes.h"
#include "engine/templates/Templates.h"

namespace game {

// Presses what leads into the game, then one quest after the other. What is not there is left out.
class AutoTestor : public Component {
public:
    void onCreate() override { object()->keepAcrossScenes(); }
    void onStart() override { start(play()); }
    COMPONENT

private:
    static void press(const SceneObject* object) {
        if (!object) return;
        if (auto* const handler = object->get<ButtonHandler>()) {
            handler->onClick();
        } else if (auto* const button = object->get<Button>()) {
            button->clicked();
        }
    }
    static void pressFirstQuest() {
        const SceneObject* const object = Scenes::findObject("QuestWidget");
        const auto* const list = object ? object->get<QuestWidgetList>() : nullptr;
        if (!list || !list->grid) return;
        const auto rows = list->grid->object()->children();
        if (!rows.empty()) press(rows.front());
    }
    Routine play() {
        co_await seconds(2);
        press(Scenes::findObject("loginBtn"));
        co_await until([] { return equalsIgnoreCase(Scenes::active().name, "SelectScene"); });
        co_await seconds(1);
        press(Scenes::findObject("Btn_Confirm"));
        co_await until([] { return Scenes::findObject("MainUI") != nullptr; });
        co_await seconds(5);
        while (true) {
            co_await nextFrame();
            if (!QuestManager::instance().activeQuest()) pressFirstQuest();
        }
    }
};
AUTHORED(AutoTestor, Component)

// Logs how long it takes to make models: one of each by the left button, a hundred of each by the right one.
// The models stay in the scene.
class ModelLoadTest : public Component {
public:
    std::vector<Ref<SceneObject>> res;
    std::vector<RaceType> races;

    void onFrame() override {
        if (Input::wentDown(Key::pointer)) {
            copyAll(1);
            for (const RaceType& race : races) {
                measure(toText(race), [&] {
                    characters_.push_back(Character::create(true, false, UINT64_MAX, race, {}, nullptr, ""));
                });
            }
        }
        if (Input::wentDown(Key::rightButton)) copyAll(100);
    }
    COMPONENT

private:
    void copyAll(int32_t times) const {
        for (const Ref<SceneObject>& each : res) {
            if (!each) continue;
            measure(each->name, [&] {
                for (int32_t i = 0; i < times; ++i) Templates::copy(*each, nullptr);
            });
        }
    }
    template <class Work>
    static void measure(const std::string& name, Work work) {
        const auto begin = std::chrono::steady_clock::now();
        work();
        const int64_t ticks = (std::chrono::steady_clock::now() - begin).count();
        Logger::Info(format("{0} {1}", name, ticks));
    }

    std::vector<std::unique_ptr<Character>> characters_;
};
AUTHORED(ModelLoadTest, Component, res, races)

// Turns its object towards the target in each frame.
class LookCamera : public Component {
public:
    Ref<SceneObject> target; // or none

    void onFrame() override {
        if (target) object()->lookAt(target->position());
    }
    COMPONENT
};
AUTHORED(LookCamera, Component, optional(target))

// --- Scenes and templates name these, which do nothing ---

class TemplateUIEnv : public Component {
public:
    Ref<SceneObject> templateInstance;
    void SetTemplate(SceneObject* instance) { templateInstance = instance; }
    COMPONENT
};
AUTHORED(TemplateUIEnv, Component, optional(templateInstance))

class TextHolder : public Component {
public:
    Ref<Label> text;
    COMPONENT
};
AUTHORED(TextHolder, Component, optional(text))

class ima : public Component {
public:
    COMPONENT
};
AUTHORED(ima, Component)

class soft : public Component {
public:
    COMPONENT
};
AUTHORED(soft, Component)

class TestEquipment : public Component {
public:
    COMPONENT
};
AUTHORED(TestEquipment, Component)

} // namespace game
