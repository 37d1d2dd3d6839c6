// Builds what is seen of a ground. Each mesh has one material, for all that looks alike is drawn at once.
#pragma once
#include "platform/rendering/MeshBuilder.h"

struct BoardPlan;
struct GroundPlan;
struct HillsPlan;
struct PylonPlan;
struct SkylinePlan;
struct StandPlan;
struct TreesPlan;

inline Colour Shaded(Colour colour, float light) { return {colour.R * light, colour.G * light, colour.B * light, colour.A}; }

struct GroundMeshes {
    MeshBuilder Grass, Pitch;
    MeshBuilder Solid; // walls, steps, seats
    MeshBuilder Roofs; // cast shadows
    MeshBuilder Crowd;
    float People = 0;    // in it so far: each looks different
    MeshBuilder Glass;   // rooms that are lit at night
    MeshBuilder Boards;  // around the rope: they are turned back when the ground turns
    MeshBuilder Ribbons; // lit boards on the stands
    MeshBuilder Screens;
    MeshBuilder Paint; // words on the grass
    MeshBuilder Flags;
    MeshBuilder Lamps, Glows;
    MeshBuilder Far; // hills, the land around, and banks of grass
    MeshBuilder Towns;

    void AddField(const GroundPlan& plan);
    void AddStand(const StandPlan& stand);
    void AddPylon(const PylonPlan& pylon);
    void AddScreen(const BoardPlan& screen);
    void AddLand(const GroundPlan& plan);
    void AddHills(const HillsPlan& hills);
    void AddSkyline(const SkylinePlan& skyline);
};

// Trees are few meshes in many places.
std::shared_ptr<Mesh> BuildTree(bool isPine, Colour tint, int seed);
std::vector<Mat4> PlaceTrees(const TreesPlan& trees, int seed);

// Adverts one above the other, and what a big screen shows.
std::shared_ptr<const Texture> PaintAdverts(const std::vector<std::string>& texts);
std::shared_ptr<const Texture> PaintScreen(const std::string& name);
std::shared_ptr<const Texture> PaintWords(const std::string& text); // white, on nothing
