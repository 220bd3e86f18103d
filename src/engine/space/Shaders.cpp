#include "engine/space/Shaders.h"

// Surface.cpp puts the bodies of a program into frames. There, both bodies know:
//   the material's values      by their names
//   eye, eyeUp                 where the camera is, and what is up for it
//   toSun, sun, sky            the way to the sun, its light, and that of the sky
//   spot, facing               the place and its normal, in the world
//   at                         x, y: the uv, counted from the picture's upper left corner; z: the vertex's `light`, which mostly
//                              says how much of the sky the place sees
//   tint                       _Color, _TintColor and the vertex's own colour, multiplied
//   toon, shade                what the vertex body has worked out for the other one
//   PICTURES                   a bit for each of the program's pictures that the material has, the lowest for the first
//   SOFTWARE                   1 without a graphics card, otherwise 0
// The vertex body also knows the vertex's own colour, as `paint`.
// Pictures hold colours multiplied by their alpha. Bare factors only say how strong something looks.
namespace engine {
namespace {

using Value = Shader::Value;
using Program = Shader::Program;

constexpr bool kClearIfMissing = true;  // of a picture
constexpr bool kMipmapped = true, kAnisotropic = true;
constexpr const Program* kNoOutline = nullptr;

// A colour without a value here is white. _MainTex_ST scales the uv by its first two numbers, and moves them by the others.
constexpr Value kCommon[] = {{"_Color"}, {"_TintColor"}, {"_Transparency", 1.f}, {"_MainTex_ST", Color{1, 1, 0, 0}}};

constexpr Value kLightValues[] = {
    {"_BaseColor"},
    {"_RColor", Color{0, 0, 0, 0}},
    {"_GColor"},
    {"_BColor"},
    {"_DecalRect", Color{.17f, .38f, .16f, .08f}},  // upper left corner and size of what _DecalTex covers
    {"_HalfLambert", .25f},
    {"_SpecColor"},
    {"_SpecPower", 0.f},
    {"_Shininess", 1.f},
    {"_RimColor"},
    {"_RimIntensity", 0.f},
    {"_RimPower", 3.f},
    {"_FillLightColor"},
    {"_FillPower", 0.f},
    {"_ShadeColor", Color{.7f, .72f, .85f, 1}},
    {"_Softness", 0.f},
};

// Works out a place's alpha `a` and its colour `c`, not multiplied by `a`. With _RColor, the picture only says by its
// red, green and blue where each of three colours lies.
#define SURFACE_COLOR \
    R"(
    vec4 p = vec4(1.);
    vec3 c = _BaseColor.rgb;
#if PICTURES & 1
    p = texture(_MainTex, at.xy);
    c = p.a > 0. ? p.rgb / p.a * _BaseColor.rgb : vec3(0.);
    if (_RColor.a > 0.) c = mix(mix(mix(_BaseColor.rgb, _RColor.rgb, p.r), _GColor.rgb, p.g), _BColor.rgb, p.b);
#endif
#if PICTURES & 2
    vec2 chest = (at.xy - _DecalRect.xy) / _DecalRect.zw;
    bool isInDecal = chest == clamp(chest, 0., 1.);
    vec4 over = isInDecal ? texture(_DecalTex, chest) : vec4(0.);
    c = c * (1. - over.a) + over.rgb;
#endif
    c *= tint.rgb;
    float a = p.a * tint.a;
)"

// Colours are squared while they are lit, which is close to linear light. `open` is how much of the sky a place sees, `up` how
// far it faces up, `day` how much sunlight it gets, and `fill` the light from below.
constexpr Program kLit = {"", SURFACE_COLOR R"(
    vec3 n = normalize(facing), v = normalize(eye - spot);
    float open = at.z, up = n.y * .5 + .5;
    float day = max((dot(n, toSun) + _HalfLambert) / (1. + _HalfLambert), 0.) * mix(.55, 1., open);
    vec3 fill = _FillLightColor.rgb * _FillLightColor.rgb * _FillPower * .08;
    vec3 light = (sky.rgb * mix(.55, 1., up) + fill * (1. - up)) * open + sun.rgb * day;
    float gloss = pow(max(dot(n, normalize(toSun + v)), 0.), max(_Shininess, 1.)) * _SpecPower * .3 * day;
    float rim = pow(1. - clamp(dot(n, v), 0., .999), _RimPower) * _RimIntensity * .4 * open * up;
    c = sqrt(c * c * light + _SpecColor.rgb * _SpecColor.rgb * gloss + _RimColor.rgb * _RimColor.rgb * rim);
    return vec4(c * a, a);
)",
    kLightValues, {{"_MainTex"}, {"_DecalTex", kClearIfMissing}}};

