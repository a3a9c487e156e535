/*
 * Drives the module manager with modules that write each of their steps into one string, so that
 * the tests can compare what happened and in which order. Adding a module announces it, waits for
 * those it requires, runs its DoInit and announces that it is done; an error holds this up until
 * it is cleared. Modules that are there are told of stages, sign-ins and low memory in the order
 * in which they were added, and are released with the manager.
 */
#include "client/app/modules/ModuleManager.h"

#include <gtest/gtest.h>

#include "client/app/loading/SceneType.h"
#include "client/app/options/OptionManager.h"
#include "client/assets/data/DataModule.h"
#include "data/field/FieldData.h"
#include "engine/assets/Assets.h"
#include "engine/device/Application.h"
#include "engine/device/Screen.h"
#include "state/TeamInfo.h"
#include "tests/support/LogCapture.h"
#include "tests/support/TestEngine.h"

namespace game {
namespace {

std::string notes; // what happened, in order

// Empties the notes as it reads them, so each check covers only what happened since the one
// before.
std::string noted() {
    return std::exchange(notes, "");
}

// Notes what it hears, and does what the test has set.
template <class T>
class Noted : public ModuleBase<T> {
public:
    struct Script {
        bool enabled = true;
        std::vector<const Type*> required;
        float initSeconds = 0;
        float loadSeconds = 0; // goes on beside its DoInit
        std::string failure;   // of its DoInit
        std::string throwsAt;  // another step
    };
    // Each module class has its own script, and being static it can be set before the module is
    // made. It also outlasts the module, so the fixture has to reset it.
    inline static Script script;

    bool CheckEnabled() override { return script.enabled; }
    std::vector<const Type*> RequiredModules() override { return script.required; }
    Routine DoInit(TaskToken taskToken) override {
        note("init");
        taskToken.LoadStep(this->Name(), "begins");
        // Started before the wait below, so that both run side by side. Handing it over keeps the
        // module from counting as initialised until the loading is over too.
        if (script.loadSeconds > 0) this->AddAsyncInitialize(this->startForLife(load()));
        if (script.initSeconds > 0) co_await seconds(script.initSeconds);
        if (!script.failure.empty()) throw ModuleException(script.failure, ErrorNextAction::QuitApp);
        note("ready");
    }
    Routine ReInit() override {
        note("again");
        co_return;
    }
    void DoRelease() override { note("release"); }
    void OnBattleStageInit(const FieldData& field) override { note("stage " + *field.id); }
    void OnBattleStageRelease(SceneType next, const FieldData*) override {
        note("to " + std::string(EnumUtil<SceneType>::ToString(next)));
    }
    void OnLogIn(TeamInfo&) override { note("login"); }
    void OnLogOut() override { note("logout"); }
    void OnLowMemory() override { note("memory"); }

private:
    Routine load() { co_await seconds(script.loadSeconds); }
    void note(const std::string& step) {
        // Written before the throw, so a step that fails is still seen. To make a step throw, the
        // script must give its whole text, such as "stage camp".
        notes += this->Name() + " " + step + "; ";
        if (step == script.throwsAt) throw InvalidOperationException(step);
    }
};

class Sound : public Noted<Sound> {};
class Images : public Noted<Images> {};
class Login : public Noted<Login> {};
// A class of its own to the manager, although it shares the script and the name of Sound.
class LoudSound : public Sound {};

// Stands in for the scene that asks for modules. It hears of them only in tests that set it as the
// handler, so the other tests have no preload or postload in their notes.
class Watcher : public Component, public ModuleManager::IModuleEventHandler {
public:
    void OnPreload(ModuleBase<>& module) override { notes += module.Name() + " preload; "; }
    void OnPostload(ModuleBase<>& module) override { notes += module.Name() + " postload; "; }
    void OnLog(const std::string&) override {}
    void OnError(const std::string& type, const std::string& error, ErrorNextAction next) override {
        notes += type + " " + error + " " + std::string(EnumUtil<ErrorNextAction>::ToString(next)) + "; ";
    }
    void OnNotice(const std::string&) override {}

    // Awaits the module, and notes how that went.
    template <class T>
    Routine awaitModule() {
        try {
            // Getting past this line means only that the wait is over: a module that failed or was
            // released ends it as well.
            co_await ModuleManager::AddModule<T>();
            notes += "done; ";
        } catch (const Exception& e) {
            notes += std::string(e.what()) + "; ";
        }
    }
};

class ModuleManagerTest : public testing::Test {
protected:
    TestEngine engine;
    Watcher* scene = SceneObject::create("LoginScene")->add<Watcher>();

