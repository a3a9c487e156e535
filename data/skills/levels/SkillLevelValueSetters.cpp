/*
 * Moves the setters of one level between CSV cells, the synchronizer and a skill. FieldSetters
 * matches setters to a table of fields by index, and SkillLevelValueSetters chains four of them:
 * the skill's own fields, then oper0, oper1 and operSelf. Read and Write must keep the same order,
 * since a cell is known only by its place.
 */
#include "data/skills/levels/SkillLevelValueSetters.h"

#include "core/containers/ContainerExtention.h"
#include "sync/ISynchronizer.h"

namespace game {

namespace {

// A field's setter as it travels.
struct SetterSlot {
    const SetterField& field;
    std::shared_ptr<SetterBase> setter;
};

} // namespace

// The field knows what kind of setter is to be read.
template <>
struct Holder<SetterSlot> {
    static constexpr std::size_t bytesBeside = sizeof(SetterBase);
    static bool present(const SetterSlot& slot) { return slot.setter != nullptr; }
    // Makes a setter of the field's kind with operNum 0 and a default value; SetterBase::sync
    // carries both.
    static SetterBase& create(SetterSlot& slot) { return *(slot.setter = slot.field.tmpCreate()); }
    static SetterBase& get(SetterSlot& slot) { return *slot.setter; }
};

void FieldSetters::read(uint8_t operNum, CSVLineReader& reader) {
    setters_.clear();
    for (std::size_t i = 0; i < fields_.size(); ++i) {
        if (auto setter = fields_[i].doRead(reader, operNum)) {
            ContainerExtention::Set(setters_, i, std::move(setter));
        }
    }
}

void FieldSetters::write(CSVWriter& writer) const {
    Foreach([&](const SetterBase* setter) { SetterBase::doWrite(writer, setter); });
}

void FieldSetters::sync(ISynchronizer& s) {
    for (std::size_t i = 0; i < fields_.size(); ++i) {
        SetterSlot slot{fields_[i], ContainerExtention::Get(setters_, i)};
        s.sync(slot.field.name, slot);
        // The slot has its own pointer, so a setter created while reading must be put back into
        // the list.
        if (s.reading() && slot.setter) ContainerExtention::Set(setters_, i, std::move(slot.setter));
    }
}

void FieldSetters::Foreach(const Visitor& func) const {
    // Counts the fields, not the setters, so a list that ends early still gives null for the rest
    // and write keeps every column.
    for (std::size_t i = 0; i < fields_.size(); ++i) func(ContainerExtention::Get(setters_, i).get());
}

void SkillLevelValueSetters::Read(CSVLineReader& reader) {
    // Takes 24 cells, and each operation 23 more, so the first field of operSetters1 is cell 48
    // after the level.
    baseSetters.read(reader);
    operSetters0.read(0, reader);
    operSetters1.read(1, reader);
    operSetters2.read(2, reader);
}

void SkillLevelValueSetters::Write(CSVWriter& writer) const {
    baseSetters.write(writer);
    operSetters0.write(writer);
    operSetters1.write(writer);
    operSetters2.write(writer);
}

void SkillLevelValueSetters::sync(ISynchronizer& s) {
    s.sync("baseSetters", baseSetters);
    s.sync("operSetters0", operSetters0);
    s.sync("operSetters1", operSetters1);
    s.sync("operSetters2", operSetters2);
}

void SkillLevelValueSetters::Foreach(const FieldSetters::Visitor& func) const {
    baseSetters.Foreach(func);
    operSetters0.Foreach(func);
    operSetters1.Foreach(func);
    operSetters2.Foreach(func);
}

void SkillLevelValueSetters::Apply(SkillData& skillData) const {
    Foreach([&](const SetterBase* setter) { SetterBase::doApply(skillData, setter); });
}

} // namespace game
