#pragma once

#include <cstdint>

// The stage ids that stand for a whole area of stages.
namespace game::StageID {

constexpr int32_t AllArea = 999990;

constexpr bool IsForAreaID(int32_t stageId) {
    return stageId >= 900000 && stageId <= AllArea;
}
constexpr int32_t ToAreaID(int32_t stageId) {
    return (stageId - 900000) / 10;
}
constexpr int32_t ToStageID(int32_t areaId) {
    return areaId * 10 + 900000;
}

} // namespace game::StageID
