#include "server/subjects/SharedField.h"

#include <algorithm>

#include "core/time/TimeUtil.h"
#include "data/field/FieldInfoTable.h"
#include "data/field/FieldTable.h"
#include "data/field/kinds/GlobalFieldData.h"
#include "data/framework/Data.h"
#include "server/Answers.h"

namespace game {

const FieldData& SharedField::data() {
    const auto& fields = *Data::FieldTable()->globalFieldDatas;
    require(!fields.empty(), "field.notfound");
    return *fields.front();
}

// How long the field stays open. Where one period ends the next one may run already.
int32_t SharedField::secondsLeft() {
    using namespace FieldInfoDataExtension;
    const FieldInfoData* const info = Data::FieldInfoTable()->Get(data().id.get());
    if (!info || info->periods.empty()) return totalSecsOfDay;
    const auto [seconds, today] = TimeUtil::getSecsOfDay();
    int32_t left = 0;
    for (int32_t rest = 1; rest > 0 && left < totalSecsOfDay; left += rest) {
        const int32_t then = seconds + left;
        const DayOfWeek day{(static_cast<int32_t>(today) + then / totalSecsOfDay) % 7};
        rest = 0;
        for (const auto& period : info->periods) {
            const int32_t now = then % totalSecsOfDay;
            if (!IsInPeriod(now, day, *period)) continue;
            rest = std::max(rest, CalcSecsTo(now, day, period->endSec, period->dayOfWeek));
        }
    }
    return std::min(left, totalSecsOfDay);
}

std::shared_ptr<GlobalFieldBattleParam> SharedField::paramOf(int32_t players) {
    auto param = std::make_shared<GlobalFieldBattleParam>();
    param->fieldId = data().id;
    param->maxClientPerTeam = data().maxUserPerInstance();
    param->currentPlayerNum = players;
    // What closes within a day. Else the battle may go on for days, and clients leave at the time they are
    // told.
    const int32_t left = secondsLeft();
    if (left < FieldInfoDataExtension::totalSecsOfDay)
        param->limitTimeUtc = TimeUtil::Now() + TimeUtil::SecondsToTicks(static_cast<float>(left));
    auto team = std::make_shared<GlobalFieldTeam>();
    team->serverIdx = ownServer;
    team->playerNum = players;
    param->teamsByServerIdx[ownServer] = team;
    return param;
}

} // namespace game
