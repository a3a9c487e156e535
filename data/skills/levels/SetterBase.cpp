/*
 * Does for setters what does not depend on the kind of value: synchronizing operNum, handling null
 * setters and picking the operation to change.
 */
#include "data/skills/levels/SetterBase.h"

#include "core/log/Logger.h"
#include "core/text/Format.h"
#include "data/csv/CSVWriter.h"
#include "data/skills/SkillData.h"
#include "sync/ISynchronizer.h"

namespace game {

void SetterBase::sync(ISynchronizer& s) {
    s.sync("operNum", operNum);
    doSync(s);
}

void SetterBase::doWrite(CSVWriter& writer, const SetterBase* setter) {
    if (setter) {
        setter->write(writer);
    } else {
        writer.AddComma(1);
    }
}

void SetterBase::doApply(SkillData& skillData, const SetterBase* setter) {
    if (!setter) return;
    const uint8_t operNum = setter->operNum;
    try {
        // Setters of skill fields carry 99 and so get operSelf, null or not, which their actions
        // ignore.
        const auto& oper = operNum == 0   ? skillData.oper0
                           : operNum == 1 ? skillData.oper1
                                          : skillData.operSelf;
        setter->Apply(skillData, oper.get());
    } catch (const std::exception& e) {
        // Caught for each setter, so the ones after it are still applied.
        Logger::Error(format("[{0} oper{1} {2}] {3}", skillData.GetId(), operNum, setter->key, e.what()));
    }
}

} // namespace game
