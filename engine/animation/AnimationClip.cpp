/*
 * Picks the motion of one clip from the bytes of a model file.
 */
#include "engine/animation/AnimationClip.h"

#include <algorithm>
#include <filesystem>

#include "core/generic/Exception.h"
#include "core/text/TextUtil.h"
#include "engine/scene/ModelReader.h"

namespace game {

Motion AnimationClip::read(const AssetFile& file) {
    auto clips = ModelReader(file.bytes).read().clips;
    if (clips.empty()) throw FormatException("it has no clips");
    const std::string name = std::filesystem::path(file.path).stem().string();
    // From walk.glb with the clips Idle and Walk this takes Walk; with Idle and Run it falls back
    // to Idle.
    const auto named =
        std::ranges::find_if(clips, [&](const auto& each) { return equalsIgnoreCase(each.name, name); });
    return std::move((named == clips.end() ? clips.front() : *named).motion);
}

} // namespace game
