#pragma once

#include <functional>
#include <string>
#include <vector>

#include "core/generic/Enum.h"
#include "engine/objects/Component.h"

namespace game {

GAME_ENUM(SocialErrorType, UserCancelledAction = -3, Failed, NotInitialized, Success)

// Somebody in a social network.
struct SocialUser {
    std::string UserId, Nickname;
    std::string ProfileImageUrl;        // may be empty
    bool Installed = false;             // plays the game
    std::vector<std::string> TeamNames; // of his characters
};

// A social network in which the player has friends. It is none of the ways to sign in.
class SocialProvider : public Component {
public:
    // Gives whether the player has been told: else he reads of a failure.
    using ResultCallback = std::function<bool(SocialErrorType result)>;

    virtual std::string ProviderName() const = 0;
    virtual const SocialUser* LocalUser() const = 0; // null until it is loaded
    virtual const std::vector<SocialUser>& Friends() const = 0;
    virtual const std::string& AccessToken() const = 0;
    bool IsLoggedIn() const { return !AccessToken().empty(); }

    void Init(ResultCallback cb) { ProcessRequest(OnInit(), std::move(cb)); }
    void Register(ResultCallback cb) { ProcessRequest(OnRegister(), std::move(cb)); }
    void Logout() { // whatever comes of it
        Logout([](SocialErrorType) { return true; });
    }
    void Logout(ResultCallback cb) { ProcessRequest(OnLogout(), std::move(cb)); }
    void Unregister(ResultCallback cb) { ProcessRequest(OnUnregister(), std::move(cb)); }
    void LoadLocalUser(ResultCallback cb) { ProcessRequest(OnLoadLocalUser(), std::move(cb)); }
    void LoadFriends(ResultCallback cb) { ProcessRequest(OnLoadFriends(), std::move(cb)); }
    void SendMessage(std::string receiverId, std::string message, ResultCallback cb) {
        ProcessRequest(OnSendMessage(std::move(receiverId), std::move(message)), std::move(cb));
    }

protected:
    using Request = Task<SocialErrorType>;
    virtual Request OnInit() = 0;
    virtual Request OnRegister() = 0;
    virtual Request OnLogout() = 0;
    virtual Request OnUnregister() = 0;
    virtual Request OnLoadLocalUser() = 0;
    virtual Request OnLoadFriends() = 0;
    virtual Request OnSendMessage(std::string receiverId, std::string message) = 0;

private:
    void ProcessRequest(Request request, ResultCallback cb);
};

} // namespace game
