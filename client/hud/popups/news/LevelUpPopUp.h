#pragma once

#include <cstdint>
#include <string>

#include "client/widgets/popups/TimedPopUp.h"
#include "engine/ui/Graphic.h"
#include "engine/ui/Label.h"

namespace game {

enum class JobType : int32_t;

// The character has reached a level.
class LevelUpPopUp : public TimedPopUp {
public:
    Ref<Label> tmp_level;

    void Show(int32_t level);
    COMPONENT
};

// The character has reached a new level in one of its jobs.
class JobLevelUpPopUp : public TimedPopUp {
public:
    Ref<Image> icon;
    Ref<Label> tmp_level;

    void Show(JobType job, int32_t level);
    COMPONENT
};

// A guild has, in the arena between game servers.
class GlobalMobaTeamLevelUpPopUp : public TimedPopUp {
public:
    std::string soundKey; // empty for none
    Ref<Image> imgTeamLevelUpGuild;

    GlobalMobaTeamLevelUpPopUp() { closeDelay = 2.5f; }
    void Show(uint64_t guildMark);
    COMPONENT
};

} // namespace game
