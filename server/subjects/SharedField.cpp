#include "server/subjects/SharedField.h"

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

int32_t SharedField::secondsLeft() {
    const auto [seconds, day] = TimeUtil::getSecsOfDay();
    const auto times = Data::FieldInfoTable()->GetRemainSecsToStart(data().id.get(), seconds, day);
    return times && times->inPeriod ? times->secsToEnd : 0;
}

std::shared_ptr<GlobalFieldBattleParam> SharedField::paramOf(int32_t players) {
    auto param = std::make_shared<GlobalFieldBattleParam>();
    param->fieldId = data().id;
    param->maxClientPerTeam = data().maxUserPerInstance();
    param->currentPlayerNum = players;
    param->limitTimeUtc = TimeUtil::Now() + TimeUtil::SecondsToTicks(static_cast<float>(secondsLeft()));
    auto team = std::make_shared<GlobalFieldTeam>();
    team->serverIdx = ownServer;
    team->playerNum = players;
    param->teamsByServerIdx[ownServer] = team;
    return param;
}

} // namespace game
