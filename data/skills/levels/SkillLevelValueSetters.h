#pragma once

#include <functional>
#include <memory>
#include <span>
#include <vector>

#include "data/skills/levels/SetterField.h"

namespace game {

// What a level sets of some fields: a setter for each, or none.
class FieldSetters : public ISyncObjectNullable {
public:
    // Writes one cell for each field.
    void write(CSVWriter& writer) const;
    void sync(ISynchronizer& s) override;

    // Calls `func` for each field, with null where it has no setter.
    using Visitor = std::function<void(const SetterBase* setter)>;
    void Foreach(const Visitor& func) const;

protected:
    explicit FieldSetters(std::span<const SetterField> fields) : fields_(fields) {}
    void read(uint8_t operNum, CSVLineReader& reader);

private:
    std::span<const SetterField> fields_;
    std::vector<std::shared_ptr<SetterBase>> setters_; // by field, up to the last one that has any
};

// Sets the values of the skill itself and its projectile.
class BaseSetters : public FieldSetters {
public:
    BaseSetters() : FieldSetters(SetterField::ofSkill) {}
    void read(CSVLineReader& reader) { FieldSetters::read(99, reader); }
};

// Sets the values of one operation.
class OperSetters : public FieldSetters {
public:
    OperSetters() : FieldSetters(SetterField::ofOperation) {}
    using FieldSetters::read;
};

// What a level sets of a skill.
class SkillLevelValueSetters : public ISyncObjectNullable {
public:
    BaseSetters baseSetters;
    OperSetters operSetters0;
    OperSetters operSetters1;
    OperSetters operSetters2; // for operSelf

    // 93 cells, one for each field.
    void Read(CSVLineReader& reader);
    void Write(CSVWriter& writer) const;
    void sync(ISynchronizer& s) override;

    void Foreach(const FieldSetters::Visitor& func) const;
    // Logs what the skill has no place for and sets the rest.
    void Apply(SkillData& skillData) const;
};

} // namespace game
