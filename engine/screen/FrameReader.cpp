/*
 * Takes pictures of the frame in two steps, so that drawing need not stop for them. read() turns
 * each waiting request of its kind into a pixel buffer and a fence. fetch() polls those fences,
 * and once one no longer times out it hands the picture to the answer and frees both objects.
 */
#include "engine/screen/FrameReader.h"

#include <cstring>

namespace game {

FrameReader::~FrameReader() {
    for (const Copy& copy : copies_) {
        glDeleteSync(copy.done);
        glDeleteBuffers(1, &copy.buffer);
    }
}

void FrameReader::read(bool withInterface, int32_t width, int32_t height) {
    std::erase_if(wanted_, [&](const Wanted& each) {
        if (each.withInterface != withInterface) return false;
        Copy copy{0, nullptr, width, height, each.answer};
        glGenBuffers(1, &copy.buffer);
        glBindBuffer(GL_PIXEL_PACK_BUFFER, copy.buffer);
        glBufferData(GL_PIXEL_PACK_BUFFER, GLsizeiptr{4} * width * height, nullptr, GL_STREAM_READ);
        glPixelStorei(GL_PACK_ALIGNMENT, 1);
        // While a pack buffer is bound, the last argument is an offset into it, so the pixels go
        // there and not to our memory.
        glReadPixels(0, 0, width, height, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
        glBindBuffer(GL_PIXEL_PACK_BUFFER, 0);
        copy.done = glFenceSync(GL_SYNC_GPU_COMMANDS_COMPLETE, 0);
        copies_.push_back(std::move(copy));
        return true;
    });
}

void FrameReader::fetch() {
    std::erase_if(copies_, [](const Copy& copy) {
        // A timeout of 0 asks without waiting: an unfinished copy stays for a later call.
        if (glClientWaitSync(copy.done, 0, 0) == GL_TIMEOUT_EXPIRED) return false;
        copy.answer(pictureOf(copy));
        glDeleteSync(copy.done);
        glDeleteBuffers(1, &copy.buffer);
        return true;
    });
}

Picture FrameReader::pictureOf(const Copy& copy) {
    Picture picture(copy.width, copy.height);
    glBindBuffer(GL_PIXEL_PACK_BUFFER, copy.buffer);
    const auto size = static_cast<GLsizeiptr>(picture.bytes().size());
    const void* const bytes = glMapBufferRange(GL_PIXEL_PACK_BUFFER, 0, size, GL_MAP_READ_BIT);
    if (bytes) std::memcpy(picture.bytes().data(), bytes, picture.bytes().size());
    glUnmapBuffer(GL_PIXEL_PACK_BUFFER);
    glBindBuffer(GL_PIXEL_PACK_BUFFER, 0);
    return picture;
}

} // namespace game
