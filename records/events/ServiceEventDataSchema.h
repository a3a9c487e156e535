#pragma once

#include <cstdint>
#include <vector>

#include "core/containers/Maybe.h"
#include "core/generic/Enum.h"
#include "core/values/RaceType.h"
#include "data/characters/RoleType.h"
#include "data/items/GradeType.h"

namespace game {

GAME_ENUM(GotchaEventType, NormalMonsterGotcha = 1, SpecialMonsterGotcha)

// What a draw costs.
GAME_ENUM(GotchaType, GotchaByHonorPoint, GotchaByCrystal, GotchaByCrystal3, GotchaByCrystal4,
          GotchaByCrystal5)

// What a service event shows, gives and changes. Each kind of event uses some of these.
class ServiceEventDataSchema {
public:
    int32_t eventOrder = 100;
    Text eventTitle;
    Text eventMessage;
    int32_t eventImageType = 0;
    Text eventImageUrl;
    Text eventImageAction;

    std::vector<int32_t> stageIdList; // see StageID for those of whole areas
    bool doesOpenStage = false;

    int32_t gotchaEventType = 0; // a GotchaEventType
    int32_t gotchaLimitPerTeam = 0;

    // Gifts for logging in.
    int32_t giftEnergy = 0;
    int32_t giftTicket = 0;
    int32_t giftFastPlay = 0;
    int32_t giftFastGold = 0;
    int32_t giftFastGoldRate = 0;
    int32_t giftFastGoldType = 0;
    int32_t giftFastMExp = 0;
    int32_t giftFastMExpRate = 0;
    int32_t giftFastMExpType = 0;
    int32_t giftFastMDrop = 0;
    int32_t giftFastMDropRate = 0;
    int32_t giftFastMDropType = 0;
    int32_t giftGold = 0;
    int32_t giftCrystal = 0;
    int32_t giftHonorPoint = 0;
    int32_t giftItemType = -1;
    int32_t giftItemNum = 0;

    GradeType giftMonsterGrade = GradeType::None;
    RaceType giftMonsterRaceType;
    RoleType giftMonsterRoleType = RoleType::None;
    GradeType giftMonsterGotchaGradeMin = GradeType::None;
    GradeType giftMonsterGotchaGradeMax = GradeType::None;
    int32_t giftMonsterGotchaNum = 1;

    int32_t iapEventLimitPerTeam = 0;
    Text iapEventProductId;

    std::vector<int32_t> eventAreaIdList;
    int32_t eventAreaMaxBattleCount = 0;

    int32_t stageBonusGold = 0;
    int32_t stageBonusTeamExp = 0;
    int32_t stageBonusMonsterExp = 0;
    int32_t stageBonusItemDrop = 0;
    int32_t stageBonusMonsterDrop = 0;

    // Whether the event takes place in a stage or in its area, which may be 0 for none.
    bool matchStageId(int32_t stageId, int32_t areaId) const;
    bool matchEventAreaId(int32_t areaId) const;
};

} // namespace game
