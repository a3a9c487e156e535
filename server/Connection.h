#pragma once

#include <cstdint>
#include <deque>
#include <span>
#include <vector>

#include "core/tools/FileDescriptor.h"
#include "sync/INetMsgSession.h"

namespace game {

class LoopbackServer;

// The server's end of one client's connection. What is sent leaves at the end of the frame, all at once. What
// the socket does not take then follows in later frames.
class Connection : public INetMsgSession {
public:
    Connection(LoopbackServer& server, FileDescriptor socket, uint32_t index);

    uint64_t id() const override { return index_; }
    uint32_t sessionIdx() const override { return index_; }
    bool isAuthd() const override { return true; } // login server and game server are one
    void Send(const NetMsgResult& result) override;
    void Close() override { open_ = false; } // at the end of the frame
    void AddToSection(uint64_t, int32_t, int32_t) override {}
    void LeaveSection(uint64_t, int32_t, int32_t) override {}

    // Sends a whole packet. The same one may go to several clients.
    void write(std::span<const uint8_t> bytes);
    void flush(); // hands the socket as much as it takes
    // Adds what has arrived, at most as much as the longest packet. Closes this when the client has.
    void read(std::vector<uint8_t>& arrived);
    bool isOpen() const { return open_; }
    int socket() const { return socket_.get(); }
    std::size_t unread() const { return leaving_.size(); } // bytes that wait for the socket
    void closeUnread(); // because the client reads too little of what it is sent

    // Whether the client's next request, of so many bytes, may be answered in this frame, and counts it then.
    // Else it waits for a later frame: each client has only so many requests in a second.
    bool hasTurn(int32_t length);
    double load() const; // the client's requests of the last seconds; long and slow ones count as several
    // The seconds for which nothing was heard of the client until just now: the network may have held up what
    // it has said meanwhile.
    double heldUp() const { return heldUp_; }
    // Counts a request as several when it was a lot of work.
    void countWork(double seconds);
    // Counts a request as several because others hear of it.
    void countNews();

    bool isSignedIn = false; // its player has an account
    // FrameLoop::realTime when the client has connected or, once it is signed in, was last heard.
    double since;

private:
    struct Delayed {
        uint64_t frame; // in which it leaves
        std::vector<uint8_t> bytes;
    };

    LoopbackServer& server_;
    const FileDescriptor socket_;
    const uint32_t index_;
    std::deque<Delayed> delayed_;
    std::vector<uint8_t> leaving_; // for the socket
    std::size_t gone_ = 0;         // how many of these bytes it has taken
    bool open_ = true;
    double requests_;  // the load at countedAt_
    double countedAt_; // FrameLoop::realTime
    double heardAt_;   // FrameLoop::realTime of the last request
    double heldUp_ = 0;
};

} // namespace game
