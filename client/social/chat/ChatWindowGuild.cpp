// What the chat window has for guilds: what was said before, the notice of the masters, and a mark for lines.
#include <algorithm>
#include <utility>

#include "client/net/stores/DataStore.h"
#include "client/social/chat/ChatWindow.h"
#include "client/ui/windows/Window.h"
#include "client/widgets/marks/GuildMarkWidget.h"
#include "engine/loop/FrameLoop.h"
#include "engine/ui/layout/LayoutElement.h"
#include "records/guild/GuildChatItem.h"
#include "records/guild/GuildJoinStateSchema.h"

namespace game {

using NetMsg::GuildChatHistory;

// The session is tested first because its join state is read through it. A guild id alone is not
// enough: the join state must also satisfy the test for Member.
bool ChatWindow::isInGuild() const {
    const Session* const session = Session::instance();
    return session && DataStore::myGuildId() != 0 &&
           GuildJoinStateSchema::hasJoinedGuild(session->guildJoinState.get(), GuildMemberType::Member);
}

// Leaving or being banned clears the guild log and the flag that history came. A ban moves to the
// public channel in any case. Without a ban, that happens only if history had been received or a
// guild channel was selected, so a player who never had a guild stays where he is.
void ChatWindow::ChangedGuildInfo(bool banned) {
    if (banned || DataStore::myGuildId() == 0) {
        const bool hadGuild = std::exchange(receivedGuildChatHistory_, false);
        tabLogs_.clear(ChatType::Guild);
        const bool isThere = sendTab_ == ChatType::Guild || sendTab_ == ChatType::GuildUnion;
        if (banned || hadGuild || isThere) moveTo(ChatType::Public);
    }
    refreshTab();
    Invalidate();
}

// --- What was said before ---

void ChatWindow::askForHistory(int32_t index) {
    constexpr double longest = 30; // seconds
    // One request at a time: asked at second 100, a further call at 110 is dropped, and one at 130
    // passes even if no answer came. An answer or an error sets the limit to -1, which opens the
    // way at once.
    if (!isInGuild() || FrameLoop::realTime() < historyAskedUntil_) return;
    historyAskedUntil_ = FrameLoop::realTime() + longest;
    GuildChatHistory request;
    request.index = index;
    // The result itself is not used here; doUpdateGuildChatHistory is what turns such a result
    // into lines.
    const auto answered = [this](const GuildChatHistory::Result&) {
        receivedGuildChatHistory_ = true;
        onHistoryOver();
    };
    fetch(this, request, answered, [this](const ReqError&) {
        historyRefused_ = true;
        onHistoryOver();
    });
}

// Called when the request for older lines is over. The list is drawn anew, and can be scrolled again.
void ChatWindow::onHistoryOver() {
    historyAskedUntil_ = -1;
    moreDataLoadingIcon->setActive(false);
    Invalidate();
}

// The icon shows at once, while the request waits for the delay. The count goes out as the index
// of the request.
void ChatWindow::onGuildChatLoadMore(int32_t count) {
    moreDataLoadingIcon->setActive(true);
    startForLife(EngineHelper::delayed(2, [this, count] { askForHistory(count); }));
}

static void addNews(ChannelLogs::Logs& lines) {
    const auto guild = DataStore::instance().getMyGuild();
    if (!guild) return;
    for (const auto& news : guild->news) {
        // News for which Create gives nothing has no line and is left out.
        if (auto line = ChatLog::Create(*news)) lines.push_back(std::move(line));
    }
}

// Builds the guild log from nothing and replaces the old one whole, so lines of blocked senders go
// too. The guild's news joins only when the result carries the message list.
void ChatWindow::doUpdateGuildChatHistory(const GuildChatHistory::Result& result) {
    guildChatHistoryRemainCount_ = result.totalCount;
    ChannelLogs::Logs lines;
    for (const auto& item : result.chatmsgs) {
        if (item && !mine().blockUserInfo.isBlock(item->senderId)) lines.push_back(ChatLog::Create(*item));
    }
    if (result.chatmsgs.present()) addNews(lines);
    // Chat lines were added before news, and the stable sort keeps that order for equal times:
    // chat at 10 and 20 with news at 10 and 15 gives chat 10, news 10, news 15, chat 20.
    std::ranges::stable_sort(lines, {}, &ChatLog::receiveTime);
    tabLogs_.replace(ChatType::Guild, std::move(lines));
    Invalidate();
}

// --- The notice ---

void ChatWindow::showNotice() {
    const auto guild = DataStore::instance().getMyGuild();
    const bool isShown = sendTab_ == ChatType::Guild && guild && !guild->chatNotice.empty();
    guildChatNoticeObj->setActive(isShown);
    if (!isShown) return;
    const bool isWhole = guildChatNoticeFull->selected();
    guildChatNotice->setText(guild->chatNotice.get());
    // Text and wrapping are set before the height is asked for, as the height depends on them.
    // With a minimized height of 40, a whole notice of 70 gets 86, and one of 20 stays at 40.
    guildChatNotice->wraps = isWhole;
    guildChatNotice->fit = isWhole ? LabelFit::Free : LabelFit::Dots;
    const float margins = 16;
    guildChatNoticeObj->need<LayoutElement>().preferredHeight =
        isWhole ? std::max(guildChatNoticeMinimizedHeight, guildChatNotice->preferredHeight() + margins)
                : guildChatNoticeMinimizedHeight;
}

// --- The mark before the player's lines. Those of other servers do not know the guild ---

void ChatWindow::OnGuildLink() {
    const auto joined = Session::instance()->guildJoinState;
    // Each call flips the mark, but it can only turn on for a guild member outside the Global
    // channel.
    guildMarkObj->setActive(isInGuild() && sendTab_ != ChatType::Global && !guildMarkObj->activeSelf());
    if (joined) guildMarkWidget->Set(joined->guildId, joined->mark);
}

// The visible mark is itself the switch for the prefix. isInGuild has made sure of the session
// before the guild's name is read from it.
std::string ChatWindow::GetChatFormatText(const std::string& msg) const {
    if (!guildMarkObj->activeSelf() || !isInGuild()) return msg;
    return format("<guild>{0}</guild>{1}", Session::instance()->guildJoinState->guildName, msg);
}

} // namespace game
