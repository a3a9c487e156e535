#include "client/net/session/Session.h"

#include "client/app/modules/ModuleManager.h"
#include "core/time/GameTime.h"
#include "engine/objects/SceneObject.h"

namespace game {

Session& Session::init() {
    release();
    SceneObject* object = SceneObject::create("Session");
    object->keepAcrossScenes();
    instance_ = object->add<Session>();
    return *instance_;
}

void Session::release() {
    if (instance_) instance_->object()->destroyNow();
}

void Session::Logout() {
    ModuleManager::OnLogOut();
    teamInfo = nullptr;
    GameTime::Logout();
}

} // namespace game
