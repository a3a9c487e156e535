#pragma once

#include <vector>

#include "engine/assets/Picture.h"
#include "engine/loop/Task.h"
#include "engine/screen/Gl.h"

namespace game {

// Copies the frame that is drawn for those who want a picture of it, without waiting until it is done: the
// graphics processor keeps the copy, and some frames later it is fetched.
class FrameReader {
public:
    ~FrameReader();

    void want(bool withInterface, Answer<Picture> answer) { wanted_.push_back({withInterface, answer}); }
    // Reads what has been drawn: called once before the interface is drawn, and once after it.
    void read(bool withInterface, int32_t width, int32_t height);
    void fetch(); // once a frame: what is done

private:
    struct Wanted {
        bool withInterface;
        Answer<Picture> answer;
    };
    struct Copy {
        GLuint buffer;
        GLsync done;
        int32_t width, height;
        Answer<Picture> answer;
    };
    static Picture pictureOf(const Copy& copy);

    std::vector<Wanted> wanted_;
    std::vector<Copy> copies_;
};

} // namespace game
