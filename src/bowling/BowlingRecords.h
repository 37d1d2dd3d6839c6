// The structures of the bowling module's data files.
#pragma once
#include "platform/maths/Maths.h"

enum class CAnimationEnums_BowlerAnimation;
enum class CQBModelPlayer_EBowlerType;
enum class CQBModelPlayer_EPlayerTier;

struct CBowlingAnimData { // a bowling action: start and release positions, and how the pitch is divided into lengths for it
    CAnimationEnums_BowlerAnimation m_Animation{};
    Vec3 m_StartPositionOverWicket{0}, m_ReleasePostionOverWicket{0};
    Vec3 m_StartPositionAroundWicket{0}, m_ReleasePostionAroundWicket{0};
    int m_PercentRegionDeadZone = 0;
    int m_Total_No_VeryShort = 0, m_Total_No_Short = 0, m_Total_No_Good = 0, m_Total_No_Full = 0, m_Total_No_Yorker = 0;
    int m_Total_No_FullToss = 0;
    int m_Total_No_PitchGrid = 0; // number of cells between the minimum and the maximum pitch position
    float m_MinimumPitchPositionForBallDelivery = 0, m_MaximumPitchPositionForBallDelivery = 0;
};

// The AI bowler's grid on the pitch: rows are lengths (0 is a yorker, the last row a short ball), columns are lines.
struct CBowlerGridData {
    bool m_isRegionAvailable = false; // true if the AI may aim at this cell
    int m_row = 0, m_col = 0;         // position in the grid, set after loading
};
struct CBowlerGridDataRowContainer {
    std::vector<CBowlerGridData> m_listOfGridData;
};
struct CBowlerCategory {
    std::string m_eBowlerType; // such as "Fast_RH"; the suffix is the striker's hand, not the bowler's
    std::vector<CBowlerGridDataRowContainer> m_listOfGridRowData;
    CQBModelPlayer_EBowlerType m_type{};
};
struct CBowlingAIData {
    std::string m_bowlerCategory; // the bowler's tier as text, converted to `m_tier`
    std::vector<CBowlerCategory> m_listOfBowlerCategories;
    CQBModelPlayer_EPlayerTier m_tier{};
};

// Positions of the grid's cells on the pitch. The y of a `Rect` is the z of the world.
struct CBowlingAIBallPitchingRegionData {
    Rect m_region;
};
struct CBowlingAIBallPitchingRegionDataRowContainer {
    std::vector<CBowlingAIBallPitchingRegionData> m_lisOfBallPitchingRegion;
};
struct CBowlingAIBallPitchingData {
    Vec3 m_pointFrom{0}, m_pointTo{0};         // opposite corners of the AI's grid for fast and medium bowlers
    Vec3 m_pointSpinFrom{0}, m_pointSpinTo{0}; // opposite corners of the AI's grid for spinners
    int m_numberOfRows = 0, m_numberOfColumns = 0;
    std::vector<CBowlingAIBallPitchingRegionDataRowContainer> m_lisOfBallPitchingRegionContainer;
};

struct AiOversPaceProbabilityInfo {
    std::string name;
    std::vector<int> fastBowlerProbabilities; // chance in per cent that a fast or medium bowler bowls, for each over
};

struct BallData { // a scripted delivery, described as for a right-handed striker
    std::string id;
    int row = 0, coloumn = 0; // cell of the AI bowler's grid
    float spinAngle = 0, speed = 0;
    bool isNoball = false, isWide = false;
    std::string realOutcome;
};

struct PitchInfo { // how much each type of pitch increases bounce, spin or swing, in per cent
    float Hard_Bounce_Pct = 5, Dry_Spin_Pct = 5, Green_Swing_Pct = 5;
};
