/*
 * Builds shader programs and empties OpenGL's error queue into the log. compile() sends both
 * sources through compileStage() and links the result; a refusal at either step throws with the
 * driver's log, so a number that comes back belongs to a linked program.
 */
#include "engine/screen/Gl.h"

#include "core/generic/Exception.h"
#include "core/log/Logger.h"

namespace game {

static GLuint compileStage(GLenum stage, const char* source) {
    const GLuint shader = glCreateShader(stage);
    glShaderSource(shader, 1, &source, nullptr);
    glCompileShader(shader);
    GLint done = 0;
    glGetShaderiv(shader, GL_COMPILE_STATUS, &done);
    if (done) return shader;
    // Empty from the start, so that the message is still well formed when the driver writes
    // nothing. Longer logs are cut to fit.
    char words[2000] = "";
    glGetShaderInfoLog(shader, sizeof words, nullptr, words);
    throw InvalidOperationException(std::string("The driver refuses a shader: ") + words);
}

GLuint Gl::compile(const char* vertexSource, const char* fragmentSource) {
    const GLuint program = glCreateProgram();
    for (const auto& [stage, source] :
         {std::pair(GL_VERTEX_SHADER, vertexSource), std::pair(GL_FRAGMENT_SHADER, fragmentSource)}) {
        const GLuint shader = compileStage(stage, source);
        glAttachShader(program, shader);
        glDeleteShader(shader); // with the program
    }
    glLinkProgram(program);
    GLint done = 0;
    glGetProgramiv(program, GL_LINK_STATUS, &done);
    if (done) return program;
    char words[2000] = "";
    glGetProgramInfoLog(program, sizeof words, nullptr, words);
    throw InvalidOperationException(std::string("The driver refuses a program: ") + words);
}

void Gl::check(const char* when) {
    constexpr int most = 10; // a lost context has one at each call
    // One call of glGetError takes one error away, so this asks on until none is left.
    for (int i = 0; i < most; ++i) {
        const GLenum error = glGetError();
        if (error == GL_NO_ERROR) return;
        Logger::Error("OpenGL error " + std::to_string(error) + " after " + when);
    }
}

} // namespace game
