#pragma once

#define GL_GLEXT_PROTOTYPES
#include <GL/glcorearb.h>

// The part of OpenGL that is used here, as the driver gives it.
// clang-format off
#define GL_CALLS(X) \
    X(ActiveTexture) X(AttachShader) X(BindBuffer) X(BindFramebuffer) X(BindRenderbuffer) X(BindSampler) X(BindTexture) \
    X(BindVertexArray) X(BlendFunc) X(BlendFuncSeparate) X(BlitFramebuffer) X(BufferData) X(CheckFramebufferStatus) X(Clear) \
    X(ClearColor) X(ColorMask) X(CompileShader) X(CreateProgram) X(CreateShader) X(CullFace) X(DeleteBuffers) X(DeleteShader) \
    X(DeleteTextures) X(DeleteVertexArrays) X(DepthFunc) X(DepthMask) X(DetachShader) X(Disable) X(DrawArrays) X(DrawElements) \
    X(DrawElementsInstanced) X(Enable) X(EnableVertexAttribArray) X(Finish) X(FramebufferRenderbuffer) X(FramebufferTexture2D) \
    X(GenBuffers) X(GenFramebuffers) X(GenRenderbuffers) X(GenSamplers) X(GenTextures) X(GenVertexArrays) X(GenerateMipmap) \
    X(GetIntegerv) X(GetProgramInfoLog) X(GetProgramiv) X(GetString) X(GetUniformLocation) X(LinkProgram) X(PixelStorei) \
    X(ReadPixels) X(RenderbufferStorage) X(RenderbufferStorageMultisample) X(SamplerParameteri) X(Scissor) X(ShaderSource) \
    X(TexImage2D) X(TexParameteri) X(TexParameteriv) X(TexSubImage2D) X(Uniform1f) X(Uniform1i) X(Uniform2f) X(Uniform3f) \
    X(Uniform4f) X(Uniform4fv) X(UniformMatrix4fv) X(UseProgram) X(VertexAttribPointer) X(Viewport)
// clang-format on

namespace engine {

// gl.Enable(…) is glEnable(…), and so on.
struct Gl {
#define GL_CALL(name) decltype(&gl##name) name;
    GL_CALLS(GL_CALL)
#undef GL_CALL
    bool Load();  // false when the driver lacks one of these functions
    void SetEnabled(unsigned capability, bool on) const;
    unsigned MakeProgram(const char* vertex, const char* fragment) const;  // of the sources of two shaders
};

extern Gl gl;

}  // namespace engine
