/*
 * Builds the storage keys of a character's texts and deletes them with the character. Reading,
 * writing and removing share keyOf, so they agree on the key as long as they are given the same
 * id, name and postfix.
 */
#include "client/app/storage/HeroDependency.h"

#include "client/app/storage/SaveDataField.h"
#include "core/generic/EnumUtil.h"
#include "core/text/Format.h"
#include "core/text/LanguageType.h"

namespace game::ClientSaveData {

// Team 42 with "WhisperManager" gives "HD42.WhisperManager"; a postfix "A" would add ".A".
static std::string keyOf(uint64_t teamId, std::string_view name, std::string_view postfix) {
    return postfix.empty() ? format("HD{0}.{1}", teamId, name)
                           : format("HD{0}.{1}.{2}", teamId, name, postfix);
}

std::string HeroDependency::Get(uint64_t teamId, std::string_view name, std::string_view keyPostfix) {
    return GetString(keyOf(teamId, name, keyPostfix));
}
void HeroDependency::Set(uint64_t teamId, std::string_view name, std::string_view val,
                         std::string_view keyPostfix) {
    SetString(keyOf(teamId, name, keyPostfix), val);
}
void HeroDependency::Set(uint64_t teamId, std::string_view name, const IHandle& handle,
                         std::string_view keyPostfix) {
    Set(teamId, name, handle.serialize(), keyPostfix);
}
void HeroDependency::Remove(uint64_t teamId, std::string_view name, std::string_view keyPostfix) {
    RemoveKey(keyOf(teamId, name, keyPostfix));
}

// Keys are removed by name, not searched for, so a class that starts saving under a character has
// to be added here. The "LSN" keys lack the "HD" prefix and therefore bypass Remove.
void RemoveHeroDependency(uint64_t teamId) {
    for (const char* name :
         {"WhisperManager", "UnlockShowSaveData", "IngamePushManager", "FriendMessages", "FamilyMessages"}) {
        HeroDependency::Remove(teamId, name);
    }
    // The macros have one key per language, and the player may have used several.
    for (const LanguageType language : EnumUtil<LanguageType>::GetValues()) {
        HeroDependency::Remove(teamId, "MacroChatWidget", toText(language));
    }
    // Things that the character has not looked at yet.
    for (const char* kind : {"CraftData", "ItemSchema"}) RemoveKey(format("LSN.{0}.{1}", teamId, kind));
}

} // namespace game::ClientSaveData
