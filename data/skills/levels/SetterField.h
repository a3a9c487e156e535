#pragma once

#include <memory>
#include <span>
#include <string_view>

#include "data/skills/levels/SetterBase.h"

namespace game {

// A field of a skill that levels can set.
struct SetterField {
    const char* name; // in the table pack
    std::string_view key;
    std::shared_ptr<SetterBase> (*makeSetter)(std::string_view key);

    std::shared_ptr<SetterBase> tmpCreate() const { return makeSetter(key); }
    // Reads one cell. Null when it sets nothing.
    std::shared_ptr<SetterBase> doRead(CSVLineReader& reader, uint8_t operNum) const;

    // In the order of their cells, which is also that in the pack.
    static const std::span<const SetterField> ofSkill; // and of its projectile
    static const std::span<const SetterField> ofOperation;
};

} // namespace game
