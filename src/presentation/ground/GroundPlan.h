// The description of a cricket ground, read from assets/grounds/. Angles are degrees around the middle of the pitch: 0 is beyond
// the striker's end (+z), 90 to the right of it (+x). Distances are metres from the middle, heights are metres above the grass.
#pragma once
#include "foundation/ModeEnums.h"
#include "platform/core/NamedEnum.h"
#include "platform/maths/Maths.h"

struct Sprite;

struct SeatingTierPlan { // rows of seats, one behind the other
    int Rows = 14;
    float Lift = 1.4f;                // height of the first row above the ground or above the last row of the tier below
    float Back = 0;                   // metres behind the end of the tier below; negative if this tier overhangs it
    float Step = 0.85f, Rise = 0.42f; // depth and height of one row
    float Boxes = 0;                  // height of the glass front of the rooms below this tier; 0: no rooms
    bool HasRibbon = false;           // whether lit advertising boards run along the front of the tier
    float Filled = 0.94f;
};
NAMED_ENUM(RoofKind, None, Wing, Sails, Gable)
struct StandPlan {
    float From = 0, To = 0;  // angles between which the stand lies, in degrees
    float Distance = 108;    // metres from the middle of the pitch to the front row
    bool IsStraight = false; // a building with a straight front
    bool IsBank = false;     // grass that people sit on
    std::vector<SeatingTierPlan> Tiers;
    Colour Seats{0.16f, 0.3f, 0.55f}, SecondSeats{0, 0, 0, 0}, Wall{0.8f, 0.79f, 0.76f}, Shirts{0.2f, 0.35f, 0.7f};
    RoofKind Roof{};
    float RoofHeight = 6; // height of the roof above the last row
    float RoofDepth = 0;  // metres from the back wall to the roof's front edge; 0 covers all rows
    Colour RoofTint{0.92f, 0.93f, 0.95f};
    bool HasLamps = false; // floodlights along the edge of a `Wing` roof; other roofs have none
    bool IsTower = false;  // a clock tower on a `Gable` roof, as pavilions have; other roofs have none
};
struct FloodlightPylonPlan {
    float Angle = 45, Distance = 150, Height = 48;
};
struct BigScreenPlan { // a scoreboard or screen on posts of its own
    float Angle = 0, Distance = 130, Height = 12, Width = 22, Tall = 9;
};
struct TreesPlan {
    float From = 0, To = 360, Near = 150, Far = 230, Height = 11;
    int Count = 80;
    bool ArePines = false;
    Colour Tint{0.27f, 0.38f, 0.17f};
};
struct HillsPlan {
    float Distance = 700, Height = 90, Rough = 0.5f;
    Colour Foot{0.36f, 0.44f, 0.27f}, Top{0.45f, 0.5f, 0.45f};
    int Seed = 1;
};
struct SkylinePlan {
    float From = 0, To = 360, Near = 300, Far = 520, Lowest = 18, Highest = 90;
    int Count = 60;
};
struct WaterPlan { // a lake or a bay: replaces the land beyond `Distance`
    float From = 0, To = 360, Distance = 0;
    Colour Tint{0.3f, 0.42f, 0.52f};
};
struct GroundPlan {
    std::string Name; // the ground's name as the big screens show it
    // identifies the ground in matches and saves; a new ground takes an unused value
    CGameSettings_EGameScenes Scene = CGameSettings_EGameScenes::None;
    // `Key`, such as "VALLEY", identifies the ground in the store and in tournaments, and names its pictures. `Line` describes
    // the ground in the list of grounds.
    std::string Key, Line;
    int Place = 0;  // order in the list of grounds
    int Rent = 0;   // coins for a match; 0: free for everybody
    float Gate = 0; // where players enter the field: degrees around the middle from the usual entrance
    // distances of the boundary rope and the advertising boards; in a match, they also limit the ball and the fielders
    float Rope = 99, Boards = 103;
    Colour Grass{0.26f, 0.37f, 0.17f}, Stripe{0.32f, 0.44f, 0.21f}, Around{0.42f, 0.43f, 0.38f};
    Colour Park{0.34f, 0.44f, 0.24f};
    float Parks = 0.3f; // how much of the surrounding land is green, 0 to 1
    WaterPlan Water;
    float LampHeight = 60; // floodlights light nothing above this height
    float StripeWidth = 5;
    int StripeKind = 0;               // mowing pattern: 0 stripes, 1 squares, 2 rings
    std::vector<std::string> Adverts; // six, which the boards show one after the other; the last is also painted on the grass
    std::vector<StandPlan> Stands;
    std::vector<FloodlightPylonPlan> Pylons;
    std::vector<BigScreenPlan> Screens;
    std::vector<TreesPlan> Trees;
    std::vector<HillsPlan> Hills;
    std::vector<SkylinePlan> Skylines;

    // `day` is "morning", "afternoon", "evening" or "night"
    std::shared_ptr<const Sprite> Picture(const std::string& day) const;
};

constexpr float RadiansPerDegree = 0.01745329252f;
inline Vec3 PointAtAngle(float degrees, float distance, float height = 0) {
    return {std::sin(degrees * RadiansPerDegree) * distance, height, std::cos(degrees * RadiansPerDegree) * distance};
}
