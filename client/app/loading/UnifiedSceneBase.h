#pragma once

#include <exception>
#include <functional>

#include "client/app/loading/SceneType.h"
#include "engine/objects/Component.h"

namespace game {

// Loads one scene of the client and tells when it can be shown: the loading screen waits for that.
class UnifiedSceneBase : public Component {
public:
    bool sceneLoaded() const { return sceneLoaded_; }
    const std::exception_ptr& failure() const { return failure_; } // what its preparation threw

    virtual SceneType sceneType() const = 0;
    virtual bool autoTeamSelect() const { return true; }
    // Prepares the scene. The callback was set before the change of scenes, to be called when this one can be
    // used; it may be none.
    virtual Routine onPreLoad(std::function<void()> postloadCallback) = 0;
    // Called when onPreLoad has ended, unless it has failed.
    virtual void onPostLoad() = 0;
    virtual void onLeave(SceneType nextSceneType) { logOutFor(nextSceneType); }
    // Logs the character out where another one can be chosen next, and before a new sign-in the player too.
    static void logOutFor(SceneType nextSceneType);
    virtual void PauseApplication() {}
    virtual void ResumeApplication() {}

    // Begins to load; it goes on by itself.
    void Load(std::function<void()> postloadCallback);
    // Call it when the scene can be shown. With a delay that is so many seconds of game time later.
    void setSceneLoaded(float delay = 0);
    COMPONENT

private:
    Routine load(std::function<void()> postloadCallback);
    Routine loadedAfter(float delay);

    bool sceneLoaded_ = false;
    std::exception_ptr failure_;
};

} // namespace game
