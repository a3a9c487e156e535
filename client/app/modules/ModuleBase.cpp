/*
 * Starts a module in steps: Init tells the handler, waits for the required modules, runs DoInit
 * through setUp and marks the module initialized. The error state in ModuleManager is shared: once
 * set, it ends the waits and makes Init return before that mark. Log, Error and Notice pass a
 * module's messages on to ModuleManager.
 */
#include "client/app/modules/ModuleBase.h"

#include <algorithm>

#include "client/app/log/MYLOG.h"
#include "client/app/modules/ModuleManager.h"
#include "core/log/Logger.h"
#include "core/log/StepTime.h"

namespace game {

bool ModuleBase<>::AsyncInitializationFinished() const {
    return std::ranges::none_of(asyncInitializations_, [](const Running& task) { return bool(task); });
}

// --- The start ---

Routine ModuleBase<>::Init(TaskToken taskToken, Answer<std::exception_ptr> ended) {
    struct AtEnd {
        Answer<std::exception_ptr> ended;
        // Runs however the coroutine ends, so ended is also called on co_return; after a caught
        // exception this is a second call, with null.
        ~AtEnd() { ended(nullptr); }
    };
    const AtEnd atEnd{ended};
    try {
        StepTime::check("module", Name() + " start");
        if (auto* handler = ModuleManager::handler()) handler->OnPreload(*this);
        co_await waitForRequiredModules();
        // isSetUp_ keeps a repeated Init from running DoInit again after it has succeeded.
        if (!isSetUp_ && !ModuleManager::HasError()) co_await setUp(taskToken);
        if (ModuleManager::HasError()) co_return;
        if (auto* handler = ModuleManager::handler()) handler->OnPostload(*this);
        initialized_ = true;
        StepTime::check("module", Name() + " finished");
    } catch (...) {
        ended(std::current_exception());
    }
}

Routine ModuleBase<>::waitForRequiredModules() {
    const std::vector<const Type*> types = RequiredModules();
    for (const Type* type : types) {
        const Ref<ModuleBase<>> module = ModuleManager::find(*type);
        // A module that is not there also ends the wait, and the test below then throws; Init
        // catches that and hands it to ended.
        const auto over = [module] { return !module || module->Initialized() || ModuleManager::HasError(); };
        co_await until(over);
        if (!module) throw InvalidOperationException(Name() + " needs the module " + type->name);
    }
}

Routine ModuleBase<>::setUp(TaskToken taskToken) {
    // Exceptions from DoInit become ModuleManager errors here and do not reach ended; those not
    // derived from std::exception go on to Init's catch.
    try {
        co_await DoInit(taskToken);
        isSetUp_ = true;
    } catch (const ModuleException& e) {
        Logger::Exception(e, Name());
        ModuleManager::Error(e.ErrorType, e.Error, e.NextAction);
    } catch (const std::exception& e) {
        Logger::Exception(e, Name());
        ModuleManager::Error("Exception", e.what(), ErrorNextAction::ReloadLoginScene);
    }
}

// --- What it tells ---

void ModuleBase<>::Log(const std::string& log) const {
    MYLOG::Log(Name(), log);
    ModuleManager::Log(log);
}
void ModuleBase<>::Error(const std::string& errorType, const std::string& log,
                         ErrorNextAction nextAction) const {
    Logger::Info("[" + Name() + "] " + log);
    ModuleManager::Error(errorType, log, nextAction);
}
void ModuleBase<>::Notice(const std::string& msg) const {
    ModuleManager::Notice(msg);
}

} // namespace game
