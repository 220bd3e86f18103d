#include "engine/space/PostEffects.h"

#include "engine/Draw.h"
#include "engine/Gl.h"

#include <algorithm>

using engine::gl;

namespace {

constexpr int kGlowDivisor = 6;  // the picture of what glows is so many times smaller

// A triangle that covers the whole picture.
const char* const kVertex = R"(
out vec2 at;
void main() {
    at = vec2(gl_VertexID & 1, gl_VertexID >> 1) * 2.;
    gl_Position = vec4(at * 2. - 1., 0., 1.);
})";

// Keeps what is brighter than the threshold, as the mean of 16 samples. Blue light counts for more here than for the eye.
const char* const kGlow = R"(
in vec2 at;
uniform sampler2D picture;
uniform vec4 settings;  // threshold, and the step between samples
out vec4 color;
void main() {
    vec3 sum = vec3(0.);
    for (int i = 0; i < 16; ++i) {
        vec3 c = texture(picture, at + (vec2(i & 3, i >> 2) - 1.5) * settings.yz).rgb;
        sum += c * smoothstep(settings.x, 1., dot(c, vec3(.3, .5, .2)));
    }
    color = vec4(sum / 16., 1.);
})";

// Adds the glow, then changes the colours, and darkens the corners.
const char* const kGrade = R"(
in vec2 at;
uniform sampler2D picture;
uniform sampler2D glow;
uniform vec4 settings;  // bloom, saturation, contrast, vignette
uniform float exposure;
out vec4 color;
void main() {
    vec3 c = texture(picture, at).rgb;
    c = c * exposure / max(1. + c * (exposure - 1.), 1e-4);  // black stays black, and white stays white
    c += (1. - c) * texture(glow, at).rgb * settings.x;
    c = mix(vec3(dot(c, vec3(.3, .59, .11))), c, settings.y);
    c = (c - .5) * settings.z + .5;
    color = vec4(c * (1. - settings.w * smoothstep(.35, .8, length(at - .5))), 1.);
})";

// A texture to draw on.
struct Target {
    unsigned frame = 0, texture = 0;
    int width = 0, height = 0;

    // What is drawn next goes here. The texture is made if it isn't there in this size.
    void bind(int wantedWidth, int wantedHeight) {
        if (!frame) {
            gl.GenFramebuffers(1, &frame);
            gl.GenTextures(1, &texture);
        }
        gl.BindFramebuffer(GL_DRAW_FRAMEBUFFER, frame);
        gl.Viewport(0, 0, wantedWidth, wantedHeight);
        if (width == wantedWidth && height == wantedHeight) return;
        width = wantedWidth;
        height = wantedHeight;
        gl.BindTexture(GL_TEXTURE_2D, texture);
        gl.TexImage2D(GL_TEXTURE_2D, 0, GL_RGBA8, width, height, 0, GL_RGBA, GL_UNSIGNED_BYTE, nullptr);
        gl.TexParameteri(GL_TEXTURE_2D, GL_TEXTURE_MIN_FILTER, GL_LINEAR);
        for (unsigned side : {GL_TEXTURE_WRAP_S, GL_TEXTURE_WRAP_T}) gl.TexParameteri(GL_TEXTURE_2D, side, GL_CLAMP_TO_EDGE);
        gl.FramebufferTexture2D(GL_DRAW_FRAMEBUFFER, GL_COLOR_ATTACHMENT0, GL_TEXTURE_2D, texture, 0);
    }
};

struct Pass {
    Target picture, glow;
    unsigned glowProgram = gl.MakeProgram(kVertex, kGlow);
    unsigned gradeProgram = gl.MakeProgram(kVertex, kGrade);
    unsigned array = 0;
    Pass() { gl.GenVertexArrays(1, &array); }
};

// Draws over the whole picture. The program that makes the glow takes no "glow" yet, and ignores the line that sets it.
void cover(unsigned program, Color settings) {
    gl.UseProgram(program);
    gl.Uniform1i(gl.GetUniformLocation(program, "glow"), 1);
    gl.Uniform4f(gl.GetUniformLocation(program, "settings"), settings.r, settings.g, settings.b, settings.a);
    gl.DrawArrays(GL_TRIANGLES, 0, 3);
}

}  // namespace

void PostEffects::Apply() const {
    static Pass pass;
    int screen = 0;
    int width = int(engine::Graphics::size().x);
    int height = int(engine::Graphics::size().y);

    // A copy of the picture, since none can be read while it is drawn on.
    gl.GetIntegerv(GL_DRAW_FRAMEBUFFER_BINDING, &screen);
    gl.BindFramebuffer(GL_READ_FRAMEBUFFER, unsigned(screen));
    pass.picture.bind(width, height);
    gl.BlitFramebuffer(0, 0, width, height, 0, 0, width, height, GL_COLOR_BUFFER_BIT, GL_NEAREST);

    // What glows.
    gl.BindVertexArray(pass.array);
    pass.glow.bind(std::max(1, width / kGlowDivisor), std::max(1, height / kGlowDivisor));
    gl.BindTexture(GL_TEXTURE_2D, pass.picture.texture);
    if (grades) cover(pass.glowProgram, {threshold, 1.f / float(pass.glow.width), 1.f / float(pass.glow.height), 0});

    // Both together, on the screen.
    gl.BindFramebuffer(GL_FRAMEBUFFER, unsigned(screen));
    gl.Viewport(0, 0, width, height);
    gl.ActiveTexture(GL_TEXTURE1);
    gl.BindTexture(GL_TEXTURE_2D, pass.glow.texture);
    gl.ActiveTexture(GL_TEXTURE0);  // which still has the copy of the picture
    gl.UseProgram(pass.gradeProgram);
    gl.Uniform1f(gl.GetUniformLocation(pass.gradeProgram, "exposure"), exposure);
    constexpr float kNoBloom = 0, kUnchanged = 1;
    Color ungraded = {kNoBloom, kUnchanged, kUnchanged, vignette};
    cover(pass.gradeProgram, grades ? Color{bloom, saturation, contrast, vignette} : ungraded);
}
