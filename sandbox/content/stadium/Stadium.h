// One generator makes all stadiums: the ground, the bowl of stands around it, and their pictures.
#pragma once

#include "sandbox/content/figures/Figures.h"

namespace content::stadium {

// The main stand lies at -x, the back stand opposite, and the ends behind the goals.
enum Side : uint8_t { Main = 1, Back = 2, Ends = 4, Corners = 8, Sides = Main | Back, All = 15 };

// What tells one stadium from another.
struct Grade {
    int lowerRows, upperRows;  // rows of seats in the first tier and in the second
    int upper;                 // the sides that have a second tier
    int roofed;                // the sides that have a roof
    uint32_t trim;             // the colour of walls and seats
    uint32_t apron;            // the colour of the ground round the grass
};

// A model that is being put together.
struct Site {
    const Grade& grade;
    int stage;  // the number of the stadium, from 0 for the smallest
    bool night;
    engine::Model model;

    int addNode(const String& name, int parent = 0);  // an empty one; returns its number
    // A node with an empty mesh, which is filled afterwards.
    engine::Mesh& addMesh(const String& name, const Ref<Material>& material, int parent = 0);
    Color lit(Color color, float light = 1) const;  // as it looks by daylight, or in the light of the lamps
};

struct Pictures {
    std::string grass, net, glow;
    std::string sky[2];  // by day, by night
};

Ref<Material> materialOf(const char* shader, const Ref<engine::Texture>& picture = nullptr);

// Solid shapes with their shading painted on, for the shader "Palvo/Painted". A face fades from the colour of its corners a and d
// to that of b and c.
void addFace(engine::Mesh& to, Vec3 a, Vec3 b, Vec3 c, Vec3 d, Color ad, Color bc);
void addBox(engine::Mesh& to, Vec3 low, Vec3 high, Color color);
void addPole(engine::Mesh& to, Vec3 from, Vec3 end, float radius, Color color, int sides = 6);

// The picture of the sponsors' boards holds four of them, two above two. Gives the place in it of a point on one of these:
// `board` is from 0 to 3, and the point runs from 0, 0 at the board's lower left corner to 1, 1.
inline constexpr int kBoards = 4;
Vec2 onBoards(int board, Vec2 point);

// Metres from the middle of the pitch to where the stands begin. The game's pitch is half as large as a real one.
inline constexpr float kWallX = 24, kWallZ = 34;

void buildGround(Site& site, const Ref<engine::Texture>& grass, const Ref<engine::Texture>& net);  // in Ground.cpp
void buildBowl(Site& site, const Ref<engine::Texture>& sky, const Ref<engine::Texture>& glow);     // in Bowl.cpp

// ---- Dressing.cpp

// The picture of the crowd has kCrowdRows rows of seated people, and below them as many with the same people standing.
inline constexpr int kCrowdColumns = 32, kCrowdRows = 4;
// The seats' picture has a seat in each cell. The first two are the team's colour and white, and also colour the flags.
inline constexpr int kSeatColumns = 16, kSeatRows = 4;
inline constexpr Vec2 kSeatMiddle = {.5f, .4f};  // as shares of the cell, from above: a seat ends well above the cell's foot

Pictures paintPictures();
void packDressing(Packer& to);  // crowds, seats and boards

}  // namespace content::stadium