// The line lies 4 mm outside the mesh, less in a close-up, and 3 cm behind it, so that folds inside the figure get none.
constexpr Program kOutline = {R"(
    spot += normalize(facing) * min(.004, .004 * distance(spot, eye));
    spot += normalize(spot - eye) * .03;
)",
    SURFACE_COLOR "return vec4(c * vec3(.42, .3, .33) * a, a);", kLightValues, {{"_MainTex"}}};

// Two tones with a soft edge. _Softness lets the light reach further round a face and into its hollows. People have triangles so
// small that their light can be worked out at the corners, which spares the processor much. `toon` holds how much a place looks
// at the sun, the same with that reach, and how close the place is to the figure's rim.
constexpr Program kToon = {R"(
    vec3 n = normalize(facing);
    float sunny = dot(n, toSun);
    float reach = _HalfLambert * mix(.4, .7, _Softness) - (1. - at.z) * mix(.8, .25, _Softness);
    toon = vec3(sunny, sunny + reach, 1. - dot(n, normalize(eye - spot)) - _RimPower * .035);
    shade = _ShadeColor.rgb + _FillLightColor.rgb * _FillPower * .03 * max(-n.y, 0.);
)",
    SURFACE_COLOR R"(
    float lit = smoothstep(.1, .22, toon.y);
    c *= mix(shade, vec3(1.03), lit) * (.95 + .07 * toon.x);
    c += (.06 + _RimColor.rgb * _RimIntensity * .1) * smoothstep(.5, .58, toon.z) * lit;
#if !SOFTWARE  // a faint shine takes the processor long
    float shine = max(dot(normalize(facing), normalize(toSun + normalize(eye - spot))), 1e-4);
    c += _SpecColor.rgb * _SpecPower * .06 * smoothstep(.6, .9, pow(shine, _Shininess));
#endif
    return vec4(c * a, a);
)",
    kLightValues, {{"_MainTex"}, {"_DecalTex", kClearIfMissing}}, &kOutline, kMipmapped};
constexpr Value kSkin[] = {{"_ShadeColor", Color{.9f, .76f, .74f, 1}}, {"_Softness", 1.f}};
// A kit has a pale shade, or a team seen against the light would look like another one.
constexpr Value kKit[] = {{"_ShadeColor", Color{.86f, .87f, .93f, 1}}};

// A head of natural size has its neck further behind its chin; there is to be no line between them.
constexpr Program kPhotoOutline = [] {
    Program outline = kOutline;
    outline.vertex = R"(
        spot += normalize(facing) * min(.004, .004 * distance(spot, eye));
        spot += normalize(spot - eye) * .07;
    )";
    return outline;
}();
constexpr Program kPhotoHead = [] {
    Program head = kToon;
    head.outline = &kPhotoOutline;
    return head;
}();

constexpr Value kUnlitValues[] = {{"_BaseColor"}};
constexpr Program kUnlit = {"tint.rgb *= _BaseColor.rgb;", "return texture(_MainTex, at.xy) * vec4(tint.rgb * tint.a, tint.a);",
    kUnlitValues, {{"_MainTex"}}};

// The cheapest: light and shade are painted on the vertices.
constexpr Program kPainted = {"", "return vec4(tint.rgb * tint.a, tint.a);", {}, {}};

// Grass is paler where it is seen at a flat angle. This begins _Near metres from the camera, and is strongest from _Far on.
constexpr Value kGrassValues[] = {{"_Near", .1f}, {"_Far", 100.f}, {"_RimPower", 1.f}};
constexpr Program kGrass = {R"(
    float far = clamp((distance(spot, eye) - _Near) / max(_Far - _Near, .01), 0., 1.);
    float flatness = 1. - min(abs(normalize(eye - spot).y), .999);  // near 1 where the view is flat
    tint.rgb += vec3(.2, .19, .09) * tint.g * far * pow(flatness, _RimPower);
)",
    "return vec4(texture(_MainTex, at.xy).rgb * tint.rgb, 1.);", kGrassValues, {{"_MainTex"}}, kNoOutline, kMipmapped,
    kAnisotropic};

// A line from u = -1 to 1 on a wider strip. `a` is the share of a pixel that the line covers, so its edges are smooth at any
// distance, without multisampling.
constexpr Program kMarking = {"", R"(
    float pixel = max(fwidth(at.x), 1e-4), u = abs(at.x);
    float reach = pixel * .6;  // to both sides: a little more than the pixel, for softer edges
    float a = tint.a * clamp((min(u + reach, 1.) - max(u - reach, -1.)) / (reach * 2.), 0., 1.);
    return vec4(tint.rgb * a, a);
)",
    {}, {}};

