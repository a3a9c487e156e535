#pragma once

#include <cstddef>
#include <cstdint>
#include <map>
#include <memory>
#include <string>
#include <utility>
#include <vector>

#include "battle/monsters/Monster.h"
#include "core/time/GameTime.h"
#include "messages/system/ServerMsgs.h"
#include "messages/system/SystemMsgNotify.h"
#include "server/Player.h"

namespace game {

// Who neither fights nor gathers for some minutes in a battle that has room for so many goes home when others
// wait for his place. Accounts cost nothing: some that stand there would hold all places all day.
class Idlers {
public:
    // Once a frame: those who have a place, also on their way, and how many wait for one.
    void makeRoom(const std::vector<Player*>& there, std::ptrdiff_t waiting) {
        constexpr float patience = 300; // seconds
        const int64_t now = GameTime::GetGameTick();
        const std::map<uint64_t, int64_t> before = std::exchange(busyAt_, {});
        if (waiting <= 0) return; // it counts from when somebody does
        for (Player* const each : there) {
            const auto last = before.find(each->team->Id());
            const int64_t busyAt = isBusy(*each) || last == before.end() ? now : last->second;
            if (waiting > 0 && now >= busyAt + GameTime::secToTicks(patience)) {
                const std::string field = each->fieldId;
                each->goHome();
                tellWhy(*each, field);
                --waiting;
            } else {
                busyAt_[each->team->Id()] = busyAt;
            }
        }
    }

private:
    static void tellWhy(Player& player, const std::string& field) {
        const auto reason = std::make_shared<NetMsg::DungeonSchedule>();
        reason->fieldId = field;
        reason->evt = "idle";
        NetMsg::SystemMsgNotify news;
        news.msg = reason;
        player.push(news);
    }
    static bool isBusy(const Player& player) { // monsters may strike him who only stands there
        const Monster* const unit = player.unit();
        return unit && (unit->hasSelectedSkill() || unit->isHarvesting());
    }

    std::map<uint64_t, int64_t> busyAt_; // the last game tick at which each did something
};

} // namespace game
