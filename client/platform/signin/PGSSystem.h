#pragma once

#include "client/platform/signin/ILoginPlatformSystem.h"

namespace game {

// Signs in with the player's account at Play Games, the game services of the Android store. Behind one such
// account there may be several of the game.
class PGSSystem : public ILoginPlatformSystem {
public:
    // The system for whoever signs in, with whatever account. None in an edition that signs in through the
    // cloud.
    static Task<Ref<PGSSystem>> find();
    // Whether both this edition and this device have it.
    static bool isSupportPGS();
    // Whether they have it and the player is signed in there.
    bool isAblePGS() const { return isSupportPGS() && pgsSuccessed_; }

    bool isAvailable() const override { return isSupportPGS(); }
    Task<bool> Initialize() override;
    // Without Play Games it succeeds at once, and tells nothing of the player.
    Task<PlatformLoginInfo> StartLogin(TaskToken taskToken) override;
    Task<PlatformLoginInfo> StartBinding(TaskToken taskToken) override;
    Routine LogOut() override; // forgets which of the game's accounts was chosen
    Task<PlatformLoginPGSInfo> getPGSInfo(TaskToken taskToken); // empty when he is not signed in

private:
    bool pgsSuccessed_ = false;
};

} // namespace game
