#pragma once

#include <cstdint>
#include <string>
#include <string_view>
#include <utility>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"
#include "core/values/RaceType.h"

namespace game {

class ItemData;
class ItemSchemaBase;
class Label;
enum class GradeType : int32_t;
enum class ItemKindType : int32_t;
enum class ItemType : int32_t;

// How players see items. Names may be in the colour of their grade, "<color=#ffcc00>Sword</color>".
namespace ItemDescTool {

// --- Names ---

// Without a row, the name of the type itself. With `returnNull` a missing text is absent.
std::string BuildName(ItemType itemType, bool hasColor = false);
Text BuildName(ItemType itemType, bool hasColor, bool returnNull);
std::string BuildName(int32_t itemType, bool hasColor);                     // always coloured
std::string BuildName(std::string_view itemType, bool hasColor = false);    // by its strId, never coloured
std::string BuildNameWithStrengthen(const ItemSchemaBase& item);            // "③Rare Sword +7", coloured
std::string BuildNameWithStrengthen(ItemType itemType, int32_t strengthen); // not coloured below +1
std::string BuildItemNameWithCount(ItemType itemType, int32_t count);
std::string BuildRewardDesc(ItemType itemType, int32_t min, int32_t max); // with how many there may be

// --- What they are ---

std::string BuildType(ItemType itemType); // what kind of thing it is
inline std::string BuildType(int32_t itemType) {
    return BuildType(static_cast<ItemType>(itemType));
}
std::string BuildKind(ItemKindType kind);
std::string BuildDesc(ItemType itemType, bool omitAdditionalDesc = false); // empty when there is none
inline std::string BuildDesc(int32_t itemType, bool omitAdditionalDesc = false) {
    return BuildDesc(static_cast<ItemType>(itemType), omitAdditionalDesc);
}
std::string BuildOption(int32_t opt);
std::string BuildGradeName(GradeType msgGrade);
std::string BuildAffectLifeTime(ItemType itemType); // how long its use has an effect; empty when it has none
std::string BuildTicketRemainPerDay(int32_t remainCountForToday, int32_t totalCountPerDay);
std::string BuildFatiguePotionRemainPerDay(int32_t remainCountForToday, int32_t totalCountPerDay);

// Name and description, on labels that may be absent.
void Build(int32_t itemType, Label* name, Label* desc);
// Also the options, in an ItemOptionWidget or an ItemOptionGrid that may be absent.
template <class Item, class Options>
void Build(const RaceType& raceType, const Item& item, Label* name, Label* desc, Options* option) {
    Build(item->type, name, desc);
    if (option) option->Set(raceType, item);
}

// --- Icons ---

// That of the player's character. Items that look different on each class are shown as this one wears them.
inline RaceType raceType;

// Absent without one. A second picture lies over the first.
const Maybe<std::pair<TexturePath, TexturePath>>& getIcon(const ItemData* itemData);
const Maybe<std::pair<TexturePath, TexturePath>>& getIcon(const ItemData& item, const RaceType& race);

} // namespace ItemDescTool
} // namespace game
