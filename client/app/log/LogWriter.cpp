/*
 * Collects log lines and direct reports on whatever thread they arise and posts them as web forms
 * from the main thread. The Listener, which the Logger calls, filters lines, drops repeated titles
 * and queues Reports under a lock. onFrame takes the queue, adds what GetEnvString knows of the
 * client and the device, and starts a PostNetwork per report while there is a LoginModule. DoInit
 * has to run first, since it makes the Listener that the setters and sendLog work on.
 */
#include "client/app/log/LogWriter.h"

#include <algorithm>
#include <atomic>
#include <limits>
#include <mutex>
#include <unordered_set>
#include <utility>
#include <vector>

#include "client/app/status/VersionCheckModule.h"
#include "client/net/login/LoginModule.h"
#include "client/net/session/Session.h"
#include "client/net/web/WebPlatform.h"
#include "client/platform/PlatformUtil.h"
#include "client/platform/services/FirebaseModule.h"
#include "core/generic/Exception.h"
#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "core/time/DateTimeOffset.h"
#include "core/time/TimeUtil.h"
#include "engine/device/Device.h"
#include "engine/web/Web.h"

namespace game {

namespace {

// Faults of engines and devices that nobody can mend.
constexpr std::string_view filters[] = {
    "Screen position out of view frustum",
    "Cannot create FMOD",
    "Disk full",
    "RenderingCommandBuffer",
    "Cannot load audio",
    "Unable to read header from archive file",
    "UnauthorizedAccessException: Access to the path",
    "not_manager",
    "AssetBundleDB.Load voice/",
    "UNMATCH BUNDLE VER: voice/",
    "CouponUse",
    "Sprite Atlas : Exception triggering ",
    "Failed getting load state of FSB",
};

// PostNetwork begins its outcome lines with these and onFrame recognises them by it, so both must
// use the same text.
constexpr std::string_view reported = "Error reported ", failed = "Error report failed ";

bool CheckFilter(std::string_view title) {
    return std::ranges::none_of(filters,
                                [=](std::string_view each) { return title.find(each) != title.npos; });
}

LogMessageType typeOf(std::string_view line, int32_t level) {
    if (level == Logger::levelInfo) return LogMessageType::Log;
    if (level == Logger::levelWarning) return LogMessageType::Warning;
    return line.starts_with("Exception: ") ? LogMessageType::Exception : LogMessageType::Error;
}

} // namespace

struct LogWriter::Report {
    std::string title, stack, dump, localdate;
};

// What all threads share. The form is for the main thread, since it asks the client how things are.
class LogWriter::Listener final : public Logger::IOutput {
public:
    // No message type's number reaches this, so isWanted stays false and HandleLog is left with
    // errors alone.
    static constexpr int32_t none = std::numeric_limits<int32_t>::max();
    std::atomic<int32_t> logReportLevel = none;
    std::atomic<bool> hasUrl = false;

    int32_t level() const override { return Logger::levelInfo; }
    void printLine(std::string_view, std::string_view str, int32_t level, uint32_t) override {
        if (hasUrl && level >= Logger::levelInfo) HandleLog(str, typeOf(str, level));
    }

    void add(std::string_view title, std::string_view stack, std::string_view dump, bool forced) {
        // The URL is tested first, so a title that comes while reporting is off is not remembered
        // as reported. A forced report skips isNew altogether: neither the filters nor earlier
        // reports hold it back, and its title is not remembered.
        if (!hasUrl || (!forced && !isNew(title))) return;
        // The time is fixed here, so the report tells when the fault came up and not when onFrame
        // posted it.
        Report report{std::string(title), std::string(stack), std::string(dump),
                      TimeUtil::Now().toLocal().text("yy-MM-dd HH:mm:ss")};
        if (stack.empty()) report.stack = Exception(report.title).stackTrace();
        // isNew locks the same mutex, which is not recursive, so it must have returned before this
        // guard is taken.
        const std::lock_guard guard(lock_);
        waiting_.push_back(std::move(report));
    }

    std::vector<Report> take() {
        const std::lock_guard guard(lock_);
        return std::exchange(waiting_, {});
    }

private:
    void HandleLog(std::string_view line, LogMessageType type) {
        const bool isError = type == LogMessageType::Error || type == LogMessageType::Exception;
        const bool isWanted = static_cast<int32_t>(type) >= logReportLevel;
        // A "[DONTSEND]" error is one that its author also hands to sendLog, so posting the line
        // would double it; a report level that takes in errors lets it through all the same.
        if (!isWanted && (!isError || line.starts_with("[DONTSEND]"))) return;
        // Without the marker find gives npos and min makes that the line's length: the whole line
        // is the title and add gets an empty stack. "Exception: x\nStackTrace: y" is cut at 12,
        // and the stack keeps the marker.
        const std::size_t stack = std::min(line.find("\nStackTrace: "), line.size());
        add(line.substr(0, stack), line.substr(stack), {}, false);
    }

