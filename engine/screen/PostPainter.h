#pragma once

#include <epoxy/gl.h>

#include "engine/scene/Matrix4.h"
#include "engine/scene/PostEffects.h"

namespace game {

// Does its post effects to what a camera has just drawn: it takes a copy, makes a soft one of that, and
// paints both over the picture.
class PostPainter {
public:
    // The camera's part of the picture, in pixels.
    struct Area {
        GLint x, y;
        GLsizei width, height;
    };

    PostPainter();
    ~PostPainter();
    PostPainter(const PostPainter&) = delete;
    PostPainter& operator=(const PostPainter&) = delete;

    // Reads from the frame that is bound for it, which may be another one than that it paints.
    void paint(const PostEffects& effects, const Matrix4& projection, const Area& area);

private:
    // A small picture to draw into.
    struct Copy {
        GLuint texture = 0, frame = 0;
    };
    // Softens what is at least so bright; the radius is in parts of the picture's height.
    void soften(const Copy& to, const Area& area, float radius, float threshold);
    void mix(const PostEffects& effects, const Matrix4& projection, float radius);

    GLuint softProgram_, mixProgram_;
    GLuint vertexArray_ = 0;         // empty: the corners follow from their numbers
    GLuint picture_ = 0, depth_ = 0; // as it was drawn
    Copy halfSoft_, soft_, glow_;
};

} // namespace game
