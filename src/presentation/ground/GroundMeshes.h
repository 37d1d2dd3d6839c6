// Builds the meshes of a ground, one for each material, so that everything with the same material is drawn at once.
#pragma once
#include "platform/rendering/MeshBuilder.h"

struct BigScreenPlan;
struct GroundPlan;
struct HillsPlan;
struct FloodlightPylonPlan;
struct SkylinePlan;
struct StandPlan;
struct TreesPlan;

inline Colour Shaded(Colour colour, float light) { return {colour.R * light, colour.G * light, colour.B * light, colour.A}; }

struct GroundMeshes {
    MeshBuilder Grass, Pitch;
    MeshBuilder Solid;          // walls, steps and seats of the stands, the boundary rope and the sight screens
    MeshBuilder RoofsAndPylons; // roofs, floodlight pylons and frames of the big screens; the only mesh that casts shadows
    MeshBuilder Crowd;
    float SpectatorCountSoFar = 0; // spectators added so far; the shader varies their looks by this number
    MeshBuilder Glass;             // windows of rooms that are lit at night
    // advertising boards around the rope; a separate mesh, because only the rest of the stadium turns after an over
    MeshBuilder Boards;
    MeshBuilder Ribbons; // lit advertising boards along the stands
    MeshBuilder Screens;
    MeshBuilder Paint; // words painted on the grass
    MeshBuilder Flags;
    MeshBuilder Lamps, Glows;
    MeshBuilder Landscape; // hills, the surrounding land, and grass banks
    MeshBuilder Towns;

    void AddField(const GroundPlan& plan);
    void AddStand(const StandPlan& stand);
    void AddFloodlightPylon(const FloodlightPylonPlan& pylon);
    void AddBigScreen(const BigScreenPlan& screen);
    void AddSurroundingLand(const GroundPlan& plan);
    void AddHills(const HillsPlan& hills);
    void AddSkyline(const SkylinePlan& skyline);
};

// One mesh is drawn at every place where a tree of its group stands.
std::shared_ptr<Mesh> BuildTree(bool isPine, Colour tint, int seed);
std::vector<Mat4> PlaceTrees(const TreesPlan& trees, int seed);

// Paints all adverts into one texture, one above the other.
std::shared_ptr<const Texture> PaintAdverts(const std::vector<std::string>& texts);
std::shared_ptr<const Texture> PaintBigScreen(const std::string& groundName);
std::shared_ptr<const Texture> PaintWords(const std::string& text); // white letters on a transparent background
