// What the bowling side reads from its data files.
#pragma once
#include "platform/maths/Maths.h"

enum class CAnimationEnums_BowlerAnimation;
enum class CQBModelPlayer_EBowlerType;
enum class CQBModelPlayer_EPlayerTier;

struct CBowlingAnimData { // a bowling action: where it begins and releases, and the lengths that it can pitch
    CAnimationEnums_BowlerAnimation m_Animation{};
    Vec3 m_StartPositionOverWicket{0}, m_ReleasePostionOverWicket{0};
    Vec3 m_StartPositionAroundWicket{0}, m_ReleasePostionAroundWicket{0};
    int m_PercentRegionDeadZone = 0;
    int m_Total_No_VeryShort = 0, m_Total_No_Short = 0, m_Total_No_Good = 0, m_Total_No_Full = 0, m_Total_No_Yorker = 0;
    int m_Total_No_FullToss = 0;
    int m_Total_No_PitchGrid = 0; // cells between the next two
    float m_MinimumPitchPositionForBallDelivery = 0, m_MaximumPitchPositionForBallDelivery = 0;
};

// The computer bowler's grid: rows are lengths, from the yorker to the short ball, columns are lines.
struct CBowlerGridData {
    bool m_isRegionAvailable = false; // may be aimed at
    int m_row = 0, m_col = 0;         // its place in the grid
};
struct CBowlerGridDataRowContainer {
    std::vector<CBowlerGridData> m_listOfGridData;
};
struct CBowlerCategory {
    std::string m_eBowlerType; // its last two letters name the striker's hand
    std::vector<CBowlerGridDataRowContainer> m_listOfGridRowData;
    CQBModelPlayer_EBowlerType m_type{};
};
struct CBowlingAIData {
    std::string m_bowlerCategory; // the tier
    std::vector<CBowlerCategory> m_listOfBowlerCategories;
    CQBModelPlayer_EPlayerTier m_tier{};
};

// Where the cells of that grid lie on the pitch. A rectangle's y is the world's z.
struct CBowlingAIBallPitchingRegionData {
    Rect m_region;
};
struct CBowlingAIBallPitchingRegionDataRowContainer {
    std::vector<CBowlingAIBallPitchingRegionData> m_lisOfBallPitchingRegion;
};
struct CBowlingAIBallPitchingData {
    Vec3 m_pointFrom{0}, m_pointTo{0};         // corners of where pace may pitch
    Vec3 m_pointSpinFrom{0}, m_pointSpinTo{0}; // and everybody else
    int m_numberOfRows = 0, m_numberOfColumns = 0;
    std::vector<CBowlingAIBallPitchingRegionDataRowContainer> m_lisOfBallPitchingRegionContainer;
};

struct AiOversPaceProbabilityInfo {
    std::string name;
    std::vector<int> fastBowlerProbabilities; // per cent, an entry for each over of the match
};

struct BallData { // a scripted delivery, as to a right-handed striker
    std::string id;
    int row = 0, coloumn = 0; // of the grid
    float spinAngle = 0, speed = 0;
    bool isNoball = false, isWide = false;
    std::string realOutcome;
};

struct PitchInfo { // by how many per cent a pitch helps the ball
    float Hard_Bounce_Pct = 5, Dry_Spin_Pct = 5, Green_Swing_Pct = 5;
};
