#pragma once

#include <memory>
#include <optional>
#include <string>

#include "client/platform/signin/PlatformLoginInfo.h"
#include "core/json/JsonSerialize.h"
#include "engine/loop/Task.h"

// Where a platform has no kit for the device, players sign in on its web page. That leads to a page of the
// platform server, which tells the game who it was.
namespace game::SignInPage {

struct Result {
    LoginErrorType error = LoginErrorType::None; // Canceled when the player has closed it
    std::string message;
};

bool isAvailable(); // within the game

// The page of the platform server, by its name.
std::string getRedirectUrl(const std::string& name);

// Shows the page until it brings a result. `failure` is that of a page that cannot be shown.
Task<Result> ShowWebLogin(std::string address, LoginErrorType failure);
// Shows the page until it comes to an address that begins with `end`, and gives that. Empty when the player
// has closed it, or a page failed.
Task<std::string> follow(std::string address, std::string end);

// The server's answer in such a message. Null when it refuses, and for what is none.
template <class Packet>
std::unique_ptr<Packet> accepted(const std::string& message) {
    auto packet = JsonSerialize::deserializeReply<Packet>(message, "the sign-in page");
    return packet && packet->resultCode == 0 ? std::move(packet) : nullptr;
}

// --- Whoever has signed in before needs no page. What is kept of him is his id, as Base64 ---

std::string converterIDToBase64(const std::string& userId);
std::string converterBase64ToID(const std::string& key); // empty for what is no such text

// The player who signed in last, if that was with this platform.
std::optional<PlatformLoginInfo> remembered(AccountType type);

} // namespace game::SignInPage
