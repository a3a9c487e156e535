#include "data/skills/operations/SkillAbnormalStateOpData.h"

#include <algorithm>

#include "data/csv/CSVLineReader.h"
#include "data/csv/CSVWriter.h"
#include "sync/ISynchronizer.h"

namespace game {

Maybe<SkillAbnormalStateOpData> SkillAbnormalStateOpData::read(CSVLineReader& reader) {
    SkillAbnormalStateOpData state;
    state.abnormalStateType2 = reader.ParseEnum(MonsterStateType::NoState);
    state.isGood = reader.ParseBool();
    state.successChance = reader.ParseFloat();
    state.eventType = reader.ParseEnum(MonsterStateEventType::None);
    state.keepTime = reader.ParseFloat();
    state.shieldType = reader.ParseEnum(ShieldType::All);
    state.shieldAmount = reader.ParseAmount();
    state.onBeAttackedStateType = reader.ParseEnum(MonsterStateType::None);
    state.onBeAttackedStateDuration = reader.ParseFloat();
    state.units = SkillBuffUnit::readPair(reader);
    if (state.empty()) return {};
    return state;
}

void SkillAbnormalStateOpData::write(CSVWriter& writer, const Maybe<SkillAbnormalStateOpData>& state) {
    if (state.absent()) return writer.AddComma(13);
    writer.ParseEnum(state->abnormalStateType2);
    writer.ParseBool(state->isGood);
    writer.ParseFloat(state->successChance);
    writer.ParseEnum(state->eventType);
    writer.ParseFloat(state->keepTime);
    writer.ParseEnum(state->shieldType);
    writer.ParseAmount(state->shieldAmount);
    writer.ParseEnum(state->onBeAttackedStateType);
    writer.ParseFloat(state->onBeAttackedStateDuration);
    SkillBuffUnit::writePair(writer, state->units);
}

bool SkillAbnormalStateOpData::isEmptyEffect() const {
    const auto changesNothing = [](const SkillBuffUnit& unit) { return unit.amount.val == 0; };
    return abnormalStateType2 == MonsterStateType::None && shieldAmount->val <= 0 &&
           onBeAttackedStateType == MonsterStateType::None && std::ranges::all_of(units, changesNothing);
}

void SkillAbnormalStateOpData::sync(ISynchronizer& s) {
    s.syncenum("abnormalStateType2", abnormalStateType2);
    s.sync("successChance", successChance);
    s.syncenum("keepType", eventType);
    s.sync("eventCount", eventCount);
    s.sync("keepTime", keepTime);
    s.syncenum("shieldType", shieldType);
    s.sync("shieldAmount", shieldAmount);
    s.sync("isGood", isGood);
    s.syncenum("onBeAttackedStateType", onBeAttackedStateType);
    s.sync("onBeAttackedStateDuration", onBeAttackedStateDuration);
    s.sync("units", units);
}

} // namespace game
