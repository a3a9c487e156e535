#pragma once

#include <ctime>
#include <utility>

#include "server/Connection.h"

namespace game {

// As long as it lives, the server works for that client, which has its next turn the later.
class Work {
public:
    inline static constinit bool isCounted = true; // not where all has to happen alike on every machine

    explicit Work(Connection& client) : client_(client) {}
    ~Work() {
        isFor_ = before_;
        if (isCounted) client_.countWork(now() - since_);
    }
    Work(const Work&) = delete;
    Work& operator=(const Work&) = delete;

    // Seconds that this thread has worked: on a busy machine they do not grow while others do. All wait for
    // the disk with who asks for it, so that is work, too.
    static double now() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9 + waited;
    }
    inline static thread_local double waited = 0; // for the disk, in seconds
    // What the last frame's requests have made of work behind their answers, in seconds: there is so much
    // less for those of the next one.
    inline static double owed = 0;
    // Now: he has asked for something.
    static bool isFor(const Connection& client) { return isFor_ == &client; }
    // Others hear of it, who have to read that.
    static void countNews() {
        if (isFor_) isFor_->countNews();
    }

private:
    Connection& client_;
    const double since_ = now();
    inline static constinit Connection* isFor_ = nullptr;
    Connection* const before_ = std::exchange(isFor_, &client_);
};

} // namespace game
