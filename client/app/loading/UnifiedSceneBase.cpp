/*
 * Runs the loading of a scene as a routine and keeps the outcome for others to ask for. Load
 * clears the old outcome, then onPreLoad and onPostLoad run in turn; being ready is a separate
 * matter, which setSceneLoaded reports.
 */
#include "client/app/loading/UnifiedSceneBase.h"

#include "client/net/login/LoginModule.h"
#include "client/net/session/Session.h"
#include "engine/objects/SceneObject.h"
#include "engine/templates/Authored.h"

namespace game {

AUTHORED(UnifiedSceneBase, Component)

void UnifiedSceneBase::Load(std::function<void()> postloadCallback) {
    sceneLoaded_ = false;
    failure_ = nullptr;
    object()->setActive(true);
    startForLife(load(std::move(postloadCallback)));
}

Routine UnifiedSceneBase::load(std::function<void()> postloadCallback) {
    try {
        co_await onPreLoad(postloadCallback);
        onPostLoad();
    } catch (...) {
        failure_ = std::current_exception();
        // Thrown on, so that keeping the failure does not hide it from whoever runs the routine.
        throw;
    }
}

void UnifiedSceneBase::setSceneLoaded(float delay) {
    if (delay > 0) {
        startForLife(loadedAfter(delay));
    } else {
        sceneLoaded_ = true;
    }
}

Routine UnifiedSceneBase::loadedAfter(float delay) {
    co_await seconds(delay);
    sceneLoaded_ = true;
}

void UnifiedSceneBase::logOutFor(SceneType nextSceneType) {
    const bool toLogin = nextSceneType == SceneType::LoginScene;
    // Other scenes keep the session. SelectScene ends only the session, LoginScene closes the
    // connections after it.
    if (!toLogin && nextSceneType != SceneType::SelectScene) return;
    if (Session* session = Session::instance()) session->Logout();
    if (toLogin && LoginModule::Instance) LoginModule::Instance->CloseConnections();
}

} // namespace game
