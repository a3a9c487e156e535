#include "server/Chore.h"

#include <vector>

#include "engine/loop/FrameLoop.h"

namespace game {

static std::vector<Chore::Work>& chores() {
    static std::vector<Chore::Work> all;
    return all;
}

Chore::Chore(Work work) {
    chores().push_back(work);
}

void Chore::doAll(GameServer& server) {
    for (const Work work : chores()) FrameLoop::guarded("chore", [&] { work(server); });
}

} // namespace game
