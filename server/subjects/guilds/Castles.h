#pragma once

#include <cstdint>
#include <memory>
#include <string>
#include <vector>

#include "records/castle/CastleInfo.h"
#include "server/State.h"

namespace game {

class GameServer;
class Player;
struct Guild;

// A castle with the bids of those who want it. Who owns it stands in his guild.
class Castle : public CastleInfo, public ISyncObjectNullable {
public:
    void sync(ISynchronizer& s) override {
        s.sync("castleId", castleId);
        s.sync("bids", bids);
    }
};

struct Castles {
    std::vector<std::shared_ptr<Castle>> all;
    CastlePhase phase = CastlePhase::Bid; // that has begun last
    uint32_t nextBids = 0;                // USec, when all begins anew; 0 before the first time

    void sync(ISynchronizer& s);
};
inline const SharedState<Castles> castles("castles");

// How castles are fought for: guilds bid, and those who have found a place meet there in the evening.
namespace Siege {

constexpr uint64_t room = 1; // where all meet: a battle in any other one decides nothing

struct Now {
    CastlePhase phase;
    uint32_t ends, nextBids; // USec: the end of this phase, and when guilds can bid again
};
Now now(); // by the rules of the tables; without any it is always time to bid
// Whether sieges stay open for that many seconds more.
bool isOpenFor(uint32_t seconds);
// The seconds that the other guilds need to wait, load and enter. A siege that begins later has only one
// side.
constexpr uint32_t timeToBegin = 180;

// The castle with its owner. Refuses an unknown id.
Castle& need(GameServer& server, const std::string& castleId);
// Who may fight for it: its owner, then the others by their bids, then whoever has lost it this evening.
std::vector<std::shared_ptr<Guild>> guildsOf(GameServer& server, const std::string& castleId);
// Whether somebody has taken the castle this evening. Another siege may follow, of which nobody has heard
// yet.
bool isWon(GameServer& server, const std::string& castleId);
// Call it when guilds come for another siege on the same evening: all that have a place there are called once
// more.
void callAgain(GameServer& server, const std::string& castleId);
// Call it when all have lost their connections: those who have a place at a castle are called there once
// more.
void callAll(GameServer& server);
// Makes this guild the owner of the castle.
void take(GameServer& server, const std::string& castleId, uint64_t guildId);

// --- What players see of all castles ---

// Call it when a player has chosen a character. His client shows that he waits for a siege until it hears
// that he does not, and a server that has begun anew knows of no line.
void begin(Player& player);
void watch(Player& player, bool watches); // whether he hears of each change from now on
void tell(GameServer& server);            // call it after a change
void tellState(Player& player);

} // namespace Siege
} // namespace game
