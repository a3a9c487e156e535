#pragma once

#include <cstdint>

namespace game {

class GameServer;

// What a subject of the server does by itself, once a frame, after the battles. Its file says it:
//
//     void letInNext(GameServer& server) { ... }
//     const Chore line(letInNext);
//
// One that looks at all guilds each time, or at much else that is saved, has time: all that is compared with
// what was saved, each time that somebody asks for it.
//
//     const Chore masters(letInApplicants, Chore::onceInSecond);
//
// One for the beginning of a day, a week or the like names what counts them. It also comes first of all, when
// nobody plays yet.
//
//     const Chore newWeeks(tellNewWeek, TimeUtil::getGameWeek);
class Chore {
public:
    using Work = void (*)(GameServer&);
    using Count = int32_t (*)();
    static constexpr int32_t onceInSecond = 30; // frames
    explicit Chore(Work work, int32_t frames = 1);
    Chore(Work work, Count count);
    static void doAll(GameServer& server);
};

} // namespace game