    ModuleManagerTest() {
        Sound::script = {};
        Images::script = {};
        Login::script = {};
        ModuleManager::ClearError();
        notes = "";
    }
    template <class... T>
    void add() {
        (scene->start(ModuleManager::AddModule<T>()), ...);
    }
};

TEST_F(ModuleManagerTest, SetsAModuleUpAfterThoseThatItRequires) {
    ModuleManager::SetModuleEventHandler(scene);
    Sound::script.initSeconds = 1;
    Images::script.required = {&typeOf<Sound>()};
    Images::script.loadSeconds = 5;

    EXPECT_FALSE(ModuleManager::Initialized());
    add<Sound, Images>();
    // Images is announced but has not begun its DoInit, since Sound still has its second to wait.
    EXPECT_EQ(noted(), "Sound preload; Sound init; Images preload; ");
    EXPECT_EQ(Images::Instance->object()->path(), "ModuleManager/Images");
    engine.until([] { return Sound::Instance->Initialized(); }, 2);
    engine.frames(1);
    // The postload of Images does not wait for what it loads on the side, only Initialized does.
    EXPECT_EQ(noted(), "Sound ready; Sound postload; Images init; Images ready; Images postload; ");
    EXPECT_FALSE(ModuleManager::Initialized()); // Images still loads
    EXPECT_TRUE(engine.until(ModuleManager::Initialized, 6));
}

TEST_F(ModuleManagerTest, ReinitialisesAModuleThatIsThereAndMakesNoneThatIsSwitchedOff) {
    Sound::script.initSeconds = 1;
    Images::script.enabled = false;
    add<Sound, Sound, Images>(); // the second one while the first still begins
    // The second call finds the module and runs ReInit on it instead of making another, even
    // though the first DoInit is still waiting.
    EXPECT_EQ(noted(), "Sound init; Sound again; ");
    EXPECT_EQ(ModuleManager::instance().object()->children().size(), 1u);
    EXPECT_FALSE(Images::Instance);
}

TEST_F(ModuleManagerTest, AFailureKeepsTheOthersAwayUntilItIsClearedAndIsMendedByAddingAgain) {
    LogCapture log;
    ModuleManager::SetModuleEventHandler(scene);
    Sound::script.initSeconds = 1;
    Images::script.failure = "no space";
    Login::script.required = {&typeOf<Images>()};
    add<Sound>();
    scene->start(scene->awaitModule<Images>());
    // The handler gets the error with the action to take, while whoever awaited the module just
    // goes on and sees no exception.
    EXPECT_EQ(noted(),
              "Sound preload; Sound init; Images preload; Images init; Exception no space QuitApp; done; ");
    add<Login>();
    // While an error stands, a module is not even made.
    EXPECT_FALSE(Login::Instance);
    engine.frames(60);
    // Sound finishes the DoInit it had begun, but the error of Images keeps it from its postload,
    // and so it does not count as initialised.
    EXPECT_EQ(noted(), "Sound ready; ");
    EXPECT_FALSE(Sound::Instance->Initialized());

    ModuleManager::ClearError();
    Images::script = {};
    // Adding again goes on from where each one stopped: Sound only lacks its postload, Images has
    // to run its DoInit once more.
    add<Sound, Images, Login>();
    EXPECT_EQ(noted(),
              "Sound preload; Sound postload; " // it was set up before
              "Images preload; Images init; Images ready; Images postload; "
              "Login preload; Login init; Login ready; Login postload; ");
    EXPECT_TRUE(ModuleManager::Initialized());
}

TEST_F(ModuleManagerTest, NobodyWaitsForAModuleThatWillNotCome) {
    LogCapture log;
    Images::script.required = {&typeOf<Sound>()};
    scene->start(scene->awaitModule<Images>());
    // Nobody has added Sound, so waiting for it could never end, and the call throws instead.
    EXPECT_EQ(noted(), "Images needs the module Sound; ");

    Sound::script.initSeconds = 1;
    Sound::script.failure = "no device";
    add<Sound>();
    scene->start(scene->awaitModule<Images>());
    EXPECT_EQ(noted(), "Sound init; ");
    // This time Sound is there but fails while Images waits for it. The wait ends without an
    // exception, and Images never begins its DoInit.
    engine.frames(60);
    EXPECT_EQ(noted(), "done; "); // the player reads what failed
    EXPECT_FALSE(Images::Instance->Initialized());
}

TEST_F(ModuleManagerTest, AReleasedModuleEndsWhatItDoesAndCanBeMadeAnew) {
    Sound::script.initSeconds = 1;
    scene->start(scene->awaitModule<Sound>());
    ModuleManager::ReleaseModule<LoudSound>(); // another class
    ASSERT_TRUE(Sound::Instance);

    ModuleManager::ReleaseModule<Sound>();
    ModuleManager::ReleaseModule<Sound>();
    EXPECT_FALSE(Sound::Instance);
    engine.frames(60);
    // Releasing cuts the DoInit off before it is ready and lets the waiting scene go on. The
    // second release finds nothing and leaves no note.
    EXPECT_EQ(noted(), "Sound init; Sound release; done; ");

    add<Sound>();
    scene->object()->destroyNow(); // the module goes on without whoever asked for it
    EXPECT_TRUE(engine.until(ModuleManager::Initialized, 2));
    EXPECT_EQ(noted(), "Sound init; Sound ready; ");
}

TEST_F(ModuleManagerTest, TellsModulesInTheirOrderWhatHappens) {
    LogCapture log;
    add<Sound, Images, Login>();
    noted();
    FieldData field;
    field.id = "camp";

    // One module that throws must not keep the stage from those after it, so Login is still told.
    Images::script.throwsAt = "stage camp";
    ModuleManager::OnBattleStageInit(field);
    EXPECT_EQ(noted(), "Sound stage camp; Images stage camp; Login stage camp; ");
    scene->start(ModuleManager::OnBattleStageInitAsync(&field)); // a module a frame
    EXPECT_EQ(noted(), "Sound stage camp; ");
    // Released between two frames, before its turn came: the round skips it and still reaches
    // Login.
    ModuleManager::ReleaseModule<Images>();
    engine.frames(3);
    EXPECT_EQ(noted(), "Images release; Login stage camp; ");

    Sound::script.throwsAt = "to SelectScene";
    ModuleManager::OnBattleStageRelease(SceneType::SelectScene, nullptr);
    EXPECT_EQ(noted(), "Sound to SelectScene; Login to SelectScene; ");

    TeamInfo team;
    Sound::script.throwsAt = "login";
    // A sign-in is stricter than a stage: the exception goes to the caller, and Login is not told.
    // The sign-out then goes to every module that is left.
    EXPECT_THROW(ModuleManager::OnLogIn(team), InvalidOperationException);
    ModuleManager::OnLogOut();
    EXPECT_EQ(noted(), "Sound login; Sound logout; Login logout; ");
}

TEST_F(ModuleManagerTest, AddsEachDefaultModuleWhenTheOneBeforeItIsReady) {
    const Running adding = scene->start(ModuleManager::AddDefaultModules({}));
    engine.frames(10);
    EXPECT_TRUE(DataModule::Instance); // waits for the data
    EXPECT_FALSE(OptionManager::Instance);
    // The routine still runs, held up by the first module, which is why the options have not been
    // added.
    EXPECT_TRUE(adding);
}

TEST_F(ModuleManagerTest, PutsTheOptionsIntoEffectEvenIfADefaultModuleFailed) {
    LogCapture log;
    add<OptionManager>(); // the sign-in has it already
    // Set to a rate that differs from the one expected below, so that 60 can only come from the
    // options being applied.
    Screen::frameRate = 0;
    ModuleManager::Error("Exception", "no data", ErrorNextAction::ReloadLoginScene);
    EXPECT_FALSE(scene->start(ModuleManager::AddDefaultModules({})));
    EXPECT_EQ(Screen::frameRate, 60);
    // Only the options are there: with the error standing, no default module was added.
    EXPECT_EQ(ModuleManager::instance().object()->children().size(), 1u);
}

TEST_F(ModuleManagerTest, TellsAllThatMemoryRunsOutAndReleasesThemAtTheEnd) {
    LogCapture log;
    int unloads = 0;
    scene->listen(Assets::unloadUnused, [&] { ++unloads; });
    add<Sound, Images, Login>();
    engine.frames(1);
    noted();
    Application::lowMemory();
    EXPECT_EQ(noted(), "Sound memory; Images memory; Login memory; ");
    EXPECT_EQ(unloads, 1);
    Sound::script.throwsAt = "memory";
    // Here the exception ends the round, and no assets are unloaded, because that comes after the
    // modules have been told.
    EXPECT_THROW(ModuleManager::OnLowMemory(), InvalidOperationException);
    EXPECT_EQ(noted(), "Sound memory; ");
    EXPECT_EQ(unloads, 1);

    Application::quitting();
    EXPECT_EQ(noted(), "Sound release; Images release; Login release; ");
    EXPECT_FALSE(Scenes::findObject("ModuleManager"));
}

TEST_F(ModuleManagerTest, ReleasesAllEvenIfOneFails) {
    LogCapture log;
    add<Sound, Images>();
    noted();
    Sound::script.throwsAt = "release";
    ModuleManager::Release();
    // Sound throws while it is released, yet Images gets its turn and the manager itself goes too.
    EXPECT_EQ(noted(), "Sound release; Images release; ");
    EXPECT_FALSE(Scenes::findObject("ModuleManager"));
    // Asking must work without a manager, and must not make one.
    EXPECT_FALSE(ModuleManager::Initialized());
    ModuleManager::SetEventHandler(nullptr); // makes no new manager
    EXPECT_FALSE(Scenes::findObject("ModuleManager"));
}

} // namespace
} // namespace game
