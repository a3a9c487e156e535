#pragma once

#include <atomic>
#include <cstdint>

namespace game {

// Whether this code runs in a game server, which decides what happens in a battle, or in a client, which is
// told. One answer for the process, given before its battles run:
//
//     Skill::server = true;
//
// A thread can have an answer of its own, to run both sides in one process:
//
//     const ServerFlag::OnThisThread client(false);
class ServerFlag {
public:
    operator bool() const {
        return ofThread_ == none ? process_.load(std::memory_order_relaxed) : ofThread_ != 0;
    }
    ServerFlag& operator=(bool server) {
        process_ = server;
        return *this;
    }

    class [[nodiscard]] OnThisThread {
    public:
        explicit OnThisThread(bool server) : before_(ofThread_) { ofThread_ = server; }
        OnThisThread(const OnThisThread&) = delete;
        OnThisThread& operator=(const OnThisThread&) = delete;
        ~OnThisThread() { ofThread_ = before_; }

    private:
        int8_t before_;
    };

private:
    static constexpr int8_t none = -1;
    static inline thread_local constinit int8_t ofThread_ = none;

    std::atomic<bool> process_ = false;
};

} // namespace game
