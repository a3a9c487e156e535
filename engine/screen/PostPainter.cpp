/*
 * Paints blur, depth of field and bloom over what a camera has just drawn. It copies color and
 * depth out of the bound frame, makes soft copies of half the size where an effect asks for them,
 * and mixes all of it back into the same area. The copies must be taken before soften() binds
 * frames of its own, and the first frame is bound again before mix().
 */
#include "engine/screen/PostPainter.h"

#include <algorithm>
#include <array>

#include "engine/screen/Gl.h"

namespace game {

// One triangle that covers the whole picture.
static constexpr auto postVertexShader = R"(#version 330 core
out vec2 at;
void main() {
    at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2;
    gl_Position = vec4(at * 2 - 1, 0, 1);
})";

// Softens along one direction.
static constexpr auto softShader = R"(#version 330 core
uniform sampler2D picture;
uniform vec2 way; // to the farthest place that counts
uniform float threshold;
in vec2 at;
out vec4 color;
void main() {
    vec3 sum = vec3(0);
    float all = 0;
    for (int i = -6; i <= 6; ++i) {
        float place = i / 6.0, share = exp(-place * place * 3);
        sum += max(texture(picture, at + way * place).rgb - threshold, 0) * share;
        all += share;
    }
    color = vec4(sum / all / (1 - threshold), 1);
})";

// Turns the depth back into a distance and blends towards the soft picture the farther that is
// from the focus. The blur is the least softness anywhere, 1 the most. The glow is added on top.
static constexpr auto mixShader = R"(#version 330 core
uniform sampler2D picture, depth, soft, glow;
uniform vec4 back; // the part of the projection's inverse that gives a distance
uniform float focus, lens, blur, bloom;
in vec2 at;
out vec4 color;
void main() {
    float z = texture(depth, at).r * 2 - 1;
    float distance = (back.x * z + back.y) / (back.z * z + back.w);
    float softness = max(blur, min(abs(distance - focus) / distance * lens, 1));
    color.rgb = mix(texture(picture, at).rgb, texture(soft, at).rgb, softness) + texture(glow, at).rgb * bloom;
    color.a = 1;
})";

PostPainter::PostPainter()
    : softProgram_(Gl::compile(postVertexShader, softShader)),
      mixProgram_(Gl::compile(postVertexShader, mixShader)) {
    glUseProgram(mixProgram_);
    GLint unit = 0;
    for (const char* each : {"picture", "depth", "soft", "glow"}) {
        glUniform1i(glGetUniformLocation(mixProgram_, each), unit++);
    }
    // It stays empty, since the corners come from gl_VertexID, but the core profile draws nothing
    // without a vertex array.
    glGenVertexArrays(1, &vertexArray_);
    for (GLuint* each : {&picture_, &depth_, &halfSoft_.texture, &soft_.texture, &glow_.texture}) {
        glGenTextures(1, each);
        glBindTexture(GL_TEXTURE_2D, *each);
        // A depth between near and far would belong to neither, so depths are not interpolated.
        const GLint filter = each == &depth_ ? GL_NEAREST : GL_LINEAR;
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, filter);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MAG_FILTER, filter);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_S, GL_CLAMP_TO_EDGE);
        glTexParameteri(GL_TEXTURE_2D, GL_TEXTURE_WRAP_T, GL_CLAMP_TO_EDGE);
    }
    for (Copy* each : {&halfSoft_, &soft_, &glow_}) glGenFramebuffers(1, &each->frame);
}

PostPainter::~PostPainter() {
    glDeleteProgram(softProgram_);
    glDeleteProgram(mixProgram_);
    glDeleteVertexArrays(1, &vertexArray_);
    for (const Copy& each : {halfSoft_, soft_, glow_}) {
        glDeleteFramebuffers(1, &each.frame);
        glDeleteTextures(1, &each.texture);
    }
    glDeleteTextures(1, &picture_);
    glDeleteTextures(1, &depth_);
}

