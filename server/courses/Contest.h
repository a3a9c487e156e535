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

// A battle of players against each other, which the last side with a living character wins. Where players are
// missing, the server plays characters of its own, the rivals. A match, which players have arranged
// themselves, counts for no ranking.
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
    bool isBetweenPlayers() const override { return true; }
    bool beginsAnother(const Player&) const override { return false; }

protected:
    // --- Who fights ---

    using Teams = std::vector<std::shared_ptr<TeamInfo>>;

    // Decides which characters fight, and on which sides. Call it once, in createParam. It takes up to `most`
    // of the players, and adds rivals until there are `least` characters, and somebody on each side.
    const Teams& gather(const std::vector<Player*>& players, std::size_t least, std::size_t most);
    const Teams& teams() const { return teams_; }
    // Whether members of a match keep their places in the battle when they lose their connections on the way.
    // Otherwise rivals take the places.
    virtual bool keepsPlaces() const { return false; }
    // The side of a character, 0 or 1, by its index in `teams`. Only for contests of two sides.
    int32_t redOrBlue(std::size_t team) const { return sides_[team]; }
    bool isPlayed(const TeamInfo& team) const; // false for rivals
    // Whether the character's player is neither here nor on his way.
    bool isGone(const TeamInfo& team) const;
    // Whether the character's player is on his way, and has not been here before.
    bool isExpected(const TeamInfo& team) const;
    // The record that the character has now, by its index in `teams`, where the one from the start stays.
    // They differ after a change of class.
    std::shared_ptr<TeamInfo> presentRecord(std::size_t team) const;
    // Sets the character's points in the ranking of this week. Does nothing for rivals, nor for characters
    // that were barred or deleted during the fight.
    void rank(const SharedState<WeeklyRanking>& ranking, const TeamInfo& team, int32_t points) const;
    Monster* unitOf(uint64_t teamId) const; // null for none
    int32_t highestLevel() const;           // of all who fight
    GameServer& server() const { return *server_; }
    // The match that the players have arranged, null when the server has brought them together.
    const NetMsg::Competition::CompetitionRoomInfo* match() const { return match_ ? &*match_ : nullptr; }
    // The ready-made character that fights in place of the player's own: all have one in matches. Null for
    // none.
    std::shared_ptr<PresetInfo> presetOf(const TeamInfo& team) const;
    std::shared_ptr<MonsterInfo> heroOf(const TeamInfo& team) const; // as it fights here

    // --- Beasts: monsters whose killer gets a bonus for a while, or his whole side if the bonus says so ---

    void addBeast(const MobaSkillBuffList& bonus); // lets one appear, an enemy of all sides
    void addBeast(const DropBoxBuff& bonus);
    // Makes a monster that is already there a beast with this bonus.
    void setBonus(uint64_t beast, const MobaSkillBuffList& bonus) { beasts_[beast] = bonus; }
    // Tells clients that these units have got the bonus.
    virtual void tellBonus(const List<uint64_t>& /*to*/, const MobaSkillBuffList&) {}

private:
    void heal(Monster& unit);
    void giveBonus(uint64_t killer, const MobaSkillBuffList& bonus);
    void add(std::shared_ptr<TeamInfo> team, int32_t side);
    void addPlayers(const std::vector<Player*>& players, std::size_t most);
    void addCutOffMembers(const std::string& fieldId, std::size_t most);
    void addRivals(const Player& first, std::size_t least);
    int32_t emptierSide() const;

    Teams teams_;                // all who fight
    Teams rivals_;               // those of them whom the server plays
    std::vector<int32_t> sides_; // of each in teams_
    std::optional<NetMsg::Competition::CompetitionRoomInfo> match_;
    GameServer* server_ = nullptr;
    uint64_t room_ = 0;
    std::map<uint64_t, Health> whenTheyCame_; // by characters, as all that follow
    struct Left {
        Health health;
        std::vector<Monster::Cooltime> cooltimes;
    };
    std::map<uint64_t, Left> whenTheyLeft_;
    std::map<uint64_t, MobaSkillBuffList> beasts_; // the bonus of each that lives, by uid
};

} // namespace game
