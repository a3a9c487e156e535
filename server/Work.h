#pragma once

#include <ctime>
#include <utility>

#include "server/Connection.h"

namespace game {

// Measures the work that a client's request makes, from here to the end of this object. The more it is, the
// later the client has its next turn.
class Work {
public:
    // False where everything has to happen alike on every machine: then no work is measured.
    inline static constinit bool isCounted = true;

    explicit Work(Connection& client) : client_(client) {}
    ~Work() {
        isFor_ = before_;
        if (isCounted) client_.countWork(now() - since_);
    }
    Work(const Work&) = delete;
    Work& operator=(const Work&) = delete;

    // The seconds that this thread has worked or waited for the disk, as all clients wait with it. Time that
    // the machine gives to other programs does not count.
    static double now() {
        timespec time{};
        clock_gettime(CLOCK_THREAD_CPUTIME_ID, &time);
        return static_cast<double>(time.tv_sec) + static_cast<double>(time.tv_nsec) / 1e9 + waited;
    }
    inline static thread_local double waited = 0; // for the disk, in seconds
    // The seconds that it took to save what the last frame's requests have changed. The next frame has that
    // much less time for requests.
    inline static double owed = 0;
    // Whether it is a request of this client that is being answered.
    static bool isFor(const Connection& client) { return isFor_ == &client; }
    // Call it when others hear of what the present request does: each of them has to read that.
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
