#pragma once

#include <vector>

#include "client/app/modules/ModuleBase.h"
#include "engine/scene/Camera.h"

namespace game {

// Switches what is done to pictures off while something else is shown over the game, such as the sign-in of a
// platform.
class PostEffectCtrlManager : public ModuleBase<PostEffectCtrlManager> {
public:
    class IHandler {
    public:
        virtual void EnableControl(bool activate) = 0;

    protected:
        ~IHandler() = default;
    };

    static void EnableControl(bool activate);
    void RegisterPostEffectHandler(IHandler* handler) { postEffectHandlers_.emplace_back(handler); }
    void UnregisterPostEffectHandler(IHandler* handler);

    Routine DoInit(TaskToken) override { co_return; }
    void DoRelease() override {}

private:
    std::vector<Ref<IHandler>> postEffectHandlers_;
};

// All effects over the whole picture are off while it lives.
class WithoutPostEffects {
public:
    WithoutPostEffects() { PostEffectCtrlManager::EnableControl(false); }
    ~WithoutPostEffects() { PostEffectCtrlManager::EnableControl(true); }
    WithoutPostEffects(const WithoutPostEffects&) = delete;
};

// Beside a camera whose effects are to be switched. Afterwards each is as it was before.
class PostEffectCtrlElement : public Component, public PostEffectCtrlManager::IHandler {
public:
    GAME_NESTED_ENUM(PostEffect, bloom, blur, depthOfField)
    std::vector<PostEffect> postEffects;

    void EnableControl(bool activate) override;

    void onEnable() override;
    void onDisable() override;
    COMPONENT

private:
    std::vector<bool> orgActivates_; // one for each, before they were switched off
    bool isOff_ = false;
};

} // namespace game
