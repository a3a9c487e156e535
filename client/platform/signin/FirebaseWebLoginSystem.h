#pragma once

#include "client/platform/signin/ILoginPlatformSystem.h"
#include "core/settings/AccountType.h"

namespace game {

// Signs in through the cloud on web pages, for editions of devices without the kits. A guest is somebody
// there whom nobody knows.
class FirebaseWebLoginSystem : public ILoginPlatformSystem {
public:
    explicit FirebaseWebLoginSystem(AccountType platform) : platform_(platform) {}

    bool isAvailable() const override;
    Task<PlatformLoginInfo> StartLogin(TaskToken) override;
    // Links the guest who is signed in.
    Task<PlatformLoginInfo> StartBinding(TaskToken) override;
    Routine LogOut() override; // but a guest stays: nothing else leads back to his account

private:
    Task<PlatformLoginInfo> ProcessLogin(bool bindingGuest);
    Task<PlatformLoginInfo> BuildPlatformLoginInfo() const; // of who is signed in

    const AccountType platform_;
};

} // namespace game
