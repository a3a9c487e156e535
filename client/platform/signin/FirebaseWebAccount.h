#pragma once

#include <cstdint>
#include <optional>
#include <string>

#include "core/json/JsonMembers.h"
#include "engine/loop/Task.h"

namespace game {

// The player's account at the cloud service, over the web: for devices without its kit. Who has signed in
// stays so over a restart. What the service refuses throws.
struct FirebaseWebAccount {
    struct User {
        std::string id;
        std::string provider; // "google.com"; empty for a guest, whom nobody knows
        std::string idToken, refreshToken;
        uint32_t endTime = 0; // of the idToken, USec
        JSON_MEMBERS(id, provider, idToken, refreshToken, endTime)

        bool isAnonymous() const { return provider.empty(); }
    };

    static std::optional<User> user();
    static void SignOut();

    static Routine signInAnonymously();
    // Signs in on the provider's own page. False when the player has left that: then he is who he was. With
    // linksGuest the guest goes on with that provider, in place of somebody else.
    static Task<bool> SignInWithRedirectAsync(std::string provider, bool linksGuest, std::string locale);
    // Proves to a server who is signed in.
    static Task<std::string> idToken();

    // Of the service, before the name of an operation.
    inline static std::string accounts = "https://identitytoolkit.googleapis.com/v1/accounts:";
    inline static std::string tokens = "https://securetoken.googleapis.com/v1/";
};

} // namespace game
