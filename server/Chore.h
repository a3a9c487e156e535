#pragma once

namespace game {

class GameServer;

// What a subject of the server does by itself, once a frame, behind the battles. Its file says it:
//
//     void letInNext(GameServer& server) { ... }
//     const Chore line(letInNext);
class Chore {
public:
    using Work = void (*)(GameServer&);
    explicit Chore(Work work);
    static void doAll(GameServer& server);
};

} // namespace game
