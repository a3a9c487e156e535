#include "server/Chore.h"

#include <vector>

#include "engine/loop/FrameLoop.h"

namespace game {

namespace {

struct Turn {
    Chore::Work work;
    uint64_t frames; // from one to the next
};

std::vector<Turn>& chores() {
    static std::vector<Turn> all;
    return all;
}

} // namespace

Chore::Chore(Work work, int32_t frames) {
    chores().push_back({work, static_cast<uint64_t>(frames)});
}

void Chore::doAll(GameServer& server) {
    for (const auto& [work, frames] : chores()) {
        if (FrameLoop::frame() % frames == 0) FrameLoop::guarded("chore", [&] { work(server); });
    }
}

} // namespace game
