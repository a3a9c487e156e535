/*
 * Starts the cloud services, then stands as a gate in front of crash reports and push messages.
 * DoInit() starts check(), which alone sets enabled_, and the static calls test Enabled() and do
 * nothing until then. Waits on the message service go through kitAnswer() with a limit of a
 * minute, except the question for permission. After a successful check, watchMemory() runs beside
 * all this and attaches the use of memory to crash reports.
 */
#include "client/platform/services/FirebaseModule.h"

#include "client/app/log/MYLOG.h"
#include "client/app/status/VersionCheckModule.h"
#include "client/platform/signin/KitAnswer.h"
#include "core/settings/BuildSetting.h"
#include "core/settings/RegionSetting.h"
#include "engine/device/Device.h"
#include "engine/device/ServiceKits.h"

namespace game {

bool FirebaseModule::SupportedPlatform() {
    return BuildSetting::currentSetting().useFirebaseSystem && PushMessages::get().isAvailable();
}
bool FirebaseModule::Enabled() {
    return Instance && Instance->enabled_ && SupportedPlatform();
}
// False until DoInit() has set patience_, which starts at infinity. True tells only that waiting
// is over, not that the services work: that is Enabled().
bool FirebaseModule::isFCMInited() const {
    return checked_ || FrameLoop::realTime() >= patience_;
}

void FirebaseModule::DebugLog(const std::string& msg) {
    const std::string group = VersionCheckModule::serverGroup();
    if (group == "DEV" || group == "QA") MYLOG::Log("FirebaseModule", msg);
}

// --- The start ---

Routine FirebaseModule::DoInit(TaskToken) {
    // Set before the early return, so that isFCMInited() turns true after 60 seconds even where
    // the platform has no services.
    patience_ = FrameLoop::realTime() + 60;
    if (!SupportedPlatform()) co_return;
    DebugLog("initModuleManager Start");
    // With PassInitFCM the module counts as checked at once, but check() never runs, so enabled_
    // stays false and the services stay off.
    checked_ = VersionCheckModule::serverstatus().FcmUseSetting.PassInitFCM;
    if (!checked_) startForLife(check());
}

void FirebaseModule::DoRelease() {
    Logger::reportCrashlytics = false;
}

Routine FirebaseModule::check() {
    DebugLog("initModuleManager Call CheckAndFixDependenciesAsync");
    const std::string problem = co_await PushMessages::get().check();
    // Set for good and bad results alike, so that nobody waits longer for a service that has
    // failed.
    checked_ = true;
    if (!problem.empty()) co_return DebugLog("initModuleManager Fail dependencies: " + problem);
    DebugLog("initModuleManager DependencyStatus.Available");
    enabled_ = true;
    // Set before reports are switched on, because other threads read it from then on.
    if (!Logger::crashService) {
        // The function captures nothing of the module, so it may stay in place after DoRelease(),
        // which only clears the flag.
        Logger::crashService = [](const std::exception& e) { CrashReporter::get().report(e); };
    }
    Logger::reportCrashlytics = true;
    startForLife(watchMemory());
}

// --- Reports of crashes ---

void FirebaseModule::Log(const std::string& log) {
    if (Enabled()) CrashReporter::get().log(log);
}
void FirebaseModule::LogException(const std::exception& e) {
    if (Enabled()) CrashReporter::get().report(e);
}
void FirebaseModule::SetCustomKey(const std::string& key, const std::string& val) {
    if (Enabled() && !key.empty() && !val.empty()) CrashReporter::get().setKey(key, val);
}
// An empty id is ignored, so it does not clear one set earlier.
void FirebaseModule::SetUserId(const std::string& userId) {
    if (Enabled() && !userId.empty()) CrashReporter::get().setUser(userId);
}
// A wish that comes before check() has succeeded is dropped, not kept for later.
void FirebaseModule::SetCrashCollectionEnabled(bool val) {
    if (Enabled()) CrashReporter::get().setEnabled(val);
}

// Reports the use of memory from time to time. The operators may change the period, or set it to 0 for no
// reports.
Routine FirebaseModule::watchMemory() {
    constexpr int32_t firstPeriod = 300;
    for (int32_t wait = firstPeriod;;) {
        co_await realSeconds(wait);
        const int32_t period = VersionCheckModule::serverstatus().andMemoryCheck.checkPeriodSec;
        if (period > 0) reportMemory();
        // With a period of 60 the next report comes after 60 seconds. With 0 nothing is reported,
        // but the setting is read again after 300, so reports can be switched on while the game
        // runs.
        wait = period > 0 ? period : firstPeriod;
    }
}

void FirebaseModule::reportMemory() {
    constexpr std::size_t most = 10;
    const uint64_t total = Device::totalMemory();
    if (total == 0) return;
    // The numbers are unsigned: without std::min, more available than total memory would wrap
    // round to a huge use. With 8000 in total and 2000 available, 6000 are used and the ratio is
    // 0.75.
    const uint64_t used = total - std::min(Device::availableMemory(), total);
    const float ratio = static_cast<float>(used) / static_cast<float>(total);
    DebugLog(format("{0}/{1}/{2}", used, total, ratio));
    memUseRateList_.push_back(ratio);
    // The eleventh ratio pushes out the oldest, so the key shows the last ten in order of time.
    if (memUseRateList_.size() > most) memUseRateList_.pop_front();
    std::string rates;
    for (const float rate : memUseRateList_) rates += format("{0:N2}/", rate * 100);
    SetCustomKey("TotalMem", toText(total));
    SetCustomKey("UseRate", rates);
}

// --- Messages ---

void FirebaseModule::AddTokenReceived(std::function<void(const std::string&)> handler) {
    // A handler that comes before check() has succeeded is not kept, so callers have to register
    // after that.
    if (!Enabled()) return;
    DebugLog("AddTokenReceived Linked");
    PushMessages::get().tokenReceived.add(std::move(handler));
}
void FirebaseModule::AddMessageReceived(
    std::function<void(const std::map<std::string, std::string>&)> handler) {
    if (Enabled()) PushMessages::get().messageReceived.add(std::move(handler));
}

// Gives work without a result a value, so that tryFor() can tell an end from a wait given up.
static Task<bool> ended(Routine work) {
    co_await work;
    co_return true;
}
// Whether it has worked. A service that fails or stays silent holds nobody up.
static Task<bool> tryFor(std::string what, std::string topic, Routine work) {
    bool isDone = false;
    FirebaseModule::DebugLog(what + " start = " + topic);
    try {
        const auto answer = co_await kitAnswer(ended(std::move(work)), afterAMinute());
        isDone = answer.has_value();
    } catch (const std::exception& e) {
        FirebaseModule::DebugLog(what + " exception = " + e.what());
    }
    // Logged after failures too, so this line alone does not prove success.
    FirebaseModule::DebugLog(what + " complete = " + topic);
    co_return isDone;
}

// Takes the list by value, because the coroutine still reads it after the caller has gone on.
// Enabled() is asked again for each topic, as the module may go away during a wait.
Routine FirebaseModule::SubscribeAsync(std::vector<std::string> topicTags) {
    for (const std::string& topic : topicTags) {
        if (Enabled() && !topic.empty())
            co_await tryFor("SubscribeAsync", topic, PushMessages::get().join(topic));
    }
}
Routine FirebaseModule::UnsubscribeAsync(std::vector<std::string> topicTags) {
    for (const std::string& topic : topicTags) {
        if (Enabled() && !topic.empty())
            co_await tryFor("UnsubscribeAsync", topic, PushMessages::get().leave(topic));
    }
}

Task<std::string> FirebaseModule::GetTokenAsync() {
    if (!Enabled()) co_return "";
    DebugLog("GetTokenAsync start = ");
    const auto token = co_await kitAnswer(PushMessages::get().token(), afterAMinute());
    DebugLog("GetTokenAsync complete = ");
    // Empty both after a minute of silence and when the services are off.
    // NotificationSystem::ChangeTopics() then stops before it marks its work as done, and so tries
    // again later.
    co_return token.value_or("");
}
Routine FirebaseModule::DeleteTokenAsync(std::function<void()> deleted) {
    if (!Enabled()) co_return;
    const bool isDone = co_await tryFor("DeleteTokenAsync", "", PushMessages::get().deleteToken());
    // Not called after a failure or a timeout: NotificationSystem clears its mark for recovery in
    // here, and must keep it until the service has really deleted the token.
    if (isDone && deleted) deleted();
}
// Asks the player for permission, however long he takes to answer.
Routine FirebaseModule::RequestPermissionAsync() {
    if (!Enabled()) co_return;
    DebugLog("RequestPermissionAsync start = ");
    co_await PushMessages::get().askPermission();
    DebugLog("RequestPermissionAsync complete");
}

} // namespace game
