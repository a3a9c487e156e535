/*
 * Creates modules on objects below the manager's own, keeps them in the order in which they were
 * added and hands events to them in that order. add finds or creates a module, lets its Init run
 * as the module's own task and waits for the answer. The broadcasts walk the copy that modules()
 * returns, so a module may add or release others while it is being told something. The static
 * error flag outlives the manager and stops further adds until it is cleared.
 */
#include "client/app/modules/ModuleManager.h"

#include <algorithm>

#include "client/app/helpers/Singleton.h"
#include "client/app/modules/MemoryWatch.h"
#include "core/assets/LiteralManager.h"
#include "core/log/Logger.h"
#include "core/log/StepTime.h"
#include "engine/assets/Assets.h"
#include "engine/device/Application.h"
#include "engine/loop/FrameLoop.h"

namespace game {

static Singleton<ModuleManager> holder(SingletonFindOption::FindOnce, SingletonCreateOption::CreateSimple);

// Asking creates the manager, so code that must not bring it to life, such as handler() or
// modules(), looks at holder first.
ModuleManager& ModuleManager::instance() {
    if (!holder.HasInstance()) {
        StepTime::start("module");
        LiteralManager::Init(true);
        holder.GetInstance()->object()->keepAcrossScenes();
    }
    return *holder.GetInstance();
}

void ModuleManager::onCreate() {
    object()->need<MemoryWatch>();
    listen(Application::lowMemory, OnLowMemory);
    listen(Application::quitting, Release);
}

void ModuleManager::SetManageMemoryConfig(const MemoryManageConfig& config) {
    instance().object()->need<MemoryWatch>().config = config;
}

// --- Modules come and go ---

Routine ModuleManager::add(const Type* type, TaskToken taskToken) {
    // After an error the task ends without throwing, so its caller learns only from HasError that
    // nothing was added.
    if (error_) co_return;
    StepTime::check("DoAddDefaultModules", type->name);
    ModuleBase<>* module = find(*type);
    // A start that is still under way counts as well. With the default ReInit a second caller
    // returns at once and does not wait for the first one's Init.
    if (module && (module->initialized_ || module->init_)) {
        co_await module->ReInit();
        co_return;
    }
    if (!module) module = create(*type);
    if (!module) co_return;

    // The start is the module's own, so it goes on when whoever asked for it is gone.
    const Answer<std::exception_ptr> ended;
    module->init_ = module->startForLife(module->Init(taskToken, ended));
    // The start runs apart from this task, so its failure comes back as a value and is thrown
    // again here for whoever awaits the add.
    const std::exception_ptr error = co_await ended;
    if (error) std::rethrow_exception(error);
}

ModuleBase<>* ModuleManager::create(const Type& type) {
    // Inactive until it has its name and place.
    auto* object = new SceneObject(type.name, instance().object(), false);
    auto* module = static_cast<ModuleBase<>*>(object->add(type.create<ModuleBase<>>()));
    // Name() reads type_ and find compares it, so it has to be there before CheckEnabled or
    // anything else can ask.
    module->type_ = &type;
    // A disabled module is not yet in the list and has not set its Instance, so destroying the
    // object undoes everything.
    if (!module->CheckEnabled()) {
        object->destroyNow();
        return nullptr;
    }
    instance().modules_.push_back(module);
    module->SetInstance();
    object->setActive(true);
    return module;
}

// Compares the addresses of type descriptors, so only the exact class matches and never a base of
// it.
ModuleBase<>* ModuleManager::find(const Type& type) {
    for (ModuleBase<>* module : modules()) {
        if (module && module->type_ == &type) return module;
    }
    return nullptr;
}

void ModuleManager::release(const Type& type) {
    ModuleBase<>* module = find(type);
    if (!module) return;
    module->DoRelease();
    std::erase(instance().modules_, module);
    module->object()->destroyNow();
}

void ModuleManager::ReleaseAllModules() {
    for (ModuleBase<>* module : modules()) {
        if (!module) continue;
        // The guard keeps a throw in one DoRelease from sparing that module's object or the
        // modules after it. They go in the order of adding, so a later one cannot count on an
        // earlier one here.
        FrameLoop::guarded("DoRelease", [module] { module->DoRelease(); });
        module->object()->destroyNow();
    }
    if (holder.HasInstance()) instance().modules_.clear();
}

void ModuleManager::Release() {
    ReleaseAllModules();
    holder.Clear();
    // Comes last so that an error raised while the modules were released is dropped too.
    ClearError();
}

// --- What modules hear ---

ModuleManager::Modules ModuleManager::modules() {
    if (!holder.HasInstance()) return {};
    // A module whose object went without release leaves a null entry, dropped here. An entry of
    // the copy can still become null during a walk, hence the checks in the loops.
    std::erase_if(instance().modules_, [](const auto& module) { return !module; });
    return instance().modules_;
}

bool ModuleManager::Initialized() {
    const Modules all = modules();
    // With no modules all_of alone would be true, so the empty list is ruled out first. Two ready
    // modules out of three give false.
    return !all.empty() && std::ranges::all_of(all, [](const auto& module) { return module->Initialized(); });
}

void ModuleManager::OnLogIn(TeamInfo& teamInfo) {
    for (ModuleBase<>* module : modules()) {
        if (module) module->OnLogIn(teamInfo);
    }
}

void ModuleManager::OnLogOut() {
    for (ModuleBase<>* module : modules()) {
        if (module) module->OnLogOut();
    }
}

void ModuleManager::OnLowMemory() {
    Logger::Warning("ModuleManager.OnLowMemory");
    for (ModuleBase<>* module : modules()) {
        if (module) module->OnLowMemory();
    }
    // Follows the modules' own clearing, so that what they have just let go of can be unloaded as
    // well.
    Assets::unloadUnused();
}

static void beginStage(ModuleBase<>* module, const FieldData& fieldData) {
    if (!module) return;
    FrameLoop::guarded("OnBattleStageInit", [&] { module->OnBattleStageInit(fieldData); });
}

void ModuleManager::OnBattleStageInit(const FieldData& fieldData) {
    for (ModuleBase<>* module : modules()) beginStage(module, fieldData);
}

// The list is taken once: a module added during these frames is not told by this call. fieldData
// must stay alive until the last module has heard, which with three modules spans three frames.
Routine ModuleManager::OnBattleStageInitAsync(const FieldData* fieldData) {
    const Modules all = modules();
    for (const auto& module : all) {
        beginStage(module, *fieldData);
        co_await nextFrame();
    }
}

void ModuleManager::OnBattleStageRelease(SceneType nextSceneType, const FieldData* nextFieldData) {
    for (ModuleBase<>* module : modules()) {
        if (!module) continue;
        FrameLoop::guarded("OnBattleStageRelease",
                           [&] { module->OnBattleStageRelease(nextSceneType, nextFieldData); });
    }
}

// --- What the event handler hears ---

void ModuleManager::SetEventHandler(IModuleEventHandler* handler) {
    if (holder.HasInstance()) instance().eventHandler_ = handler;
}

ModuleManager::IModuleEventHandler* ModuleManager::handler() {
    return holder.HasInstance() ? instance().eventHandler_.get() : nullptr;
}

void ModuleManager::Log(const std::string& log) {
    if (auto* to = handler()) to->OnLog(log);
}
void ModuleManager::Notice(const std::string& msg) {
    if (auto* to = handler()) to->OnNotice(msg);
}
void ModuleManager::Error(const std::string& errorType, const std::string& log, ErrorNextAction nextAction) {
    if (auto* to = handler()) to->OnError(errorType, log, nextAction);
    Logger::Warning("ModuleManager error = " + log);
    // Set after the handler has heard of it, so a ClearError from within OnError does not last.
    error_ = true;
}

} // namespace game
