/*
 * Puts a picture on an image, or a box style where none could be loaded; the style is reset with a
 * picture, so a reused image keeps no box.
 */
#include "client/inventory/icons/GradeGround.h"

#include "client/assets/loading/AssetLoader.h"

namespace game {

void showGradeGround(Image& ground, const TexturePath& picture, const std::string& grade) {
    ground.picture = AssetLoader::LoadSprite(picture, true);
    const bool plain = grade.empty() || grade == "None";
    ground.style = ground.picture ? Style() : Style(plain ? "slot" : "slot-" + grade);
}

} // namespace game