    bool isNew(std::string_view title) {
        if (!CheckFilter(title)) return false;
        const std::lock_guard guard(lock_);
        // emplace tests and records in one step under the lock, so of two threads with the same
        // title one gets true.
        return reported_.emplace(title).second;
    }

    std::mutex lock_;
    std::unordered_set<std::string> reported_; // titles
    std::vector<Report> waiting_;
};

// --- The module ---

Routine LogWriter::DoInit(TaskToken) {
    listener_ = std::make_shared<Listener>();
    SetReportUrl(VersionCheckModule::serverstatus().ServerInfo.CrashReport.URL);
    if (Session::IsManager()) SetLogReportLevel(LogMessageType::Error);
    // The Listener joins the Logger last, when its URL and level are set; lines logged before this
    // are not reported.
    Logger::Add(listener_);
    co_return;
}

void LogWriter::onDestroy() {
    // Compares addresses, so other outputs stay; before DoInit listener_ is null and matches none.
    Logger::Remove([this](const Logger::IOutput& each) { return &each == listener_.get(); });
}

void LogWriter::OnLogIn(TeamInfo& team) {
    const Session* session = Session::instance();
    const GuildJoinStateSchema* guild = session ? session->guildJoinState.get() : nullptr;
    const CrashReport& settings = VersionCheckModule::serverstatus().ServerInfo.CrashReport;
    SetLogReportLevel(settings.GetLogLevel(team, guild, PlatformUtil::deviceId()));
}

void LogWriter::SetReportUrl(const std::string& reportUrl) {
    url_ = reportUrl;
    listener_->hasUrl = !reportUrl.empty();
}

void LogWriter::SetLogReportLevel(std::optional<LogMessageType> level) {
    listener_->logReportLevel = level ? static_cast<int32_t>(*level) : Listener::none;
}

// --- Reports ---

void LogWriter::sendLog(const std::string& title, const std::string& stack, const std::string& dump,
                        bool forced) {
    if (listener_) listener_->add(title, stack, dump, forced);
}

void LogWriter::onFrame() {
    if (!listener_) return;
    for (const Report& each : listener_->take()) {
        if (!LoginModule::Instance) continue;
        WebForm form;
        for (const auto& [key, value] : GetEnvString(each.title, each.stack, each.dump, each.localdate)) {
            form.add(key, value);
        }
        const bool isOutcome = each.title.starts_with(reported) || each.title.starts_with(failed);
        // PostNetwork goes on after this loop has ended, which is why it takes the address and the
        // form by value.
        startForLife(PostNetwork(url_, std::move(form), isOutcome));
    }
}

// Logs how the request for a log line went, but not for a line that itself is such an outcome: each would
// bring the next one without end.
Routine LogWriter::PostNetwork(std::string url, WebForm form, bool isOutcome) {
    const WebReply reply = co_await Web::post(url, form);
    if (isOutcome) co_return;
    Logger::Log(reply.error.empty() ? std::string(reported) + reply.body : std::string(failed) + reply.error);
}

LogWriter::Fields LogWriter::GetEnvString(const std::string& title, const std::string& stacktrace,
                                          const std::string& dump, const std::string& localdate) {
    // A report can come before the login, so what is not known yet gets a placeholder (-1, an
    // empty text, "<nullteam>") and the set of keys stays the same.
    const LoginModule* login = LoginModule::Instance;
    const auto account = login ? login->platformSvr_AuthAccount() : nullptr;
    constexpr uint64_t megabyte = 1024 * 1024;
    Fields fields;
    const auto add = [&fields](const char* key, const FormatArg& value) { fields.add(key, toText(value)); };
    add("accounttype", account ? static_cast<int32_t>(account->accountType_authed) : -1);
    add("accountid", account ? toText(account->userNid) : "");
    add("ostype", static_cast<int32_t>(PlatformUtil::platform));
    add("osversion", Device::system());
    add("version", VersionCheckModule::appVersion());
    add("report", title);
    add("stack", stacktrace);
    add("networkip", "");
    add("localdate", localdate);
    add("teamid", Session::HasInstance() ? toText(Session::teamId()) : "<nullteam>");
    add("deviceid", GameClient::Instance ? PlatformUtil::deviceId() : "<nulldeviceid>");
    add("devicemodel", Device::model());
    const bool isSignedIn = login && login->user();
    add("gameserveridx", isSignedIn ? LoginStep::User::selectedGameServerIdx() : -1);
    add("platform", WebPlatform::Request::platformServerAddr);
    add("processortype", Device::processor());
    add("graphicsdevicetype", Device::graphics.api);
    add("graphicsdevicename", Device::graphics.name);
    add("graphicsdevicevendor", Device::graphics.vendor);
    add("systememorysize", Device::totalMemory() / megabyte);
    add("graphicsmemorysize", 0); // nobody tells
    add("packetdump", dump);
    return fields;
}

void LogWriter::SetCustomKey(const std::string& key, const std::string& value) {
    FirebaseModule::SetCustomKey(key, value);
}

} // namespace game
