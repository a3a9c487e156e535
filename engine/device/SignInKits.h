#pragma once

#include <map>
#include <optional>
#include <string>
#include <variant>
#include <vector>

#include "core/generic/Enum.h"
#include "engine/device/Kit.h"
#include "engine/loop/Task.h"

namespace game {

// The phone's kits for signing in with an account of somebody else. They come with the phone's program;
// elsewhere nobody is signed in and no sign-in succeeds.

GAME_ENUM(LinkResult, Done, Canceled, Failed)

class PlayGamesKit : public Kit<PlayGamesKit> {
public:
    virtual bool isAvailable() { return false; }
    virtual void enableDebugLog() {}
    // Whether the player is signed in now.
    virtual Task<bool> authenticate();
    virtual std::string playerName() { return {}; }
    virtual std::string playerId() { return {}; }
    // A code by which a server learns who the player is. Empty after a failure.
    virtual Task<std::string> requestServerCode();
};

class GoogleKit : public Kit<GoogleKit> {
public:
    struct User {
        std::string id, idToken;
    };
    std::string webClientId; // of the program, set before the first sign-in

    virtual bool isAvailable() { return false; }
    virtual Task<std::optional<User>> signIn(); // shows a dialog
    virtual Task<std::optional<User>> signInSilently();
    virtual void signOut() {}
};

class FacebookKit : public Kit<FacebookKit> {
public:
    struct Token {
        std::string text, userId;
    };
    struct Result {
        std::string error; // empty for none
        bool isCancelled = false;
        std::string text; // the whole answer
    };

    virtual bool isAvailable() { return false; }
    virtual bool isReady() { return false; }
    virtual Task<bool> start(); // whether it is ready now
    virtual void noteActivation() {}
    virtual std::optional<Token> token() { return {}; } // of who is logged in
    virtual Task<std::optional<Result>> logIn(std::vector<std::string> permissions);
    virtual void logOut() {}
    virtual std::string applicationId() { return {}; }
};

// Accounts that a cloud service keeps for the program, signed in to with an account of any of the others. Who
// is signed in stays so over a restart.
class CloudAccounts : public Kit<CloudAccounts> {
public:
    // What another service gave to prove who the player is.
    struct Credential {
        std::string provider; // "google.com", "facebook.com", "playgames.google.com", "apple.com"
        std::string idToken, accessToken;
        std::string serverCode; // of PlayGamesKit
        std::string nonce;      // with which the id token was asked for
    };
    // Another service whose page the kit shows itself.
    struct Provider {
        std::string id;
        std::map<std::string, std::string> parameters;
    };
    using Proof = std::variant<Credential, Provider>;
    struct User {
        std::string id;
        std::vector<std::string> providers; // ids of the services that the user is linked to
    };

    virtual bool isAvailable() { return false; }
    virtual std::optional<User> user() { return {}; }
    virtual Task<std::string> idToken(); // of the user; empty after a failure
    virtual Task<std::optional<User>> signIn(Proof proof);
    virtual Task<std::optional<User>> signInAnonymously();
    virtual Task<LinkResult> link(Proof proof); // the user to one more service
    virtual void signOut() {}
};

} // namespace game
