#pragma once

#include <memory>
#include <string>

#include "client/app/modules/TaskToken.h"
#include "client/platform/signin/PlatformLoginInfo.h"
#include "core/json/JsonSerialize.h"
#include "engine/loop/Task.h"

// Where a platform has no kit for the device, players sign in on its web page. That leads to a page of the
// platform server, which tells the game who it was.
namespace game::SignInPage {

bool isAvailable(); // within the game

// The page of the platform server, by its name.
std::string getRedirectUrl(const std::string& name);

// Signs the player in by the page, whose message `accountIn` reads. `failure` is that of a page that cannot
// be shown. Whoever signed in last with this platform needs no page.
using ReadMessage = PlatformLoginInfo (*)(const std::string& message);
Task<PlatformLoginInfo> signIn(AccountType type, std::string address, LoginErrorType failure,
                               ReadMessage accountIn, TaskToken taskToken);
// Shows the page until it comes to an address that begins with `end`, and gives that. Empty when the player
// has closed it, or a page failed.
Task<std::string> follow(std::string address, std::string end);

// The server's answer in such a message. Null when it refuses, and for what is none.
template <class Packet>
std::unique_ptr<Packet> accepted(const std::string& message) {
    auto packet = JsonSerialize::deserializeReply<Packet>(message, "the sign-in page");
    return packet && packet->resultCode == 0 ? std::move(packet) : nullptr;
}

// --- What is kept of whoever has signed in is his id, as Base64 ---

std::string converterIDToBase64(const std::string& userId);
std::string converterBase64ToID(const std::string& key); // empty for what is no such text

} // namespace game::SignInPage