// _Mask says what takes the team's colour, which is _Color and tints nothing else. The lower half of the picture has the people
// standing. A vertex's `light` is its phase, and its normal how far it sways. Seats don't sway, and their picture is the same all
// the time.
constexpr Value kCrowdValues[] = {{"_Time", 0.f}, {"_Stand", 0.f}};
constexpr Program kCrowd = {R"(
    float phase = at.z * 6.283;  // at most a whole turn
    spot += facing * sin(_Time * 1.9 + phase) * (1. + _Stand);
    spot.y += _Stand * (.16 + .12 * abs(sin(_Time * 5.5 + phase)));
    bool isSeat = length(facing) < 1e-4;
    if (_Stand >= .5 && !isSeat) at.y += .5;
    tint = paint;
)",
    R"(
    vec4 p = texture(_MainTex, at.xy);
    if (p.a < .45) discard;
    vec3 team = mix(_Color.rgb, vec3(.6), .16);
    float ofTeam = texture(_Mask, at.xy).r / p.a;  // how much of the team colour this place takes
    return vec4(p.rgb * mix(vec3(1.), team, ofTeam) * tint.rgb / p.a, 1.);
)",
    kCrowdValues, {{"_MainTex"}, {"_Mask", kClearIfMissing}}, kNoOutline, kMipmapped, kAnisotropic};

// _Roll from 0 to 1 wipes from the first picture to the second. Each has two rows of boards, which are wiped from above.
constexpr Value kBoardValues[] = {{"_Roll", 0.f}};
constexpr Program kBoard = {"", R"(
    float fromTop = fract(at.y * 2.) + 1e-4;  // never 0, so that nothing is wiped while _Roll is 0
    vec3 c = mix(texture(_MainTex, at.xy).rgb, texture(_MainTex2, at.xy).rgb, step(fromTop, _Roll));
    return vec4(c * tint.rgb, 1.);
)",
    kBoardValues, {{"_MainTex"}, {"_MainTex2"}}, kNoOutline, kMipmapped, kAnisotropic};

// Always faces the camera. With `light` 0 the normal is an offset on the screen; with 1 it runs along a ribbon and is as long
// as half its width. _Softness fades a ribbon towards its edges.
constexpr Value kSpriteValues[] = {{"_Softness", 0.f}};
constexpr Program kSprite = {R"(
    vec3 toEye = normalize(eye - spot), across = cross(facing, toEye);
    vec3 right = normalize(cross(toEye, eyeUp)), up = cross(right, toEye);
    vec3 toRibbonsEdge = across * (length(facing) / max(length(across), 1e-6));
    vec3 onScreen = right * facing.x + up * facing.y;
    spot += at.z > .5 ? toRibbonsEdge : onScreen;
)",
    R"(
    float side = at.y * 2. - 1., a = tint.a * (1. - _Softness * side * side);
    return texture(_MainTex, at.xy) * vec4(tint.rgb * a, a);
)",
    kSpriteValues, {{"_MainTex"}}};

// The benchmark's four lamps. Place: xyz and range, 0 for a sun. Way: xyz and the cosine at which its cone ends.
constexpr Color kOff = {0, 0, 0, 0};
constexpr Value kLampValues[] = {{"_Place0", kOff}, {"_Way0", kOff}, {"_Light0", kOff}, {"_Place1", kOff}, {"_Way1", kOff},
    {"_Light1", kOff}, {"_Place2", kOff}, {"_Way2", kOff}, {"_Light2", kOff}, {"_Place3", kOff}, {"_Way3", kOff},
    {"_Light3", kOff}};
constexpr Program kLamplit = {"", R"(
    vec4 places[] = vec4[](_Place0, _Place1, _Place2, _Place3), ways[] = vec4[](_Way0, _Way1, _Way2, _Way3);
    vec4 lights[] = vec4[](_Light0, _Light1, _Light2, _Light3);
    vec3 n = normalize(facing), sum = sky.rgb * (.3 + .1 * n.y);
    for (int i = 0; i < 4; ++i) {
        bool isSun = places[i].w <= 0.;
        vec3 toLamp = isSun ? -ways[i].xyz : places[i].xyz - spot;
        vec3 way = toLamp / max(length(toLamp), 1e-4);
        float near = isSun ? 1. : max(1. - length(toLamp) / places[i].w, 0.);
        float inCone = smoothstep(ways[i].w - .03, ways[i].w, dot(-way, ways[i].xyz));
        sum += lights[i].rgb * near * max(dot(n, way), 0.) * inCone;
    }
    return vec4(tint.rgb * sqrt(sum), 1.);
)",
    kLampValues, {}};

