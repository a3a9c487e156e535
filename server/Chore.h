#pragma once

#include <cstdint>

namespace game {

class GameServer;

// What a subject of the server does by itself, once a frame, behind the battles. Its file says it:
//
//     void letInNext(GameServer& server) { ... }
//     const Chore line(letInNext);
//
// One that looks at all guilds each time, or at much else that is saved, has time: all that is compared with
// what was saved, each time that somebody asks for it.
//
//     const Chore masters(letInApplicants, Chore::onceInSecond);
class Chore {
public:
    using Work = void (*)(GameServer&);
    static constexpr int32_t onceInSecond = 30; // frames
    explicit Chore(Work work, int32_t frames = 1);
    static void doAll(GameServer& server);
};

} // namespace game
