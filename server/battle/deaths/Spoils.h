#pragma once

#include <cstdint>
#include <deque>
#include <map>
#include <memory>
#include <string>
#include <vector>

#include "records/mail/MailSenders.h"

namespace game {

class FieldBattle;
class ISpawnInfoData;
class Monster;
class Player;
class RewardData;
class RewardInfo;
class TeamInfo;

// Remembers who has hurt the monsters of a battle, and rewards them when a monster dies. Its spawn says
// whether the reward is for the killer, his guild or the one who did most harm. Bosses also reward others by
// their rank. A player who has left by then gets his part by mail.
class Spoils {
public:
    explicit Spoils(FieldBattle& battle) : battle_(battle) {}

    // `by` and `lastBlow` are the ids of characters.
    void hit(const Monster& unit, uint64_t by, float damage);
    // Rewards all for a dead monster. Call it by FieldBattle::later: rewards may change units.
    void share(const Monster& killed, uint64_t lastBlow);
    // How many players hunt here, by their parts in the kills of the last minute. It is hardly more than 1
    // where one of them has most kills, however many others scratch a monster now and then.
    float hunters();

private:
    struct Fighter {
        uint64_t id;
        float harm;
    };
    using Fighters = std::vector<Fighter>; // the most harm first

    Fighters takeFighters(const Monster& killed, uint64_t killer);
    void pay(const Monster& killed, const ISpawnInfoData& spawn, const Fighters& all, uint64_t killer);
    // Rewards a character for a kill, by mail if its player is not here. Returns the character, null when it
    // gets nothing.
    std::shared_ptr<TeamInfo> payKill(uint64_t teamId, const Monster& killed);
    void payKillWithParty(uint64_t teamId, const Monster& killed);
    void payRanks(const Monster& killed, const ISpawnInfoData& spawn, bool isBoss, const Fighters& all);
    void payRank(uint64_t teamId, const Monster& killed, const RewardData* row);
    void give(Player& player, const Monster& killed, std::shared_ptr<RewardInfo> reward);
    void count(const Monster& killed, bool isBoss, const std::vector<Player*>& present);
    void offerDice(const Fighters& all, uint64_t killer, const std::string& rewardId) const;
    void announceBoss(const Monster& killed, uint64_t killer) const;

    FieldBattle& battle_;
    std::map<uint64_t, std::map<uint64_t, float>> harm_; // by monsters, then by who has hurt them
    struct Kill {
        uint64_t by;
        int64_t tick;
    };
    std::deque<Kill> kills_; // of the last minute
};

} // namespace game