// Lays a mesh flat, just above the ground, as seen from _From: a place, or with w 0 a direction.
constexpr Value kShadowValues[] = {{"_From", Color{0, 1, 0, 0}}};
constexpr Program kShadow = {R"(
    vec3 ray = _From.xyz - spot * _From.w;
    spot -= ray * spot.y / max(ray.y, .05);
    spot.y = .01;
)",
    "return vec4(0., 0., 0., tint.a);", kShadowValues, {}};

// Fourier opacity maps: how much smoke a light has passed at each depth, as the first terms of a series. kSmokeDensity draws the
// term with the number _FOMTerm into its map. kSmoke reads all maps, and adds up the smoke between the light and a place: `waves`
// are the integrals of the terms. With _FOMDebug 1 it shows the first map. _FOMRow0 to 2 lead from the world into a map. A term is
// stored as (1 + wave) / 2 of the density, since a texture takes no negative sums, and all are divided by 8, since it takes none
// above 1.
constexpr Value kSmokeValues[] = {{"_FOMRow0"}, {"_FOMRow1"}, {"_FOMRow2"}, {"_FOMTerm", 1.f}, {"_FOMDebug", 0.f}};
constexpr const char* kSmokeVertex = R"(
    vec3 toEye = normalize(eye - spot), right = normalize(cross(toEye, eyeUp));
    spot += right * facing.x + cross(right, toEye) * facing.y;
)";
#define SMOKE \
    R"(
    vec4 p = vec4(spot, 1.);
    vec3 map = vec3(dot(_FOMRow0, p), dot(_FOMRow1, p), dot(_FOMRow2, p));
    float a = tint.a * max(1. - length(at.xy * 2. - 1.), 0.);
    float turn = 6.283 * map.z;  // at most a whole one
)"
constexpr Program kSmokeDensity = {kSmokeVertex,
    SMOKE "return vec4(1., .5 + .5 * cos(turn * _FOMTerm), .5 + .5 * sin(turn * _FOMTerm), 0.) * a / 8.;", kSmokeValues, {}};
constexpr Program kSmoke = {kSmokeVertex, SMOKE R"(
    vec3 one = texture(_FOMTex1, map.xy).rgb * 8., two = texture(_FOMTex2, map.xy).rgb * 8.;
    vec4 terms = vec4(one.gb, two.gb) * 2. - one.r;
    vec4 waves = vec4(sin(turn), 1. - cos(turn), sin(2. * turn) / 2., (1. - cos(2. * turn)) / 2.);
    float passed = one.r * map.z + dot(terms, waves) / 3.142;
    vec3 lit = tint.rgb * mix(.3, 1., exp(-max(passed, 0.)));
    return vec4(mix(lit, one / 8., _FOMDebug) * a, a);
)",
    kSmokeValues, {{"_FOMTex1", kClearIfMissing}, {"_FOMTex2", kClearIfMissing}}};

constexpr Shader kShaders[] = {
    {"", &kLit},  // for all names that have no row
    {"Benchmark/Shadow", &kShadow},
    {"Benchmark/Smoke", &kSmoke},
    {"Benchmark/SmokeDensity", &kSmokeDensity},
    {"Benchmark/Standard", &kLamplit},
    {"Palvo/Billboard", &kBoard},
    {"Palvo/Cloth", &kToon},
    {"Palvo/Crowd", &kCrowd},
    {"Palvo/Grass", &kGrass},
    {"Palvo/Hair", &kToon},
    {"Palvo/Marking", &kMarking},
    {"Palvo/Number", &kToon, kKit},
    {"Palvo/Painted", &kPainted},
    {"Palvo/RGB_Mask", &kToon, kKit},
    {"Palvo/Skin", &kToon, kSkin},
    {"Palvo/Skin/Photo", &kPhotoHead, kSkin},
    {"Palvo/Sprite", &kSprite},
    {"unlit", &kUnlit},
};
static_assert(std::size(kCommon) + std::size(kLightValues) <= Shader::kMostValues);

}  // namespace

const Shader& Shader::named(std::string_view name) {
    for (auto& shader : kShaders)
        if (shader.name == name) return shader;
    return kShaders[0];
}

std::span<const Shader> Shader::all() { return kShaders; }
std::span<const Value> Shader::common() { return kCommon; }

}  // namespace engine
