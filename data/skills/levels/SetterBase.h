#pragma once

#include <cstdint>
#include <string>
#include <string_view>

#include "sync/ISyncObject.h"

namespace game {

class CSVLineReader;
class CSVWriter;
class SkillData;
class SkillOperation;

// A value that a skill takes at a level, and the field that takes it. Read-only once it is loaded.
class SetterBase : public ISyncObjectNullable {
public:
    explicit SetterBase(std::string_view key) : key(key) {}

    // Names the value in logs and finds its text in the category "skilllevelvalues".
    const std::string_view key;
    // The operation with the field: 0 for oper0, 1 for oper1, any other number for operSelf.
    uint8_t operNum = 0;

    // Reads one cell. False when it sets nothing, for it is empty or 0.
    virtual bool read(CSVLineReader& reader) = 0;
    virtual void write(CSVWriter& writer) const = 0;
    // Puts the value into the skill or its operation. Throws when they lack the part with the field.
    virtual void Apply(SkillData& skillData, SkillOperation* oper) const = 0;
    // The value as players see it.
    virtual std::string dispvalue() const = 0;

    void sync(ISynchronizer& s) final;

    // The same for a setter that may be null: it writes an empty cell and changes nothing.
    static void doWrite(CSVWriter& writer, const SetterBase* setter);
    // Logs what Apply throws.
    static void doApply(SkillData& skillData, const SetterBase* setter);

protected:
    virtual void doSync(ISynchronizer& s) = 0;
};

} // namespace game
