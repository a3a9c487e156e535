#pragma once

#include <cstdint>
#include <functional>
#include <vector>

namespace game {

// Runs actions at their times, which are milliseconds of any clock:
//
//     queue.Add(EventQueueHelper::ToMSec(time + 0.3f), [this](int64_t late) { shake(late); });
class EventQueue {
public:
    using Proc = std::function<void(int64_t /*late*/)>; // takes by how much it comes too late

    void Add(int64_t time, Proc proc);
    // Runs whatever is due, the earliest first, also what comes to it meanwhile. An action that throws is
    // gone; the others run at the next call.
    void Update(int64_t now);

private:
    struct EventData {
        int64_t time;
        Proc proc;
    };
    std::vector<EventData> queue_; // the latest first
};

namespace EventQueueHelper {

inline int64_t ToMSec(float seconds) {
    return static_cast<int64_t>(seconds * 1000);
}
inline float ToSec(int64_t milliseconds) {
    return static_cast<float>(milliseconds) / 1000;
}

} // namespace EventQueueHelper

} // namespace game
