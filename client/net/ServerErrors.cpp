/*
 * Turns an error text from the server into a toast. Errors that carry values after dots are taken
 * apart and shown in their own way first; then the whole text, in lower case, is looked up among
 * the error messages. The result tells whether the error was dealt with here.
 */
#include "client/assets/text/LocalStringMgr.h"
#include "client/net/GameClient.h"
#include "client/net/session/Session.h"
#include "client/ui/buttons/ContentLocks.h"
#include "client/ui/toasts/Toast.h"
#include "core/log/Logger.h"
#include "core/text/TextUtil.h"
#include "core/time/TimeStringUtil.h"
#include "data/quests/ContentsUnlockTable.h"

namespace game {

// What follows the first word of an error such as "chatlock.3.0". Missing ones are empty.
using Values = std::vector<std::string_view>;
static Values valuesOf(std::string_view error) {
    Values values = split(error, '.');
    // Pads or cuts to three parts, so that both values can be read without a check: "chatlock.3"
    // gives "3" and an empty one. They are views into the error, which has to outlive them.
    values.resize(3);
    return {values[1], values[2]};
}

// "contentlocked.Pet.Level"
static void showContentLock(const Values& values) {
    ContentType content{};
    UnlockParamType reason{};
    if (!EnumUtil<ContentType>::TryParse(values[0], true, content)) return;
    if (!EnumUtil<UnlockParamType>::TryParse(values[1], true, reason)) return;
    ContentLocks::ShowLockedMsg(content, reason);
}

// "chatlock.3.1767225600": the kind of the lock and its end, 0 for none.
static void showChatLock(const Values& values) {
    uint32_t kind = 0, end = 0;
    if (!tryParse(values[0], kind)) return;
    tryParse(values[1], end);
    // "chatlock.3.0" shows the text "chatlock.3"; with an end in the future form,
    // "chatlock.3.1767225600", it is "chatlockterm.3" with the time that remains.
    if (end == 0) return Toast::ShowMsg(Toast::Key(format("chatlock.{0}", kind)));
    const std::string remain = TimeStringUtil::GetRemainTimeString(end, TimeStringUtil::fmtStr.remain, true);
    Toast::ShowMsg(Toast::KeyWithParam(format("chatlockterm.{0}", kind), {remain}));
}

bool GameClient::onError(const std::string& msg) {
    if (msg.starts_with("[OnDBResult]")) {
        Logger::Warning(msg);
        return true;
    }
    if (msg.starts_with("contentlocked.")) showContentLock(valuesOf(msg));
    if (msg.starts_with("chatlock.")) showChatLock(valuesOf(msg));
    if (msg == "not_in_battlestate") return true;
    if (msg == "DisconnectByDuplicated" && Session::instance()) Session::instance()->KickFromServer = true;

    const std::string key = toLower(msg);
    // The lock toasts above do not return, so this lookup decides the result for them too.
    if (!LocalStringMgr::hasString("errormsgs", key)) return false;
    Toast::ShowMsg(Toast::Key("errormsgs", key));
    return true;
}

} // namespace game
