#pragma once

#include <cstdint>
#include <memory>
#include <vector>

#include "core/containers/Maybe.h"
#include "records/social/FamilySchema.h"
#include "records/team/DetailTeamInfo.h"
#include "server/State.h"
#include "sync/ISynchronizer.h"

namespace game {

class MonsterInfo;

// Who is married to whom, who has adopted whom, and who has asked for that: of all characters. A family has
// the id of its head, who has proposed.
struct Families {
    using Relation = std::shared_ptr<FamilySchema>;
    List<Relation> relations;

    // --- Null for none ---
    Relation find(uint64_t from, uint64_t to) const;
    Relation marriageOf(uint64_t teamId) const;
    Relation adoptionOf(uint64_t teamId) const; // by his parents

    std::vector<Relation> childrenOf(uint64_t familyId) const;
    std::vector<uint64_t> membersOf(uint64_t familyId) const; // the parents first
    std::vector<uint64_t> relativesOf(uint64_t teamId) const; // in both of his families, without himself
    bool areRelated(uint64_t a, uint64_t b) const;            // they are in the same family

    void sync(ISynchronizer& s) { s.sync("relations", relations); }
};
inline const SharedState<Families> families("families");

namespace FamilyLife {

// Call it when a player has chosen a character: his client gets its families and the open requests.
void begin(Player& player);
// Adds what the wedding ring gives the hero, and what relatives who play now give him.
void strengthen(const Player& player, MonsterInfo& hero);
// Call it when a character is deleted: nobody stays married to it, or pays for the divorce.
void forget(GameServer& server, uint64_t teamId);
// Which family requests others may send to this character.
DetailTeamInfo::AvataFamilyStatus statusOf(GameServer& server, uint64_t teamId);

} // namespace FamilyLife
} // namespace game
