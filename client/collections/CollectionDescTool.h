#pragma once

#include <cstdint>
#include <string>

namespace game {

class CollectionData;
class CollectionMaterial;
class ItemIconWidget;
enum class CollectionType : int32_t;

// How players see collections.
namespace CollectionDescTool {

std::string BuildName(int32_t id);
std::string BuildTypeName(CollectionType type);

// What a collection takes, and on items what they must have at least.
void SetIconTex(const CollectionData& data, const CollectionMaterial& mat, ItemIconWidget& icon);
std::string buildMaterialName(const CollectionData& data, const CollectionMaterial& mat);
void SetLimit(ItemIconWidget& icon, const CollectionData& data);

} // namespace CollectionDescTool
} // namespace game
