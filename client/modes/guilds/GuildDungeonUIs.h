#pragma once

#include "client/battle/scenes/DungeonUI.h"
#include "client/guild/GuildReturn.h"
#include "client/widgets/timers/BattleTimer.h"

namespace game {

class DamageRankingWidget;

// What the dungeons of guilds show. They end at a certain time.
class GuildDungeonUI : public DungeonUI {
public:
    Ref<BattleTimer> timer;

    void setAreaEnd() { isDecided_ = true; } // there is nothing to wait for until the next area

    void StartGame() override { isDecided_ = false; }
    void onFrame() override;
    COMPONENT

protected:
    virtual uint32_t limitTime() const = 0; // USec

private:
    bool isDecided_ = false;
};

class GuildExpDungeonUI : public GuildDungeonUI {
public:
    void OnExit() override { askToLeave(GuildReturn::toExpDungeons); }
    COMPONENT

protected:
    uint32_t limitTime() const override;
};

class GuildRaidDungeonUI : public GuildDungeonUI {
public:
    Ref<DamageRankingWidget> damageRankWidget;

    void OnExit() override { askToLeave(GuildReturn::toRaids); }
    COMPONENT

protected:
    uint32_t limitTime() const override;
};

// The field of the sky-light towers, whose marks on the minimap tell what they still have.
class GuildBattleFieldUI : public DungeonUI {
public:
    static constexpr float duration = 60; // seconds

    Ref<BattleTimer> timer;

    void OnExit() override { askToLeave(entrance(BattleType::GuildBattleField)); }
    void onFrame() override;
    COMPONENT

private:
    void refreshMinimap() const;
};

} // namespace game
