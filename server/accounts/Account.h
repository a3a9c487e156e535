#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "records/cash/UserPurchaseInfo.h"
#include "state/HarvestInfo.h"
#include "state/TeamInfo.h"

namespace game {

class Player;

// A player's account, with all that the server keeps of it. Its sync is what the account's file holds.
class Account : public ISyncObjectNullable {
public:
    uint64_t id = 0;
    Text guestDevice; // where it was made, when no account platform knows it
    std::vector<std::shared_ptr<TeamInfo>> teams;
    uint64_t lastTeam = 0; // the character that was played last, 0 for none
    UserPurchaseInfo purchases;

    // --- While the server runs ---

    Player* player = nullptr; // who plays with it, or else has signed in with it last; null for nobody
    bool isManager = false;   // a game master's, who may cheat
    int64_t otp = 0;          // that the login server has given for the game server, 0 for none
    std::map<uint64_t, HarvestInfo> harvests; // where each character has gathered
    // Until when (USec) a character waits before it uses another thing of that type.
    std::map<std::pair<uint64_t, ItemType>, uint32_t> itemCooltimes;

    void sync(ISynchronizer& s) override;
};

} // namespace game
