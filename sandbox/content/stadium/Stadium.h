// One generator makes all stadiums: the ground, the bowl of stands around it, and their pictures.
#pragma once

#include "sandbox/content/figures/Figures.h"

namespace content::stadium {

enum Side : uint8_t { Main = 1, Back = 2, Ends = 4, Corners = 8, Sides = Main | Back, All = 15 };  // the main stand lies at -x

struct Grade {
    int lowerRows, upperRows;
    int upper;   // the sides that have a second tier
    int roofed;  // the sides that have a roof
    uint32_t trim, apron;
};

// A model that is being put together.
struct Site {
    const Grade& grade;
    int stage;  // the number of the stadium, from 0 for the smallest
    bool night;
    engine::Model model;

    int group(const String& name, int parent = 0);
    // A node with an empty mesh, which is filled afterwards.
    engine::Mesh& mesh(const String& name, const Ref<Material>& material, int parent = 0);
    Color lit(Color color, float light = 1) const;  // as it looks by daylight, or in the light of the lamps
};

struct Pictures {
    std::string grass, net, glow, sky[2];
};

Ref<Material> materialOf(const char* shader, const Ref<engine::Texture>& picture = nullptr);

// Solid shapes with their shading painted on, for the shader "Palvo/Painted".
void addFace(engine::Mesh& to, Vec3 a, Vec3 b, Vec3 c, Vec3 d, Color ad, Color bc);
void addBox(engine::Mesh& to, Vec3 low, Vec3 high, Color color);
void addPole(engine::Mesh& to, Vec3 from, Vec3 end, float radius, Color color, int sides = 6);

inline constexpr float kWallX = 24, kWallZ = 34;  // where the stands begin

void buildGround(Site& site, const Ref<engine::Texture>& grass, const Ref<engine::Texture>& net);
void buildBowl(Site& site, const Ref<engine::Texture>& sky, const Ref<engine::Texture>& glow);

// The picture of the crowd has rows of seated people, and below them the same rows standing.
// The first two cells of the seats' picture are the team's colour and white, and also colour the flags.
inline constexpr int kCrowdColumns = 32, kCrowdRows = 4, kSeatColumns = 16, kSeatRows = 4;
Pictures paintPictures();
void packDressing(Packer& to);  // crowds, seats and boards

}  // namespace content::stadium
