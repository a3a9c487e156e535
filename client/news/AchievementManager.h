#pragma once

#include "core/generic/Event.h"
#include "engine/objects/Ref.h"
#include "messages/achievements/Achievements.h"

namespace game {

// Keeps the character's achievements and daily missions as the server counts them, and tells what is done.
class AchievementManager : public Object {
public:
    static void init();       // from now on
    static Event<> onUpdated; // they stand otherwise, for who shows them

private:
    using Progress = Maybe<Dictionary<int32_t, int32_t>>;

    void onAdd(const NetMsg::AchievementAddProgressNotify& message) { apply(message.progress, true); }
    void onSet(const NetMsg::AchievementSetProgressNotify& message) { apply(message.progress, false); }
    void onNewDay(const NetMsg::AchievementResetDailyMission& message);
    static void apply(const Progress& progress, bool adds);
};

} // namespace game
