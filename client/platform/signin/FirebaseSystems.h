#pragma once

#include <memory>

#include "client/platform/signin/FirebaseLoginHelper.h"
#include "client/platform/signin/GuestSystem.h"
#include "client/platform/signin/PGSSystem.h"

namespace game {

// The ways to sign in of editions that do so through the cloud. In all of them a guest can link his account.

// Signs in with what another system gives as a proof.
class FirebaseLoginSystem : public ILoginPlatformSystem {
public:
    using AuthenticateToFirebase = Task<PlatformLoginInfo> (*)(bool guestBinding, PlatformLoginInfo account);

    FirebaseLoginSystem(std::unique_ptr<ILoginPlatformSystem> baseSystem, AuthenticateToFirebase authenticate)
        : baseSystem_(std::move(baseSystem)), authenticateToFirebase_(authenticate) {}

    bool isAvailable() const override { return baseSystem_->isAvailable(); }
    Task<bool> Initialize() override { return baseSystem_->Initialize(); }
    Task<PlatformLoginInfo> StartLogin(TaskToken taskToken) override {
        return Authenticate(false, taskToken);
    }
    Task<PlatformLoginInfo> StartBinding(TaskToken taskToken) override {
        return Authenticate(true, taskToken);
    }
    Routine LogOut() override;

private:
    Task<PlatformLoginInfo> Authenticate(bool guestBinding, TaskToken taskToken);

    const std::unique_ptr<ILoginPlatformSystem> baseSystem_;
    const AuthenticateToFirebase authenticateToFirebase_;
};

class GuestSystem_Firebase : public GuestSystem {
public:
    Task<PlatformLoginInfo> StartLogin(TaskToken) override {
        return FirebaseLoginHelper::DoLoginFirebase(AccountType::Guest, {});
    }
};

class PGSSystem_Firebase : public PGSSystem {
public:
    Task<PlatformLoginInfo> StartLogin(TaskToken taskToken) override { return processSub(false, taskToken); }
    Task<PlatformLoginInfo> StartBinding(TaskToken taskToken) override { return processSub(true, taskToken); }
    Routine LogOut() override;

private:
    Task<PlatformLoginInfo> processSub(bool guestBinding, TaskToken taskToken);
};

// The cloud's kit shows Apple's page itself.
class AppleSystemAndroid_Firebase : public ILoginPlatformSystem {
public:
    Task<PlatformLoginInfo> StartLogin(TaskToken) override { return processSub(false); }
    Task<PlatformLoginInfo> StartBinding(TaskToken) override { return processSub(true); }
    Routine LogOut() override;

private:
    static Task<PlatformLoginInfo> processSub(bool guestBinding);
};

} // namespace game
