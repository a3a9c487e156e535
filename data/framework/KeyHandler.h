/*
 * Tells table code two things about a key: whether a value stands for no key at all, and how a key
 * goes through a synchronizer. Both are settled at compile time from the type, so a new kind of
 * key needs a branch here only if the existing ones do not fit. DataTable asks IsKeyNull before it
 * searches: Get then answers null, while ContainsKey and Remove throw.
 */
#pragma once

#include <concepts>
#include <cstdint>
#include <string>
#include <type_traits>

#include "core/containers/Maybe.h"
#include "core/values/RaceType.h"

namespace game {

// A declaration is enough here, since the constraint on SyncKey is checked only where it is
// called.
class ISynchronizer;

// What a table asks of its type of key.
template <class Key>
struct KeyHandler {
    // True for what stands for no key: an absent text, no race. Zero and the empty text are keys.
    template <class K>
    static bool IsKeyNull(const K& key) {
        // The test is on K, the type that the caller passed, not on the table's Key. An absent
        // Text is therefore caught in a table with std::string keys too, while a std::string never
        // counts as missing.
        if constexpr (std::same_as<K, Text>) {
            return key.absent();
        } else if constexpr (std::same_as<K, RaceType>) {
            return key == RaceType::None;
        } else {
            return false;
        }
    }

    // Writes the key, or gives the one that it reads. Callers include sync/ISynchronizer.h.
    template <std::derived_from<ISynchronizer> Synchronizer>
    static Key SyncKey(Synchronizer& s, Key key) {
        // The first branch that fits wins: enums go through syncenum, types with a sync of their
        // own write themselves without the name "key", and the rest are synced as plain values.
        if constexpr (std::is_enum_v<Key>) {
            s.syncenum("key", key);
        } else if constexpr (requires { key.sync(s); }) {
            key.sync(s);
        } else {
            s.sync("key", key);
        }
        return key;
    }
};

// The fixed underlying type makes these enums complete without their enumerators. It must be the
// same in the full definition.
enum class BaseAbilityClassType : int32_t;
enum class BattleType : int32_t;
enum class ContentType : int32_t;
enum class DieHelpInfoType : int32_t;
enum class GradeType : int32_t;
enum class ItemKindType : int32_t;
enum class ItemType : int32_t;
enum class JobType : int32_t;
enum class LanguageType : int32_t;
enum class MonsterAbilityType : int32_t;
enum class MonsterStateType : int32_t;
enum class Nationality : int32_t;
enum class RewardType : int32_t;
enum class StoreMenuCategory : int32_t;
enum class TutorialInfoType : int32_t;
enum class TutorialTextureType : int32_t;
// Only the name is known here, which is enough for the alias below. Code that calls SyncKey with
// this key needs the whole struct, since it is passed by value.
struct FieldIdWithDifficulty;

using KeyHandler_BaseAbilityClassType = KeyHandler<BaseAbilityClassType>;
using KeyHandler_BattleType = KeyHandler<BattleType>;
using KeyHandler_ContentType = KeyHandler<ContentType>;
using KeyHandler_DieHelpInfoType = KeyHandler<DieHelpInfoType>;
using KeyHandler_FieldIdWithDifficulty = KeyHandler<FieldIdWithDifficulty>;
using KeyHandler_GradeType = KeyHandler<GradeType>;
using KeyHandler_Int = KeyHandler<int32_t>;
using KeyHandler_ItemKindType = KeyHandler<ItemKindType>;
using KeyHandler_ItemType = KeyHandler<ItemType>;
using KeyHandler_JobType = KeyHandler<JobType>;
using KeyHandler_LanguageType = KeyHandler<LanguageType>;
using KeyHandler_MonsterAbilityType = KeyHandler<MonsterAbilityType>;
using KeyHandler_MonsterStateType = KeyHandler<MonsterStateType>;
using KeyHandler_Nationality = KeyHandler<Nationality>;
using KeyHandler_RaceType = KeyHandler<RaceType>;
using KeyHandler_RewardType = KeyHandler<RewardType>;
using KeyHandler_StoreMenuCategory = KeyHandler<StoreMenuCategory>;
using KeyHandler_String = KeyHandler<std::string>;
using KeyHandler_TutorialInfoType = KeyHandler<TutorialInfoType>;
using KeyHandler_TutorialTextureType = KeyHandler<TutorialTextureType>;

} // namespace game
