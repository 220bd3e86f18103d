/*
 * Looks up the driver's OpenGL functions at run time and builds shader programs with them, so
 * Load() must run, with a context current, before anything else is called through `gl`.
 */
#include "engine/Gl.h"

#include "engine/Log.h"

#include <SDL.h>

namespace engine {

Gl gl;

bool Gl::Load() {
    bool all = true;
// For Enable, this looks up "glEnable" and stores it in the member Enable. A missing function
// doesn't end the search.
#define GL_CALL(name)                                                           \
    name = reinterpret_cast<decltype(name)>(SDL_GL_GetProcAddress("gl" #name)); \
    all = all && name;
    GL_CALLS(GL_CALL)
#undef GL_CALL
    return all;
}

void Gl::SetEnabled(unsigned capability, bool on) const {
    if (on) Enable(capability);
    else Disable(capability);
}

unsigned Gl::MakeProgram(const char* vertex, const char* fragment) const {
    unsigned made = CreateProgram();

    std::vector<unsigned> shaders;
    for (auto [kind, source] : {std::pair{GL_VERTEX_SHADER, vertex}, std::pair{GL_FRAGMENT_SHADER, fragment}}) {
        unsigned shader = CreateShader(GLenum(kind));
        // The language of OpenGL 3.1, which later versions understand, too.
        const char* parts[] = {"#version 140\n#extension GL_ARB_explicit_attrib_location: require\n", source};
        // GLSL wants #version first, so the sources must come without one.
        ShaderSource(shader, 2, parts, nullptr);
        CompileShader(shader);
        AttachShader(made, shader);
        shaders.push_back(shader);
    }

    LinkProgram(made);
    int linked = 0;
    GetProgramiv(made, GL_LINK_STATUS, &linked);
    char text[1024] = "";
    // A shader that doesn't compile shows up here, too, since linking then fails.
    if (!linked) {
        GetProgramInfoLog(made, sizeof text, nullptr, text);
        logError("shader: ", text);
    }

    // While attached, a shader would only be marked for deletion.
    for (unsigned shader : shaders) {
        DetachShader(made, shader);
        DeleteShader(shader);
    }
    return made;
}

}  // namespace engine
