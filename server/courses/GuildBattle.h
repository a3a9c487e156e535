#pragma once

#include <algorithm>
#include <cstdint>
#include <map>
#include <memory>
#include <vector>

#include "core/time/GameTime.h"
#include "server/battle/Course.h"

namespace game {

class GuildSimpleInfo;

// What all battles between guilds share: clients know from the beginning when the fight starts, and
// characters take, build or open things by working on them for a while.
class GuildBattle : public Course {
public:
    void begin(FieldBattle& battle) override;
    void left(Player& player) override;
    int64_t nextStart() const override { return std::max(announcedStart_, Course::nextStart()); }
    bool isBetweenPlayers() const override { return true; }
    bool beginsAnother(const Player&) const override { return false; }
    void update() override;

protected:
    virtual void fightBegins() {}
    virtual void workBegins(Monster& /*by*/, Entity& /*thing*/) {}
    // `finished` is false when the work was broken off.
    virtual void workEnds(Monster& by, Entity& thing, bool finished) = 0;
    // The guilds that fight here, as clients know them.
    static std::vector<std::shared_ptr<GuildSimpleInfo>> guildsOf(const std::vector<Player*>& players);
    static bool isPast(int64_t tick) { return GameTime::GetGameTick() >= tick; }
    // Since which game tick that side has been working on the thing, by the one of its characters who has
    // worked on it for longest. 0 when none does.
    int64_t workedOnSince(uint64_t thing, int32_t teamFlag) const;

    static constexpr float gatherSeconds = 12; // the time that players have to arrive
    // The game tick at which the fight starts. It starts later when players are not ready.
    const int64_t announcedStart_ = GameTime::tickIn(gatherSeconds);

private:
    void endStoppedWork();
    void endWork(uint64_t unit, uint64_t thing, bool finished);

    bool wasFighting_ = false; // in the last frame
    struct Work {
        uint64_t thing = 0;
        int64_t since = 0; // the game tick
    };
    std::map<uint64_t, Work> works_; // by the uids of those who work
};

} // namespace game
