#pragma once

#include <string>
#include <vector>

#include "client/app/modules/ModuleException.h"
#include "client/app/modules/TaskToken.h"
#include "core/generic/Type.h"
#include "engine/loop/FrameOrder.h"
#include "engine/objects/Component.h"

namespace game {

class FieldData;
class TeamInfo;
enum class SceneType : int32_t;

template <class T = void>
class ModuleBase;

// What all modules have in common.
template <>
class ModuleBase<> : public Component {
public:
    // Sets the module up. That ends early when the module is released.
    virtual Routine DoInit(TaskToken taskToken) = 0;
    virtual void DoRelease() = 0;
    // False: there is no such module in this build.
    virtual bool CheckEnabled() { return true; }
    // Modules that are set up before this one. They have been added earlier: {&typeOf<AssetLoader>()}
    virtual std::vector<const Type*> RequiredModules() { return {}; }
    virtual void OnBattleStageInit(const FieldData&) {}
    // Before the battle's scene goes. There is a next field only when another battle follows.
    virtual void OnBattleStageRelease(SceneType, const FieldData* /*nextFieldData*/) {}
    virtual void OnLogIn(TeamInfo&) {}
    virtual void OnLogOut() {}
    virtual void OnLowMemory() {}
    // The module, which is set up, was added again.
    virtual Routine ReInit() { co_return; }

    const std::string& Name() const { return type_->name; }
    // It is set up, and what it loads beside that has come or failed.
    bool Initialized() const { return initialized_ && AsyncInitializationFinished(); }
    bool AsyncInitializationFinished() const;

    int frameOrder() const override { return FrameOrder::modules; }

protected:
    // Something that may go on after DoInit, but has to end before the module is ready.
    void AddAsyncInitialize(Running task) { asyncInitializations_.push_back(task); }
    // For a module that is ready before its DoInit ends.
    void SetInitialized() { initialized_ = true; }

    // The next three reach whoever shows how the client starts (ModuleManager::IModuleEventHandler).
    // The text is also the key of a localised one.
    void Log(const std::string& log) const;
    void Error(const std::string& errorType, const std::string& log, ErrorNextAction nextAction) const;
    void Notice(const std::string& msg) const;

private:
    friend class ModuleManager;

    virtual void SetInstance() = 0;
    // Its whole start. The answer tells how that ended, also when the module was released.
    Routine Init(TaskToken taskToken, Answer<std::exception_ptr> ended);
    Routine waitForRequiredModules();
    Routine setUp(TaskToken taskToken);

    const Type* type_ = nullptr;
    Running init_;         // its start
    bool isSetUp_ = false; // DoInit has ended well
    bool initialized_ = false;
    std::vector<Running> asyncInitializations_;
};

// A service of the client: `class SoundPlayer : public ModuleBase<SoundPlayer>`. There is at most one of each
// class. ModuleManager makes it, on an object of its own.
template <class T>
class ModuleBase : public ModuleBase<> {
public:
    inline static Ref<T> Instance; // none before it was added and after it was released

private:
    void SetInstance() override { Instance = static_cast<T*>(this); }
};

} // namespace game
