// Values that balance the game, and the paths of its data tables. The developers' balancing panel can change many of those that
// are not constant.
#pragma once

struct FloatMinMax;
struct IntMinMax;

struct GameplayConstants {
    struct Config {
        static constexpr int16_t FollowOnScore = 1;
        static constexpr float SwitchCameraFromWicketCameraDistance = 28;
        static constexpr int16_t NumberOfReplays_Boundary = 1, NumberOfReplays_Bowled = 1, NumberOfReplays_Others = 1;
        static constexpr float BoundaryBannerHeight = 0.95f;
        static inline float BoundaryBannerDistance = 103; // in metres; set when a ground is loaded
        static constexpr bool CombineMesh = false;
        static constexpr int WicketPoints = -15, FourPoints = 4, SixPoints = 8;
        static constexpr int16_t MaxFielderTimePassAnim = 6;
        static constexpr float DRSTimer = 16;

        static float SingleRunTimeFactor;
        static FloatMinMax TargetRunRateRange;
        static Vec3 WicketPosition;
        static IntMinMax BattingAngleMinMax, IncidentBallSpeedMinMax, BatSwingSpeedMinMax;

        struct Pitch { // all values in per cent
            static constexpr float Hard_Bounce_Pct = 5, Dry_Spin_Pct = 5, Green_Swing_Pct = 5;
        };
        struct Outfield { // all values in per cent
            static constexpr float Dry_Power_Affection_Pct = 0, Wet_Power_Affection_Pct = -10;
        };
        struct Ball {
            static constexpr float SquareMagnitutudeForEndRolling = 0.1f;
            static float SquareMagnitutudeForRolling, IncreaseFactorSpeedForRolling, StoppingMagnitude, GroundedShotFriction;
        };
        struct Batting {
            static FloatMinMax DefensiveShotPower, Power, LoftShotPower, GroundShotPower;
            static FloatMinMax RunningSpeed; // in metres a second
            static float LoftShotProbability;
            static FloatMinMax LoftShotElevationAngle, GroundShotElevationAngle;
            static float NormalizedElevationForSpecificShotAnimations;
            static float m_MaxShotAffectingPercentageforPlayer, m_MaxShotAffectingPercentageforAI;
        };
        struct Bowling {
            static FloatMinMax DragTimeInMinimap, MiniPitchPointerSpeedLimit, PrecisionPointerSpeedLimit;
            static FloatMinMax NormalDeliveryLimitInPercentage;
            struct Speed { // in km/h
                static FloatMinMax FastBowler, MediumBowler, SpinnerBowler;
            };
            struct Spin {
                static FloatMinMax FastAndMediumBowler, SpinnerBowler;
            };
        };
        struct WicketKeeperRange {
            static FloatMinMax X_Dist, Z_Dist;
        };
    };

    struct Resources_Path { // paths of built-in resources, without file extension
        static constexpr const char* FielderAnimFilePath = "FielderAnimData/XML/FielderAnimData";
        static constexpr const char* BatsmanAnimFilePath = "BatsmanData/BatsmanAnimData";
        static constexpr const char* BatsmanRegionFilePath = "BatsmanData/BatsmanRegionData";
        static constexpr const char* BatsmanPerfectRegionFilePath = "BatsmanData/PerfectRegionData";
        static constexpr const char* BatsmanDifficultyValueFilePath = "BatsmanData/BatsmanDifficultyValue";
        static constexpr const char* BatsmanHitRegionFilePath = "BatsmanData/BatsmanHitRegion";
        static constexpr const char* BatsmanHitAIRegionFilePath = "BatsmanData/BatsmanAIHitRegion";
        static constexpr const char* BattingAIFilePath = "BatsmanData/BattingAIData";
        static constexpr const char* BowlingAIFilePath = "BowlingAIData/XML/BowlingAIData";
        static constexpr const char* BowlingAIPitchFilePath = "BowlingAIData/XML/BowlingAIBallPitchingData";
        static constexpr const char* ProjectileFilePath = "ProjectileData/XML/ProjectileData";
        static constexpr const char* BowlingAnimationDataFilePath = "BowlingAnimData/XML/BowlingAnimData";
        static constexpr const char* BowlingAnimationDataFilePathAI = "BowlingAnimData/XML/BowlingAnimData_AI";
        static constexpr const char* WicketkeeperAnimDataFilePath = "WicketkeeperAnimData/WicketkeeperAnimData";
        static constexpr const char* CameraDetailsFileName = "CameraPositions";
        static constexpr const char* BallFollowCameraFileName = "BallFollowCameraData";
        static constexpr const char* BallFollowCameraForReplayFileName = "BallFollowCameraDataForReplay";
    };
};
