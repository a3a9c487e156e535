/*
 * Holds the macros of one character in one language and stores them as a single escaped text.
 * Callers run ensureLoaded before they use the list, and saveCurrent after they change it.
 */
#include "client/social/chat/MacroChatData.h"

#include "client/assets/text/LocalStringMgr.h"
#include "client/net/session/Session.h"
#include "core/text/Format.h"
#include "core/text/TextUtil.h"

namespace game {

namespace HeroDependency = ClientSaveData::HeroDependency;

static constexpr std::string_view Header = "MACRO", ownerName = "MacroChatWidget";

void MacroChatData::ensureLoaded() {
    const LanguageType language = LocalStringMgr::CurLang();
    if (loadedTeamId_ == Session::teamId() && loadedLang_ == language) return;
    // Set before deserialize, which may fall back to makeDefault, and that saves under these two
    // values.
    loadedTeamId_ = Session::teamId();
    loadedLang_ = language;
    deserialize(HeroDependency::Get(loadedTeamId_, ownerName, toText(language)));
}

void MacroChatData::saveCurrent() const {
    if (loadedTeamId_ != 0) HeroDependency::Set(loadedTeamId_, ownerName, *this, toText(loadedLang_));
}

void MacroChatData::makeDefault() {
    macros.clear();
    const std::string texts = LocalStringMgr::getString("chatmacros", "default");
    for (const std::string_view text : split(texts, ';')) macros.emplace_back(text);
    saveCurrent();
}

// A comma of a text has a backslash before it, as a backslash has.
std::string MacroChatData::serialize() const {
    std::string saved(Header);
    for (const std::string& macro : macros) {
        saved += ',';
        for (const char each : macro) {
            if (each == ',' || each == '\\') saved += '\\';
            saved += each;
        }
    }
    return saved;
}

static std::vector<std::string> piecesOf(std::string_view saved) {
    std::vector<std::string> pieces(1);
    for (std::size_t i = 0; i < saved.size(); ++i) {
        // A backslash counts as an escape only before a comma or another backslash; elsewhere it
        // is kept. So MACRO,a\,b gives two pieces, MACRO and a,b.
        const bool isEscaped =
            saved[i] == '\\' && i + 1 < saved.size() && (saved[i + 1] == ',' || saved[i + 1] == '\\');
        if (saved[i] == ',') {
            pieces.emplace_back();
        } else {
            pieces.back() += isEscaped ? saved[++i] : saved[i];
        }
    }
    // An empty macro is therefore gone after saving and loading.
    std::erase(pieces, "");
    return pieces;
}

void MacroChatData::deserialize(std::string_view text) {
    macros = piecesOf(text);
    // The header alone is a valid empty list, so a player who deleted all his lines does not get
    // the defaults back.
    if (macros.empty() || macros.front() != Header) return makeDefault();
    macros.erase(macros.begin());
}

} // namespace game
