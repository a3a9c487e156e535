/*
 * Joins a field id and a difficulty into one value that can key a hash table: equality compares
 * both members, and the std::hash specialization mixes both.
 */
#pragma once

#include <cstddef>
#include <cstdint>
#include <functional>
#include <string>

namespace game {

class ISynchronizer;

// A field at one of its difficulties, as a table key.
struct FieldIdWithDifficulty {
    std::string fieldId;
    int32_t difficulty = 0;

    static FieldIdWithDifficulty MakeKey(std::string fieldId, int32_t difficulty) {
        return {std::move(fieldId), difficulty};
    }

    void sync(ISynchronizer& s);
    // "forest:2"
    std::string ToString() const { return fieldId + ':' + std::to_string(difficulty); }
    bool operator==(const FieldIdWithDifficulty&) const = default;
};

} // namespace game

template <>
struct std::hash<game::FieldIdWithDifficulty> {
    std::size_t operator()(const game::FieldIdWithDifficulty& key) const {
        // The shift binds tighter than the xor, so a difficulty of 2 is mixed in as 8.
        return std::hash<std::string>()(key.fieldId) ^ static_cast<std::size_t>(key.difficulty) << 2;
    }
};
