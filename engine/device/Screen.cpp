#include "engine/device/Screen.h"

namespace game {

std::function<Picture()> Screen::photographer;
constinit Event<> Screen::resized;

void Screen::resize(int32_t width, int32_t height, const Area& safeArea) {
    if (width == width_ && height == height_ && safeArea == safeArea_) return;
    width_ = width;
    height_ = height;
    safeArea_ = safeArea;
    resized();
}

} // namespace game
