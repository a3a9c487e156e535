#pragma once

#include <cstdint>
#include <map>
#include <memory>
#include <optional>
#include <vector>

#include "data/field/kinds/MobaData.h"
#include "messages/competition/CompetitionRoomInfo.h"
#include "server/battle/Course.h"
#include "server/battle/Health.h"
#include "server/subjects/contests/WeeklyRanking.h"

namespace game {

class DropBoxBuff;
class GameServer;
class PresetInfo;
class TeamInfo;

// Players against each other. Who has come alone gets a rival, whom the server leads. What players have
// arranged themselves, a match, counts in no ranking. The last side of which somebody lives has won.
class Contest : public Course {
public:
    void begin(FieldBattle& battle) override;
    int32_t sideOf(uint64_t teamId) const override;
    std::vector<Monster*> fighters() const override;
    void prepare(Monster& unit, const PosRot& place) override;
    void entered(Player& player) override;
    void left(Player& player) override;
    void removed(const Monster& unit) override;
    int64_t nextStart() const override;
    void started(int64_t tick) override;
    void abandoned() override;
    int32_t winner() const override;
    void died(Monster& unit, Monster* killer) override;
    bool counts() const override { return !match(); }
    bool levelsHeal() const override { return false; }
    bool beginsAnewFor(const Player&) const override { return false; }

protected:
    // --- Who fights ---

    using Teams = std::vector<std::shared_ptr<TeamInfo>>;

    // Chooses who fights, for createParam: as many of the players as there are places, and rivals for the
    // missing ones.
    const Teams& gather(const std::vector<Player*>& players, std::size_t least, std::size_t most);
    const Teams& teams() const { return teams_; }
    // Whether members of the match's room who lose their line on the way have their places all the same. Else
    // rivals have them.
    virtual bool keepsPlaces() const { return false; }
    int32_t redOrBlue(std::size_t team) const { return sides_[team]; } // 0 or 1, where there are two sides
    bool isPlayed(const TeamInfo& team) const;                         // rivals are in no ranking
    bool isGone(const TeamInfo& team) const; // neither here nor on the way: he turned back, or lost his line
    bool isExpected(const TeamInfo& team) const; // he still loads, and has not been here yet
    // The character's record as it is now: a change of class since the fight began has made another one.
    std::shared_ptr<TeamInfo> presentRecord(std::size_t team) const;
    // Ranks a character that somebody plays, unless it was barred or deleted during the fight.
    void rank(const SharedState<WeeklyRanking>& ranking, const TeamInfo& team, int32_t points) const;
    Monster* unitOf(uint64_t teamId) const;
    int32_t highestLevel() const;
    GameServer& server() const { return *server_; }

    // The match that the players have arranged, null when they have met by chance. In a match each has a
    // ready-made character.
    const NetMsg::Competition::CompetitionRoomInfo* match() const { return match_ ? &*match_ : nullptr; }
    std::shared_ptr<PresetInfo> presetOf(const TeamInfo& team) const;
    std::shared_ptr<MonsterInfo> heroOf(const TeamInfo& team) const;

    // --- Beasts: who slays one gets its bonus for a while, or his side if the bonus says so ---

    void addBeast(const MobaSkillBuffList& bonus); // one that belongs to nobody
    void addBeast(const DropBoxBuff& bonus);
    void promise(uint64_t beast, const MobaSkillBuffList& bonus) { beasts_[beast] = bonus; }
    virtual void tellBonus(const List<uint64_t>& /*to*/, const MobaSkillBuffList&) {}

private:
    void heal(Monster& unit);
    void give(uint64_t to, const MobaSkillBuffList& bonus);
    void add(std::shared_ptr<TeamInfo> team, int32_t side);
    void addLost(const std::string& fieldId, std::size_t most);
    int32_t emptierSide() const;

    Teams teams_, rivals_; // all, and those whom nobody plays
    std::vector<int32_t> sides_;
    std::optional<NetMsg::Competition::CompetitionRoomInfo> match_;
    GameServer* server_ = nullptr;
    uint64_t room_ = 0;
    std::map<uint64_t, Health> whenTheyCame_;
    struct Left {
        Health health;
        std::vector<Monster::Cooltime> cooltimes;
    };
    std::map<uint64_t, Left> whenTheyLeft_;
    std::map<uint64_t, MobaSkillBuffList> beasts_; // that live, and what they bring
};

} // namespace game
