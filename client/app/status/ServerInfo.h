#pragma once

#include <cstdint>
#include <string>

#include "client/app/status/CrashReport.h"
#include "core/json/JsonMembers.h"

namespace game {

// Whether the servers take players.
struct ServerState {
    std::string Comment; // for the operators
    std::string State;   // "Normal" while they do
    std::string Message; // else shown to the player
    std::string CompleteTime;
    JSON_MEMBERS(Comment, State, Message, CompleteTime)
};

// Where players sign in.
struct AuthServer {
    std::string MetamaskLoginURL; // the page on which a crypto wallet signs a code
    std::string PlatformURL; // stands before the path of every platform request; empty to sign in without
    std::string Comment;
    std::string LoginServerAddr; // "host:port"
    std::string QuorvaneAPIUrl;
    JSON_MEMBERS(MetamaskLoginURL, PlatformURL, Comment, LoginServerAddr, QuorvaneAPIUrl)
};

// Web pages. A button whose page is empty is hidden.
struct UrlsInfo {
    std::string CS; // customer support: a page, or a "mailto:" address
    std::string Help;
    std::string Coupon;
    std::string Terms; // of service
    std::string News;
    std::string Private; // the privacy policy
    JSON_MEMBERS(CS, Help, Coupon, Terms, News, Private)
};

// The service and its addresses.
class ServerInfo {
public:
    game::ServerState ServerState;
    game::AuthServer AuthServer;
    std::string EmergencyInfoURL; // of the EmergencyNotice
    std::string BadWordInfoURL;   // tells where the word filter's lists are
    game::CrashReport CrashReport;
    std::string PhotoUploadUrl; // takes profile photos and guild marks; empty: the game server does
    std::string RedmineUrl;     // takes error reports; empty: none are sent
    UrlsInfo Urls;
    std::string FCMTopic;
    int32_t MaxUserPerGameServer = 1000; // a server with so many players counts as full
    bool AddImageToSmartGrid = true;     // grids without an image get a transparent one
    bool UseForceCloseWindow = true;     // locked features may close their windows
    bool UseForceOpenWindow = true;      // and reopen them
    JSON_MEMBERS(ServerState, AuthServer, EmergencyInfoURL, BadWordInfoURL, CrashReport, PhotoUploadUrl,
                 RedmineUrl, Urls, FCMTopic, MaxUserPerGameServer, AddImageToSmartGrid, UseForceCloseWindow,
                 UseForceOpenWindow)

    // Of push messages to all players; empty for none.
    std::string getFCMTopic() const { return FCMTopic.empty() ? "" : FCMTopic + "A"; }
};

} // namespace game
