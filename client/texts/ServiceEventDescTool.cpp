/*
 * Writes the stage bonuses of an event as one line of text. The five bonus fields of its data are
 * read in a fixed order, those above 0 are turned into factors and joined by the caller's
 * separator, and the version for the board puts the area or stage in front.
 */
#include "client/texts/ServiceEventDescTool.h"

#include "core/definitions/StageID.h"
#include "core/text/Format.h"
#include "records/events/ServiceEventDataSchema.h"
#include "records/events/ServiceEventScheduleSchema.h"

namespace game {

std::string ServiceEventDescTool::BonusValueToString(int32_t bonusValue) {
    // Whole-number division: 50 gives "1/2", and 30 gives "1/3". The value must be above 0, since
    // 0 would be a divisor here.
    if (bonusValue < 100) return format("1/{0}", 100 / bonusValue);
    if (bonusValue % 100 == 0) return toText(bonusValue / 100);
    // One decimal is kept and the rest cut off, not rounded: 150 gives "1.5" and 125 gives "1.2".
    return format("{0}.{1}", bonusValue / 100, bonusValue % 100 / 10);
}

std::string ServiceEventDescTool::BuildStageBonusText(const ServiceEventScheduleSchema& eventInfo,
                                                      std::string_view sep) {
    // Pairs of a member pointer and its text let one loop handle the five fields. Their order here
    // is the order in the finished text.
    static constexpr std::pair<int32_t ServiceEventDataSchema::*, std::string_view> bonuses[] = {
        {&ServiceEventDataSchema::stageBonusGold, "code.serviceeventdesctool.cs.1"},
        {&ServiceEventDataSchema::stageBonusTeamExp, "code.serviceeventdesctool.cs.2"},
        {&ServiceEventDataSchema::stageBonusMonsterExp, "code.serviceeventdesctool.cs.3"},
        {&ServiceEventDataSchema::stageBonusItemDrop, "code.serviceeventdesctool.cs.4"},
        {&ServiceEventDataSchema::stageBonusMonsterDrop, "code.serviceeventdesctool.cs.5"},
    };
    std::string text;
    for (const auto& [bonus, line] : bonuses) {
        // An event without data counts as having no bonus. Skipping values of 0 and below also
        // keeps BonusValueToString within its range.
        const int32_t value = eventInfo.data ? (*eventInfo.data).*bonus : 0;
        if (value <= 0) continue;
        if (!text.empty()) text += sep;
        text += format(line, BonusValueToString(value));
    }
    return text;
}

std::string ServiceEventDescTool::BuildStageBonusTextForBoard(const ServiceEventScheduleSchema& eventInfo,
                                                              int32_t stageId) {
    const std::string place = StageID::IsForAreaID(stageId)
                                  ? format("AreaName_{0}", StageID::ToAreaID(stageId))
                                  : format("StageName_{0}", stageId);
    return format("code.serviceeventdesctool.cs.6", place, BuildStageBonusText(eventInfo, ", "));
}

} // namespace game
