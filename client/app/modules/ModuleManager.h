#pragma once

#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"

namespace game {

struct MemoryManageConfig;

// Makes the client's modules, sets them up one after another, and tells them what happens.
class ModuleManager : public Component {
public:
    using ErrorNextAction = game::ErrorNextAction;

    // Whoever shows how the client starts: a component.
    class IModuleEventHandler {
    public:
        virtual void OnPreload(ModuleBase<>& module) = 0;
        virtual void OnPostload(ModuleBase<>& module) = 0;
        virtual void OnLog(const std::string& log) = 0;
        virtual void OnError(const std::string& errorType, const std::string& error,
                             ErrorNextAction nextAction) = 0;
        virtual void OnNotice(const std::string& msg) = 0;

    protected:
        ~IModuleEventHandler() = default;
    };

    // Made when it is first asked for; it stays until the client ends.
    static ModuleManager& instance();

    // Makes the module and sets it up, after those that it requires. One that is there gets its ReInit, or is
    // set up again if that failed. It joins the list in the call that starts or awaits this task, and goes on
    // without it: whoever does not need the module yet starts the task and leaves it.
    //
    // A module that fails tells the event handler. From then on nothing is added, until ClearError.
    template <class T>
    static Routine AddModule(TaskToken taskToken = {}) {
        return add(&typeOf<T>(), std::move(taskToken));
    }
    // Also ends what it is doing. None is fine.
    template <class T>
    static void ReleaseModule() {
        release(typeOf<T>());
    }
    static void ReleaseAllModules();
    // With the manager itself and its error. The end of the program does it, too.
    static void Release();

    // Adds what every client has once its data are there, one module after the other, and then puts the
    // player's options into effect.
    static Routine AddDefaultModules(TaskToken taskToken);
    // All of them but those that read the game's files: its tables and texts are there already.
    static Routine AddGameServices(TaskToken taskToken);

    // Whether there are any modules.
    static bool Initialized();

    // Memory is tidied up from now on.
    static void SetManageMemoryConfig(const MemoryManageConfig& config);

    // Each of these tells all modules, in the order in which they were added. What a module throws at one of
    // the first three keeps the later ones from hearing of it.
    static void OnLogIn(TeamInfo& teamInfo);
    static void OnLogOut();
    static void OnLowMemory();
    static void OnBattleStageInit(const FieldData& fieldData);
    // The same, one module in each frame.
    static Routine OnBattleStageInitAsync(const FieldData* fieldData);
    static void OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData);

    static void SetModuleEventHandler(IModuleEventHandler* handler) { instance().eventHandler_ = handler; }
    // The same, but it makes no manager: for those that leave.
    static void SetEventHandler(IModuleEventHandler* handler);

    static void Log(const std::string& log);
    static void Notice(const std::string& msg);
    static void Error(const std::string& errorType, const std::string& log, ErrorNextAction nextAction);
    static void ClearError() { error_ = false; }
    static bool HasError() { return error_; }

    void onCreate() override;

private:
    friend class ModuleBase<>;
    using Modules = std::vector<Ref<ModuleBase<>>>;

    static Routine add(const Type* type, TaskToken taskToken);
    static ModuleBase<>* create(const Type& type); // none when this build does without it
    static void release(const Type& type);
    static ModuleBase<>* find(const Type& type);
    static Modules modules(); // a copy: it may change while one of them is told something
    static IModuleEventHandler* handler();

    Modules modules_;
    Ref<IModuleEventHandler> eventHandler_;
    inline static bool error_ = false;
};

} // namespace game
