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
    uint32_t ends, nextBids; // USec
};
Now now(); // by the rules of the tables; without any it is always time to bid
// Whether guilds may still enter for that many seconds. Whoever begins a siege later than that has the castle
// to himself.
bool isOpenFor(uint32_t seconds);
constexpr uint32_t timeToBegin = 180; // seconds before the end: with those to wait and to load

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
// Makes this guild the owner of the castle.
void take(GameServer& server, const std::string& castleId, uint64_t guildId);

// --- What players see of all castles ---

void watch(Player& player, bool watches); // from now on he hears of each change
void tell(GameServer& server);            // there is one
void tellState(Player& player);

} // namespace Siege
} // namespace game
