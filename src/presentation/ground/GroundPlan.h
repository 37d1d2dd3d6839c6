// A cricket ground as one describes it in assets/grounds/. Angles are degrees around the pitch's middle: 0 lies beyond the
// striker's end (+z), 90 to the right of it (+x). Distances are metres from the middle, heights from the grass.
#pragma once
#include "foundation/ModeEnums.h"
#include "platform/core/NamedEnum.h"
#include "platform/maths/Maths.h"

struct Sprite;

struct TierPlan { // rows of seats, one behind the other
    int Rows = 14;
    float Lift = 1.4f;                // from the ground, or from the last row of the tier below
    float Back = 0;                   // from the end of the tier below; less than 0: hangs over it
    float Step = 0.85f, Rise = 0.42f; // of a row
    float Boxes = 0;                  // height of the glass front below this tier
    bool HasRibbon = false;           // a band of lit boards along its front
    float Filled = 0.94f;
};
NAMED_ENUM(RoofKind, None, Wing, Sails, Gable)
struct StandPlan {
    float From = 0, To = 0;  // degrees
    float Distance = 108;    // of the front
    bool IsStraight = false; // a building with a straight front
    bool IsBank = false;     // grass that people sit on
    std::vector<TierPlan> Tiers;
    Colour Seats{0.16f, 0.3f, 0.55f}, SecondSeats{0, 0, 0, 0}, Wall{0.8f, 0.79f, 0.76f}, Shirts{0.2f, 0.35f, 0.7f};
    RoofKind Roof{};
    float RoofHeight = 6; // above the last row
    float RoofDepth = 0;  // from the back wall to its front edge; 0: over all rows
    Colour RoofTint{0.92f, 0.93f, 0.95f};
    bool HasLamps = false; // along the roof's edge
    bool IsTower = false;  // with a clock tower, for a pavilion
};
struct PylonPlan {
    float Angle = 45, Distance = 150, Height = 48;
};
struct BoardPlan { // a scoreboard or screen that stands by itself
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
struct WaterPlan { // a lake, a bay
    float From = 0, To = 360, Distance = 0;
    Colour Tint{0.3f, 0.42f, 0.52f};
};
struct GroundPlan {
    std::string Name;                                                  // as the boards show it
    CGameSettings_EGameScenes Scene = CGameSettings_EGameScenes::None; // by which matches and saves know it: any free one
    std::string Key, Line;                                             // "VALLEY" in prices and venues; what the list says of it
    int Place = 0;                                                     // in the list
    int Rent = 0;                                                      // coins for a match; 0: free for everybody
    float Gate = 0;                // where people come in: degrees around the middle from the usual place
    float Rope = 99, Boards = 103; // ball and fielders obey them
    Colour Grass{0.26f, 0.37f, 0.17f}, Stripe{0.32f, 0.44f, 0.21f}, Around{0.42f, 0.43f, 0.38f};
    Colour Park{0.34f, 0.44f, 0.24f};
    float Parks = 0.3f; // how much of the land around is green
    WaterPlan Water;
    float LampHeight = 60; // nothing above is lit at night
    float StripeWidth = 5;
    int StripeKind = 0;               // 0 straight, 1 squares, 2 rings
    std::vector<std::string> Adverts; // six, shown one after the other
    std::vector<StandPlan> Stands;
    std::vector<PylonPlan> Pylons;
    std::vector<BoardPlan> Screens;
    std::vector<TreesPlan> Trees;
    std::vector<HillsPlan> Hills;
    std::vector<SkylinePlan> Skylines;

    std::shared_ptr<const Sprite> Picture(const std::string& day) const; // "morning", "afternoon", "evening" or "night"
};

constexpr float Radians = 0.01745329252f;
inline Vec3 Around(float degrees, float distance, float height = 0) {
    return {std::sin(degrees * Radians) * distance, height, std::cos(degrees * Radians) * distance};
}
