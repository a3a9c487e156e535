#pragma once

#include "client/app/modules/TaskToken.h"
#include "client/platform/signin/PlatformLoginInfo.h"
#include "engine/loop/Task.h"

namespace game {

// A way to sign in, with an account of somebody else or without any. What goes wrong is told by the result.
class ILoginPlatformSystem : public Object {
public:
    // False: this device lacks what it needs, and nobody is offered it.
    virtual bool isAvailable() const { return true; }
    // Before anything else, and again for each request until it gives true.
    virtual Task<bool> Initialize() { co_return true; }
    bool isInitialized = false; // for LoginPlatformManager
    virtual Task<PlatformLoginInfo> StartLogin(TaskToken taskToken) = 0;
    // The same once more, before the account is given up.
    Task<PlatformLoginInfo> StartWithdrawal(TaskToken taskToken);
    // Links the guest who is signed in to such an account.
    virtual Task<PlatformLoginInfo> StartBinding(TaskToken taskToken) { return StartLogin(taskToken); }
    virtual Routine LogOut() { co_return; }
};

} // namespace game
