#pragma once

#include <map>

#include "client/social/chat/ChatClient.h"

namespace game {

// The lines as the chat window lists them, a list for each of its tabs, and what the player has seen there.
class ChannelLogs {
public:
    using Logs = ChatClient::Logs;

    void open(ChatType tab) { lists_[tab]; } // it lists lines from now on
    const Logs& of(ChatType tab) { return lists_[tab].lines; }

    // Puts a line into the tabs that show it. False for one that nobody lists.
    bool file(const ChatLog::Ptr& line);
    void add(ChatType tab, const ChatLog::Ptr& line); // into that tab alone
    // What is new among them counts as seen where all was seen before.
    void replace(ChatType tab, Logs lines);
    void clear(ChatType tab) { lists_[tab] = {}; }

    bool hasNews(ChatType tab) const;
    void see(ChatType tab);

private:
    struct List {
        Logs lines; // oldest first
        ChatLog::Ptr seen;
    };
    static ChatLog::Ptr newest(ChatType tab, const List& list); // that belongs there; or null
    std::map<ChatType, List> lists_;
};

} // namespace game
