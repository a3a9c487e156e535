/*
 * Reads each named picture once and charges its bytes to a budget shared by the whole file.
 */
#include "engine/scene/FilePictures.h"

#include "core/generic/Exception.h"

namespace game {

std::shared_ptr<FilePicture> FilePictures::load(const std::string& name,
                                                const std::function<Picture()>& read) {
    std::shared_ptr<FilePicture>& known = known_[name];
    // Empty for a new name, and also after a read that threw, which is then tried again.
    if (known) return known;
    Picture picture = read();
    // Checked before subtracting, as room_ is unsigned and would wrap around.
    if (picture.bytes().size() > room_) throw FormatException("its pictures take too much memory");
    room_ -= picture.bytes().size();
    known = std::make_shared<FilePicture>(std::move(picture));
    return known;
}

} // namespace game
