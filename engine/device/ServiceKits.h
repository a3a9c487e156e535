#pragma once

#include <cstdint>
#include <map>
#include <string>
#include <variant>
#include <vector>

#include "core/generic/Event.h"
#include "engine/device/Kit.h"
#include "engine/loop/Task.h"

namespace game {

// Services of others that the program reports to or hears from. Where there are none, nothing happens.

// Messages that reach the player while the program does not run. This device is known by a token.
class PushMessages : public Kit<PushMessages> {
public:
    virtual bool isAvailable() { return false; }
    // Why the service cannot work here; empty when it can.
    virtual Task<std::string> check();
    virtual Task<std::string> token(); // empty after a failure
    virtual Task<> deleteToken();
    virtual Task<> join(std::string topic);
    virtual Task<> leave(std::string topic);
    virtual Task<> askPermission();

    // Both come in the frame loop.
    Event<const std::string&> tokenReceived;
    Event<const std::map<std::string, std::string>&> messageReceived;
};

class CrashReporter : public Kit<CrashReporter> {
public:
    virtual void setEnabled(bool) {}
    virtual void setUser(const std::string& /*id*/) {}
    virtual void setKey(const std::string& /*key*/, const std::string& /*value*/) {}
    virtual void log(const std::string& /*line*/) {}
    virtual void report(const std::exception&) {} // on any thread
};

// Counts what players do.
class Analytics : public Kit<Analytics> {
public:
    using Parameters = std::vector<std::pair<std::string, std::variant<int64_t, std::string>>>;
    virtual void report(const std::string& /*event*/, const Parameters& = {}) {}
};

// Finds out which advertisement brought a player.
class Attribution : public Kit<Attribution> {
public:
    virtual void start(const std::string& /*key*/, const std::string& /*secret*/) {}
    virtual void report(const std::string& /*event*/) {}
    virtual void reportRevenue(const std::string& /*event*/, const std::string& /*currency*/,
                               double /*amount*/) {}
    virtual Task<std::string> advertisingId(); // empty when the player has none
};

// Asks the player to judge the program in its store.
class ReviewPrompt : public Kit<ReviewPrompt> {
public:
    virtual Task<bool> prepare(); // whether it may be shown
    virtual Task<> show();
};

// Tells a desktop that runs a phone's program what its keys do.
class InputMapping : public Kit<InputMapping> {
public:
    struct Action {
        std::string name;
        int32_t id;
        int32_t keyCode; // as Android has it
    };
    struct Group {
        std::string name;
        std::vector<Action> actions;
    };
    virtual void announce(const std::vector<Group>&) {}
};

} // namespace game
