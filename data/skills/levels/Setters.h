/*
 * Holds one value of type T with the function that puts it into a skill. read fills the value, and
 * Apply hands it to onSet along with the skill and the operation.
 */
#pragma once

#include "core/containers/Maybe.h"
#include "core/values/Amount.h"
#include "data/skills/levels/SetterBase.h"

// The kinds of values that levels set.
namespace game::Setters {

template <class T>
class Setter final : public SetterBase {
public:
    using OnSet = void (*)(SkillData& skillData, SkillOperation* oper, const T& value);

    // The key is a view, so its text must outlive the setter; the field tables pass string
    // literals.
    Setter(std::string_view key, OnSet onSet) : SetterBase(key), onSet(onSet) {}

    const OnSet onSet;
    T value{};

    bool read(CSVLineReader& reader) override;
    void write(CSVWriter& writer) const override;
    void Apply(SkillData& skillData, SkillOperation* oper) const override { onSet(skillData, oper, value); }
    std::string dispvalue() const override;

protected:
    void doSync(ISynchronizer& s) override;
};

using Float = Setter<float>;
using Int = Setter<int32_t>;
using FloatList = Setter<List<float>>; // also an empty list is a value
using AmountSR = Setter<Amount>;

extern template class Setter<float>;
extern template class Setter<int32_t>;
extern template class Setter<List<float>>;
extern template class Setter<Amount>;

} // namespace game::Setters
