#pragma once

#include <cstdint>
#include <span>
#include <vector>

namespace game {

class Database;
class GameServer;

// The pictures that players show of themselves and of their guilds. Each is sent under a number that its
// owner has got before, and that is none of a mark which comes with the game. Nobody can guess it: who sends
// a picture is the one who has got its number. They go with the character. Beginners come without end, so
// only a thousand of them have any.
class Pictures {
public:
    explicit Pictures(GameServer& server);

    // Gives the number for the owner's next picture. Of his others only the one that he shows and the last
    // one that has come are kept.
    uint64_t reserve(uint64_t owner, uint64_t shown);
    bool isAwaited(uint64_t uid);
    void put(uint64_t uid, std::span<const uint8_t> png);
    std::vector<uint8_t> get(uint64_t uid); // empty for one that has not come
    bool has(uint64_t owner, uint64_t uid); // and it has come

    // Gives the picture to this owner, in place of all that he had. 0 for none.
    void give(uint64_t uid, uint64_t owner);

private:
    void makeRoom(uint64_t newest); // whose picture has come

    GameServer& server_;
    Database& database_;
};

} // namespace game