void PostPainter::paint(const PostEffects& effects, const Matrix4& projection, const Area& area) {
    // Whoever calls may draw into the window or into a texture, so the frame is asked for and
    // bound again later.
    GLint frame = 0;
    glGetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &frame);
    const auto copy = [&](GLuint texture, GLenum parts) {
        glBindTexture(GL_TEXTURE_2D, texture);
        glCopyTexImage2D(GL_TEXTURE_2D, 0, parts, area.x, area.y, area.width, area.height, 0);
    };
    copy(depth_, GL_DEPTH_COMPONENT24);
    copy(picture_, GL_RGB8);

    glDisable(GL_DEPTH_TEST);
    glDisable(GL_CULL_FACE);
    glDisable(GL_BLEND);
    glDisable(GL_SCISSOR_TEST);
    glBindVertexArray(vertexArray_);
    constexpr std::array radii{0.005f, 0.01f, 0.02f, 0.03f};
    // A kernel size past the end takes the widest radius. The radii are shares of the picture's
    // height.
    const float radius = radii[std::min(static_cast<std::size_t>(effects.kernelSize), radii.size() - 1)];
    // If neither effect is on, soft_ keeps what it had, but blur and lens are then 0 and give it
    // no weight.
    if (effects.blur || effects.depthOfField) soften(soft_, area, radius, 0);
    if (effects.bloom) soften(glow_, area, 0.04f, 0.75f);

    glBindFramebuffer(GL_FRAMEBUFFER, static_cast<GLuint>(frame));
    glViewport(area.x, area.y, area.width, area.height);
    // The full size of the copies needed no scissor; the mix must again stay within the camera's
    // area.
    glEnable(GL_SCISSOR_TEST);
    mix(effects, projection, radius);
}

// Softens across into halfSoft_, then down into the target, which takes 13 reads twice instead of
// 169. halfSoft_ is only a step between, so one serves both soft_ and glow_.
void PostPainter::soften(const Copy& to, const Area& area, float radius, float threshold) {
    const GLsizei width = std::max(area.width / 2, 1), height = std::max(area.height / 2, 1);
    // Makes the radius equally wide both ways. For 1600 by 900 and 0.02 it is 18 pixels down, and
    // across 0.02 * 0.5625 * 1600, also 18.
    const float aspect = static_cast<float>(area.height) / static_cast<float>(area.width);
    glUseProgram(softProgram_);
    glViewport(0, 0, width, height);
    const auto draw = [&](GLuint from, const Copy& to, float x, float y, float threshold) {
        glBindTexture(GL_TEXTURE_2D, to.texture);
        glTexImage2D(GL_TEXTURE_2D, 0, GL_RGB8, width, height, 0, GL_RGB, GL_UNSIGNED_BYTE, nullptr);
        glBindFramebuffer(GL_FRAMEBUFFER, to.frame);
        glFramebufferTexture2D(GL_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, to.texture, 0);
        glBindTexture(GL_TEXTURE_2D, from);
        glUniform2f(glGetUniformLocation(softProgram_, "way"), x, y);
        glUniform1f(glGetUniformLocation(softProgram_, "threshold"), threshold);
        glDrawArrays(GL_TRIANGLES, 0, 3);
    };
    // The threshold counts only in the first pass; a second time it would cut the glow again. At
    // 0.75 a brightness of 0.95 becomes 0.2 / 0.25 = 0.8.
    draw(picture_, halfSoft_, radius * aspect, 0, threshold);
    draw(halfSoft_.texture, to, 0, radius, 0);
}

void PostPainter::mix(const PostEffects& effects, const Matrix4& projection, float radius) {
    const auto set = [this](const char* name, float value) {
        glUniform1f(glGetUniformLocation(mixProgram_, name), value);
    };
    glUseProgram(mixProgram_);
    const Matrix4 back = projection.inverse();
    // Only the rows for z and w and their last two columns are needed, as x and y do not change
    // the distance.
    glUniform4f(glGetUniformLocation(mixProgram_, "back"), back.rows[2][2], back.rows[2][3], back.rows[3][2],
                back.rows[3][3]);
    // How wide a lens spreads a point that is far away, on a film 24 mm high.
    const float length = effects.focalLength, focus = effects.focusDistance * 1000;
    // All in millimeters, hence the 1000. A length of 50, an aperture of 2 and a focus at 10 m
    // spread 2500 / (2 * 9950) = 0.126 mm. Over 24 and a radius of 0.01 that is a softness of 0.52
    // far away, and half of it at 20 m. The lower limits keep the divisor above 0.
    const float spread =
        length * length / (std::max(effects.aperture, 0.1f) * std::max(focus - length, 1.0f));
    set("lens", effects.depthOfField ? spread / 24 / radius : 0);
    set("focus", effects.focusDistance);
    set("blur", effects.blur);
    set("bloom", effects.bloom);
    GLenum unit = GL_TEXTURE0;
    // In the order in which the constructor gave out the units.
    for (const GLuint each : {picture_, depth_, soft_.texture, glow_.texture}) {
        glActiveTexture(unit++);
        glBindTexture(GL_TEXTURE_2D, each);
    }
    // Other code binds its pictures without choosing a unit and counts on this one.
    glActiveTexture(GL_TEXTURE0);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_FALSE); // what shows through the picture still does
    glDrawArrays(GL_TRIANGLES, 0, 3);
    glColorMask(GL_TRUE, GL_TRUE, GL_TRUE, GL_TRUE);
}

} // namespace game
