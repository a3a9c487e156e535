#pragma once

#include <cstdint>
#include <string>
#include <utility>

#include "core/assets/AssetPath.h"
#include "core/containers/Maybe.h"

namespace game {

class FieldGuideReward;
class FieldGuideThumbnail;
class Image;
enum class FieldGuideType : int32_t;

// How players see the entries of the field guide.
namespace FieldGuideDescTool {

std::string BuildName(int32_t id);
std::string BuildTypeName(FieldGuideType type);

// The item or the monster that an entry asks for, absent without a row.
Maybe<std::pair<TexturePath, TexturePath>> getIconTex(FieldGuideType type, const FieldGuideThumbnail& thumb);
// What it gives. Nothing without an image or a reward.
void applyRewardInfo(Image* image, const FieldGuideReward* reward);

} // namespace FieldGuideDescTool
} // namespace game
