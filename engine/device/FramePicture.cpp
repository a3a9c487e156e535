/*
 * Returns an answer at once: the window's taker fills it later, and without a taker the picture is
 * drawn here and filled in before the return.
 */
#include "engine/device/FramePicture.h"

#include "engine/device/Screen.h"
#include "engine/scene/Camera.h"

namespace game {

Answer<Picture> FramePicture::take(bool withInterface) {
    Answer<Picture> answer;
    Camera* const camera = Camera::current();
    if (taker) {
        taker(withInterface, answer);
    } else if (withInterface) {
        answer(Screen::photograph());
    } else {
        answer(camera ? camera->photograph(Screen::width(), Screen::height()) : Picture());
    }
    return answer;
}

} // namespace game
