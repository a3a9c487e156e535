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

// What all battles of guilds share: they begin when it was announced, and players work on things.
class GuildBattle : public Course {
public:
    void begin(FieldBattle& battle) override;
    void left(Player& player) override;
    int64_t nextStart() const override { return std::max(announced_, Course::nextStart()); }
    bool levelsHeal() const override { return false; }
    bool beginsAnewFor(const Player&) const override { return false; }
    void update() override;

protected:
    virtual void fightBegins() {}
    virtual void workBegins(Monster& /*by*/, Entity& /*thing*/) {}
    virtual void workEnds(Monster& by, Entity& thing, bool finished) = 0;

    static std::vector<std::shared_ptr<GuildSimpleInfo>> guildsOf(const std::vector<Player*>& players);
    bool isOver(int64_t tick) const { return GameTime::GetGameTick() >= tick; }
    // The game tick at which the first of that side has begun who still works on it; 0 for nobody.
    int64_t workedOnSince(uint64_t thing, int32_t teamFlag) const;

    static constexpr float gatherSeconds = 12; // in which all arrive
    const int64_t announced_ = GameTime::tickIn(gatherSeconds);

private:
    void endStoppedWork();
    void endWork(uint64_t unit, uint64_t thing, bool finished);

    bool hasBegun_ = false;
    struct Work {
        uint64_t thing = 0;
        int64_t since = 0; // the game tick
    };
    std::map<uint64_t, Work> works_; // by units
};

} // namespace game
