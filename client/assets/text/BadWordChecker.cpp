/*
 * Loads bad words at the start, asks a server for a newer list and judges texts by them. DoInit
 * first gives words_ the stored version and a way to read the saved list; then checkServer fetches
 * a description and, if the version calls for it, the list itself. updateFromServer puts that into
 * words_, then into a file and the preferences for the next start. The checks for chats and names
 * reject unsupported letters before they ask words_.
 */
#include "client/assets/text/BadWordChecker.h"

#include <algorithm>
#include <chrono>
#include <fstream>
#include <sstream>

#include "client/app/status/VersionCheckModule.h"
#include "client/assets/packs/StreamNumbers.h"
#include "client/net/web/WebClientExtension.h"
#include "client/ui/helpers/Helper.h"
#include "core/json/JsonSerialize.h"
#include "core/text/LetterCase.h"
#include "core/text/Utf16.h"
#include "core/tools/FileUtil.h"
#include "engine/device/Preferences.h"
#include "engine/web/Web.h"

namespace game {

namespace {

constexpr const char* versionKey = "BadWordsVersion";
constexpr uint32_t longestList = 16 << 20; // bytes

std::filesystem::path extensionFile() {
    return Helper::PathForDocumentsFile(BadWordMain::BadWordsFileName);
}

std::string readExtension() {
    std::ifstream file(extensionFile(), std::ios::binary);
    // A missing file gives an empty text, and so does one that is cut short or names too great a
    // length.
    try {
        return file ? StreamNumbers::readText(file, longestList) : "";
    } catch (const Exception&) {
        return {}; // it is fetched again
    }
}

using Deadline = std::chrono::steady_clock::time_point;

// Throws unless all of it comes in time.
Task<std::string> fetch(std::string url, Deadline deadline) {
    using std::chrono::milliseconds;
    // Both requests share one deadline: if the first takes 4 of 10 seconds, the second gets 6.
    // Past the deadline a request still gets 1 ms, not zero or a negative time.
    const auto left = std::chrono::duration_cast<milliseconds>(deadline - Deadline::clock::now());
    WebRequest request{.url = std::move(url), .maxReply = longestList};
    request.timeout = static_cast<int32_t>(std::max(left, milliseconds(1)).count());
    const WebReply reply = co_await Web::send(std::move(request));
    if (reply.status != 200 || !reply.error.empty()) throw Exception("There is no list");
    co_return WebClientExtension::readText(reply);
}

} // namespace

Routine BadWordChecker::DoInit(TaskToken) {
    words_.loadDataFile(Preferences::text(versionKey), readExtension);
    try {
        co_await checkServer();
    } catch (const std::exception&) { // the filter keeps what it has
    }
}

Routine BadWordChecker::checkServer() {
    const Deadline deadline = Deadline::clock::now() + std::chrono::milliseconds(longestWait);
    const std::string url = VersionCheckModule::badWordInfoURL();
    if (url.empty()) co_return;
    const std::string text = co_await fetch(url, deadline);
    const auto info = JsonSerialize::deserializeFromJson<BadWordMain::BadWordsInfo>(text, false);
    if (!info || info->extendurl.empty() || words_.compareVersion(info->version)) co_return;
    const std::string list = co_await fetch(info->extendurl, deadline);
    updateFromServer(list, info->version);
}

void BadWordChecker::updateFromServer(const std::string& badWords, const std::string& version) {
    words_.updateFromServer(badWords, version);
    if (words_.curVersion != version) return; // the list is empty
    std::ostringstream file;
    // The length in front lets readExtension notice a file that was cut short.
    StreamNumbers::write(file, badWords);
    std::filesystem::create_directories(extensionFile().parent_path());
    FileUtil::writeText(extensionFile(), file.str());
    // Stored after the file; the other way round, a stop in between could leave the new version
    // number beside the old list.
    Preferences::set(versionKey, words_.curVersion);
    Preferences::save();
}

// --- Checks ---

bool BadWordChecker::checkSupportLanguage(std::string_view text, BuildStage edition) {
    if (edition != BuildStage::LARCH) return true;
    const auto isSupported = [](char16_t unit) {
        constexpr std::u16string_view signs = u"!@#$%^&*()?~<>_=+',.-";
        // Letters are compared in small form: 'A' (0x41) becomes 'a' (0x61). Digits and signs use
        // the unit itself. Characters beyond 16 bits arrive as two surrogates, which match
        // nothing, so a single emoji makes the text unsupported.
        const char16_t letter = unit | 0x20;
        return (letter >= u'a' && letter <= u'z') || (unit >= u'0' && unit <= u'9') ||
               signs.find(unit) != signs.npos || isWhiteSpace(unit);
    };
    return !text.empty() && std::ranges::all_of(toUtf16(text), isSupported);
}

bool BadWordChecker::checkBadWordChat(std::string_view text) const {
    return !checkSupportLanguage(text) || words_.checkBadWordNew(text);
}

bool BadWordChecker::checkBadWordName(std::string_view text, Text& filtered) const {
    if (checkSupportLanguage(text)) return words_.checkBadWordNewWithName(text, filtered);
    // A text with unsupported letters is reported whole, and words_ isn't asked.
    filtered = text;
    return true;
}

bool BadWordChecker::isValidTeamname(std::string_view name, Text& filtered) const {
    // An empty name is refused before `filtered` is touched; checkSpcharWord runs last and doesn't
    // fill it.
    return !name.empty() && !checkBadWordName(name, filtered) && !checkSpcharWord(name);
}

} // namespace game
