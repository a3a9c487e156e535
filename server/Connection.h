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

    // Bytes as they are, behind what waits. A packet may go to several clients.
    void write(std::span<const uint8_t> bytes);
    void flush();
    // What has arrived, at most as much as the longest packet; the end of the connection closes it.
    void read(std::vector<uint8_t>& arrived);
    bool isOpen() const { return open_; }
    int socket() const { return socket_.get(); }
    std::size_t unread() const { return leaving_.size(); } // bytes that wait for the socket
    void leaveUnread();                                    // it reads too little

    // Whether it may ask for one thing more in this frame, of so many bytes. What it may not yet, waits.
    bool hasTurn(int32_t length);
    double load() const; // what it has asked for lately, in requests
    // For so many seconds the network may have held up what it says now: nothing was heard of it before.
    double heldUp() const { return heldUp_; }
    // One that was a lot of work counts as many, whatever it asked for: nobody else waits for that client.
    void countWork(double seconds);
    // So does what all others in a field or a guild hear of: clients walk and strike some times in a second.
    void countNews();

    bool isSignedIn = false; // its player has an account
    double since; // FrameLoop::realTime when it came, or once signed in, when it last said something

private:
    struct Delayed {
        uint64_t frame; // when it leaves
        std::vector<uint8_t> bytes;
    };

    LoopbackServer& server_;
    const FileDescriptor socket_;
    const uint32_t index_;
    std::deque<Delayed> delayed_;
    std::vector<uint8_t> leaving_;
    std::size_t gone_ = 0; // of them
    bool open_ = true;
    double requests_;  // lately, long and slow ones count more
    double countedAt_; // FrameLoop::realTime
    double heardAt_;   // the same, of its last request
    double heldUp_ = 0;
};

} // namespace game
