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

// Who has harmed the monsters of a battle, and what each of them gets when they die: the spawn says whether
// the killer, his guild or whoever did most harm gets it, and bosses also pay by rank. Whoever has left by
// then finds his part in the mail.
class Spoils {
public:
    explicit Spoils(FieldBattle& battle) : battle_(battle) {}

    void hit(const Monster& unit, uint64_t by, float damage);
    void share(const Monster& killed, uint64_t lastBlow); // behind the update in which it has died
    // How many share the kills of the last minute. Where one has most of them it is hardly more than 1: a
    // program may let any number of others scratch a monster now and then.
    float hunters();

private:
    struct Fighter {
        uint64_t id;
        float harm;
    };
    using Fighters = std::vector<Fighter>; // the most harm first

    Fighters takeFighters(const Monster& killed, uint64_t killer);
    void pay(const Monster& killed, const ISpawnInfoData& spawn, const Fighters& all, uint64_t killer);
    // Gives the character whom it has paid, by mail if he is not here. None when there is nothing for him.
    std::shared_ptr<TeamInfo> payKill(uint64_t teamId, const Monster& killed);
    void payKillWithParty(uint64_t teamId, const Monster& killed);
    void payRanks(const Monster& killed, const ISpawnInfoData& spawn, bool isBoss, const Fighters& all);
    void payRank(uint64_t teamId, const Monster& killed, const RewardData* row);
    void give(Player& player, const Monster& killed, std::shared_ptr<RewardInfo> reward);
    void count(const Monster& killed, bool isBoss, const std::vector<Player*>& present);
    void offerDice(const Fighters& all, uint64_t killer, const std::string& rewardId) const;
    void announceBoss(const Monster& killed, uint64_t killer) const;

    FieldBattle& battle_;
    std::map<uint64_t, std::map<uint64_t, float>> harm_; // done to each, by whom
    struct Kill {
        uint64_t by;
        int64_t tick;
    };
    std::deque<Kill> kills_; // of the last minute
};

} // namespace game
