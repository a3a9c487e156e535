/*
 * Runs work on detached threads of two pools, which start threads on demand and keep them for
 * later work. Callers queue work under the pool's lock, and threads take it from the front and run
 * it unlocked. Finishing waits until both pools are idle or the time is up.
 */
#include "engine/loop/Background.h"

#include <condition_variable>
#include <deque>
#include <mutex>
#include <thread>

#include "engine/loop/BackgroundWait.h"

namespace game::internal {

namespace {

class Workers {
public:
    explicit Workers(std::size_t maxThreads) : maxThreads_(maxThreads) {}

    void run(std::function<void()> work) {
        const std::lock_guard lock(lock_);
        work_.push_back(std::move(work));
        // A woken thread counts as idle until it has taken its work, so the queue's length
        // matters: with one idle thread and two entries, 1 < 2 starts another.
        if (idle_ < work_.size() && threads_ < maxThreads_) {
            std::thread([this] { runAll(); }).detach();
            ++threads_;
        }
        wake_.notify_one();
    }
    void finish(std::chrono::steady_clock::time_point end) {
        std::unique_lock lock(lock_);
        // An empty queue is not enough, as the last work may still run.
        rest_.wait_until(lock, end, [this] { return work_.empty() && idle_ == threads_; });
    }

private:
    [[noreturn]] void runAll() {
        for (;;) take()();
    }

    std::function<void()> take() {
        std::unique_lock lock(lock_);
        ++idle_;
        rest_.notify_all();
        wake_.wait(lock, [this] { return !work_.empty(); });
        --idle_;
        auto work = std::move(work_.front());
        work_.pop_front();
        return work;
    }

    const std::size_t maxThreads_;
    std::mutex lock_;
    std::condition_variable wake_;
    std::condition_variable rest_; // when a thread has nothing to do
    std::deque<std::function<void()>> work_;
    std::size_t idle_ = 0;
    std::size_t threads_ = 0;
};

} // namespace

// They may still work when the program ends.
static Workers& workers() {
    static auto* workers = new Workers(32);
    return *workers;
}
static Workers& waiters() {
    static auto* waiters = new Workers(128); // a thread that waits costs little
    return *waiters;
}

void runInBackground(std::function<void()> work) {
    workers().run(std::move(work));
}
void waitInBackground(std::function<void()> work) {
    waiters().run(std::move(work));
}

} // namespace game::internal

void game::finishBackground(std::chrono::milliseconds limit) {
    // One end for both: of 200 ms, if the first pool takes 150, the second has 50 left.
    const auto end = std::chrono::steady_clock::now() + limit;
    internal::workers().finish(end);
    internal::waiters().finish(end);
}
