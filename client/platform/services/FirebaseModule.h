#pragma once

#include <deque>
#include <exception>
#include <functional>
#include <limits>
#include <map>
#include <string>
#include <vector>

#include "client/app/modules/ModuleBase.h"

namespace game {

// The cloud's services on this device, other than signing in: they take reports of crashes and bring
// messages. Where there are none, all of this does nothing.
class FirebaseModule : public ModuleBase<FirebaseModule> {
public:
    static bool SupportedPlatform(); // by this device and this edition
    static bool Enabled();           // and found to work
    // Whether the services have been looked at, or a minute has gone by without a word of them.
    bool isFCMInited() const;

    // --- With reports of crashes ---
    static void Log(const std::string& log);
    static void LogException(const std::exception& e);
    static void SetCustomKey(const std::string& key, const std::string& val);
    static void SetUserId(const std::string& userId);
    static void SetCrashCollectionEnabled(bool val);

    // --- Messages that come while the game does not run. A topic is something that many devices hear of ---
    // For good: the handlers outlive the module. Nothing happens without the services.
    static void AddTokenReceived(std::function<void(const std::string& token)> handler);
    static void AddMessageReceived(std::function<void(const std::map<std::string, std::string>&)> handler);
    static Routine SubscribeAsync(std::vector<std::string> topicTags); // one after the other
    static Routine UnsubscribeAsync(std::vector<std::string> topicTags);
    static Task<std::string> GetTokenAsync(); // by which this device is known; empty for none
    static Routine DeleteTokenAsync(std::function<void()> deleted = {}); // called if the service has done it
    static Routine RequestPermissionAsync();

    // Logs what only developers and testers want to know.
    static void DebugLog(const std::string& msg);

    Routine DoInit(TaskToken) override;
    void DoRelease() override;

private:
    Routine check();
    Routine watchMemory();
    void reportMemory();

    bool enabled_ = false, checked_ = false;
    double patience_ = std::numeric_limits<double>::infinity(); // until then, in real time
    std::deque<float> memUseRateList_;                          // the oldest first
};

} // namespace game
