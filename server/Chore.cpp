/*
 * Gathers the chores that constructors register, and runs in doAll those that are due. A chore is
 * due by the frame number, or when its count differs from the one last seen for that server.
 */
#include "server/Chore.h"

#include <map>
#include <utility>
#include <vector>

#include "engine/loop/FrameLoop.h"
#include "server/State.h"

namespace game {

namespace {

struct Turn {
    Chore::Work work;
    uint64_t frames;    // from one to the next
    Chore::Count count; // null when it does not wait for another one
};

struct Counts {
    std::map<Chore::Work, int32_t> last;
};
const SharedState<Counts> counts("countsofchores");

std::vector<Turn>& chores() {
    // Local, so that it exists before the first chore registers, whatever file that one is in.
    static std::vector<Turn> all;
    return all;
}

bool isDue(const Turn& turn, GameServer& server) {
    if (!turn.count) return FrameLoop::frame() % turn.frames == 0;
    const int32_t now = turn.count();
    const auto [last, isFirst] = counts.of(server).last.try_emplace(turn.work, now);
    // The new count is kept before the work runs: going from 7 to 8 makes it due once.
    return std::exchange(last->second, now) != now || isFirst;
}

} // namespace

Chore::Chore(Work work, int32_t frames) {
    chores().push_back({work, static_cast<uint64_t>(frames), nullptr});
}
Chore::Chore(Work work, Count count) {
    chores().push_back({work, 1, count});
}

void Chore::doAll(GameServer& server) {
    for (const Turn& turn : chores()) {
        if (isDue(turn, server)) FrameLoop::guarded("chore", [&] { turn.work(server); });
    }
}

} // namespace game
