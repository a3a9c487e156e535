#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <mutex>
#include <string_view>

#include "core/log/ProgramLog.h"

namespace game {

class GameServer;

// The log of a server whose operators keep it. Any program may ask for things all day, and would fill their
// disk. So there are so many lines a minute for each client, all clients together and whatever else happens.
// Long lines of clients count as several.
// What clients ask and are refused has room of its own: it hides nothing that players have lost, got or paid,
// however much they do in that minute.
// Errors of the server itself have room of their own, too: warnings about strangers hide none. So do clients
// whose players are no beginners: a program signs in as hundreds of others, and would hide what it does to
// them.
class ServerLog : public ProgramLog {
public:
    static constexpr int32_t mostAsked = 100, mostOfClient = 300; // of each client, besides one another
    static constexpr int32_t mostOfClients = 10'000, mostOfOthers = 1'000;

    void printLine(std::string_view prefix, std::string_view str, int32_t level,
                   uint32_t sessionIdx) override;

    // Who has asked for what since the last time, which the server then forgets. Who has gone meanwhile is
    // left out.
    static void tellRequests(GameServer& server);
    // Logs what a client asks or is refused.
    static void tellAsked(std::string_view line, uint32_t sessionIdx);

private:
    struct Written { // in this minute
        int32_t ofKnown = 0, ofStrangers = 0;
        std::map<uint32_t, int32_t> lines;        // by client; UINT32_MAX for the server's errors
        std::map<uint64_t, int32_t> linesOfKnown; // by account: who comes again has no more room
    };

    // Whether there is room for one more line of that client, 0 for none. Tells of the last one.
    bool hasRoom(uint32_t sessionIdx, int32_t level, std::size_t length, bool& isLast);

    static std::mutex lock_;
    // The accounts of those who are no beginners, by their clients, when `tellRequests` was called last.
    static std::map<uint32_t, uint64_t> known_;
    int64_t minute_ = 0;
    Written asked_, others_;
};

} // namespace game
