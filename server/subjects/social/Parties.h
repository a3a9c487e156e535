#pragma once

#include <cstdint>
#include <memory>
#include <set>
#include <string>
#include <vector>

#include "messages/party/Party.h"

namespace game {

class GameServer;
class Player;

// Characters who play together in the fields. In a battle they are friends, and each gets a share of the
// others' kills. A party that somebody has made lasts as long as it has members; one that began with an
// invitation as long as it has two, or one and somebody who is invited. Whoever loses the line keeps his
// place for some minutes, also when the server starts again meanwhile.
class Parties {
public:
    // With AutoJoin the player joins a party that takes everybody, if one suits him.
    void create(Player& player, NetMsg::PartyCreate::Option option);
    // The first invitation of a player who has no party begins one.
    void invite(Player& by, Player& whom);
    // Whether the player cannot join another party. One who is still alone in his own can: friends who meet
    // all make one, and invite each other at the same time.
    bool isTaken(const Player& player) const;
    bool join(Player& player, uint64_t partyId); // false when he is not invited any longer
    // Also declines an invitation. The id 0 stands for the player's present party.
    void leave(Player& player, uint64_t partyId);

    // --- Of the party's master; refused to all others ---
    void withdraw(Player& by, uint64_t invited);
    void ban(Player& by, uint64_t member);
    void setMaster(Player& by, uint64_t member);

    // --- What becomes of members, and of all ---
    void forget(Player& player); // he plays no longer
    void lost(Player& player);   // he may come back
    void comeBack(Player& player);
    void update(GameServer& server); // once a frame: tells how the members are doing
    void keep(GameServer& server);   // for its next start

    // The party id of the player's unit in a battle. Without a party it is the character's own id.
    uint64_t idFor(const Player& player) const;
    std::vector<Player*> membersWith(const Player& player) const; // the others, none without a party
    std::vector<Player*> membersWith(uint64_t teamId) const;      // the same, also of who has lost his line
    // The room of a dungeon in which the player's party is, also when a member went there alone before they
    // had a party. One where the time is nearly over is left out.
    uint64_t roomFor(const Player& player, const std::string& fieldId) const;

private:
    struct Member {
        Player* player;
        std::shared_ptr<NetMsg::PartyMemberState> state; // as the others know it
    };
    struct Invitation {
        Player* by;
        Player* whom;
        double until; // of the process's real time
    };
    struct Missed { // an invitation, by who has lost the line. Characters
        uint64_t by, whom;
        double until; // of the process's real time
    };
    struct Absent {
        std::shared_ptr<NetMsg::PartyMemberState> state;
        double until; // of the process's real time
        bool led;
    };
    struct Party {
        uint64_t id;
        std::vector<Member> members; // the master first
        std::vector<Invitation> invitations;
        std::vector<Absent> absent{};  // who have lost the line
        bool lasts = false;            // also with a single member
        bool takesAnybody = false;     // who looks for a party
        std::set<uint64_t> sentAway{}; // by the master: they come back by his invitation alone
        std::set<uint64_t> tired{};    // have left it themselves: another one suits them better
        std::size_t places() const { return members.size() + absent.size() + invitations.size(); }
    };

    void readKept(GameServer& server);
    Party* of(const Player& player);
    const Party* of(const Player& player) const { return const_cast<Parties*>(this)->of(player); }
    Party* find(uint64_t id);
    Party* findOpen(const Player& player); // that he can come into; null for none
    Party& begin(Player& master, bool isPublic);
    void add(Party& party, Player& player);
    Party& ledBy(const Player& player); // refuses the request of all others
    // Finds a member who is connected. Refuses the request when there is none of that id.
    static std::vector<Member>::iterator memberOf(Party& party, uint64_t member);
    void part(Party& party, Player& player);
    // Takes the player out of the party, and withdraws his invitations.
    static void remove(Party& party, Player& player);
    void missInvitations(Player& player);
    void inviteAgain(GameServer& server);
    void removeAbsent(uint64_t id, uint64_t teamId);
    void endAbsences();
    void endInvitations();
    void endIfAlone(uint64_t id);
    static std::shared_ptr<NetMsg::PartyMemberState> stateOf(const Player& player); // now
    static NetMsg::PartyStateNotify newsOf(const Party& party);
    static void tellMembers(const Party& party);
    static void tell(const Party& party, const NetMsgResult& message);

    std::vector<Party> parties_;
    std::vector<Missed> missed_;
    double toldAt_ = 0;
    bool hasRead_ = false; // those of the last start
};

} // namespace game
