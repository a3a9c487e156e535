#pragma once

#include <cstdint>
#include <memory>

namespace game {

// Keeps players' fingers off the interface while something is under way that they must not disturb. The back
// key and picks in the scene still work.
//
//     const auto lock = LockUI::Lock(10, true); // until the routine ends, however it ends
//
// Several locks are independent: the interface opens with the last one.
class LockUI {
public:
    class LockState;

    // For so many seconds of game time at most. It ends earlier when it is disposed of or nobody holds it.
    [[nodiscard]] static std::shared_ptr<LockState> Lock(float duration, bool showWaiting);
    // Ends all locks, whoever holds them.
    static void Clear();

private:
    inline static int32_t lockIdSeed = 1;
};

class LockUI::LockState {
public:
    const int32_t LockId; // 1, 2, 3 ... since the start
    const float Duration;
    const bool ShowWaiting; // for whoever shows a waiting mark
    float remain;           // seconds

    LockState(int32_t id, float duration, bool showWaiting)
        : LockId(id), Duration(duration), ShowWaiting(showWaiting), remain(duration) {}
    ~LockState() { Dispose(); }
    LockState(const LockState&) = delete;
    LockState& operator=(const LockState&) = delete;

    void Dispose(); // nothing when it has ended already
};

} // namespace game
