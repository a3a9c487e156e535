/*
 * Sorts lines into the lists of the open tabs and tells which tabs hold something unread. Nothing
 * is counted: each list remembers the newest line that was seen, and there is news while the
 * newest line belonging to that tab is another one.
 */
#include "client/social/chat/ChannelLogs.h"

#include <algorithm>

namespace game {

// What is said to all servers stands among what is said to this one.
static ChatType tabOf(ChatType type) {
    return type == ChatType::Global ? ChatType::World : type;
}

bool ChannelLogs::file(const ChatLog::Ptr& line) {
    const ChatType tab = tabOf(line->type);
    if (!lists_.contains(tab)) return false;
    if (tab == ChatType::Guild) { // all that the guild says is kept until its history comes again
        lists_[tab].lines.push_back(line);
        return true;
    }
    // A World line is listed under Public too, a Global one is not, though both have the tab
    // World.
    if (line->type == ChatType::World) add(ChatType::Public, line);
    add(tab, line);
    return true;
}

void ChannelLogs::add(ChatType tab, const ChatLog::Ptr& line) {
    ChatClient::AddMsg(lists_[tab].lines, line);
}

void ChannelLogs::replace(ChatType tab, Logs lines) {
    // Asked before the exchange: seen points to an old line, and lines are compared by pointer, so
    // afterwards all would look new.
    const bool wasSeen = !hasNews(tab);
    lists_[tab].lines = std::move(lines);
    if (wasSeen) see(tab);
}

ChatLog::Ptr ChannelLogs::newest(ChatType tab, const List& list) {
    const auto last = std::find_if(list.lines.rbegin(), list.lines.rend(),
                                   [=](const auto& line) { return tabOf(line->type) == tab; });
    return last == list.lines.rend() ? nullptr : *last;
}

bool ChannelLogs::hasNews(ChatType tab) const {
    const auto found = lists_.find(tab);
    const ChatLog::Ptr last = found == lists_.end() ? nullptr : newest(tab, found->second);
    return last && last != found->second.seen;
}

void ChannelLogs::see(ChatType tab) {
    List& list = lists_[tab];
    list.seen = newest(tab, list);
    if (tab != ChatType::Public) return;
    const ChatLog::Ptr ofWorld = newest(ChatType::World, lists_[ChatType::World]);
    // If the newest is a Global line, Public does not show it, and World stays unread.
    if (ofWorld && ofWorld->type == ChatType::World) see(ChatType::World); // it stands there, too
}

} // namespace game
