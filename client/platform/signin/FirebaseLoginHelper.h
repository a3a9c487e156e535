#pragma once

#include <optional>
#include <string>

#include "client/platform/signin/PlatformLoginInfo.h"
#include "engine/device/SignInKits.h"

namespace game {

// The cloud service through which some editions sign in. It takes what another platform gives as a proof, and
// the game's servers ask only the cloud. A guest is somebody there whom nobody knows; this device keeps him.
struct FirebaseLoginHelper {
    inline static bool GuestBindingMode = false; // the guest who signs in will link an account at once

    // From here on, guestBinding links the guest who is signed in, in place of signing in another one. What
    // the cloud refuses without a reason throws.
    static Task<PlatformLoginInfo> AuthenticateGoogle(bool guestBinding, PlatformLoginInfo account);
    static Task<PlatformLoginInfo> AuthenticateFacebook(bool guestBinding, PlatformLoginInfo account);
    static Task<PlatformLoginInfo> AuthenticatePGS(bool guestBinding, std::string authCode);
    // With what Apple's own kit gives, and the nonce that it was asked with. Without an idToken, who signed
    // in last may go on.
    static Task<PlatformLoginInfo> AuthenticateAppleIOS(bool guestBinding, std::string idToken,
                                                        std::string rawNonce);
    static Task<PlatformLoginInfo> authenticate(bool guestBinding, AccountType type,
                                                CloudAccounts::Proof proof);

    // Without a proof it is a guest: always the same one, until he has linked an account.
    static Task<PlatformLoginInfo> DoLoginFirebase(AccountType type,
                                                   std::optional<CloudAccounts::Proof> proof);
    static Task<PlatformLoginInfo> DoBindingFirebase(AccountType type, CloudAccounts::Proof proof);
    // Needs no proof, as long as this user is still signed in there.
    static Task<PlatformLoginInfo> DoSimpleAuthFirebase(AccountType type, std::string userId);

    static bool checkSignoutRequire(); // somebody is signed in who is no guest
    static void SignOut();             // but a guest stays: nothing else leads back to his account
};

} // namespace game
