// Constants for the bowler, the bowling controls and the rules of a delivery.
#pragma once

struct Bowler_Constants {
    struct Resources_Path {
        static constexpr const char* Bowler_Generic = "MainCharacters/bowler_generic";
    };
    struct Config {
        static constexpr int16_t AccuracyRegionCount = 5;
        static constexpr float DelayBeforeRunUp_AI = 2;
        // Seconds from the start of the run-up to the release
        static constexpr float AnimTime_Fast = 5.3f, AnimTime_Fast2 = 11.5f, AnimTime_Fast_Brantel = 12.5f;
        static constexpr float AnimTime_Fast_Dovik = 11.5f, AnimTime_Fast_VodeshMolund = 20.5f, AnimTime_Fast_LongRun = 7.5f;
        static constexpr float AnimTime_Med = 4.867f, AnimTime_Med_Bowler37 = 9.5f, AnimTime_Med2 = 9.5f;
        static constexpr float AnimTime_Med_FastPace = 12.5f, AnimTime_Med_Dunvil = 15.5f;
        static constexpr float AnimTime_LegSpin = 5.9f, AnimTime_OffSpin = 4.677f;
        static constexpr Vec3 BowlingMarkerSize_Spot{0.1f, 0.3f, 0.2f}, BowlingMarkerSize_Min{0.3f, 0.3f, 0.6f};
        static constexpr Vec3 BowlingMarkerSize_Max{0.9f, 0.3f, 1.8f};
        // metres above the ground where the ball passes the striker
        static constexpr float BouncerBallHeight = 1.6f, HeightToDeclareLegalBouncerAsWide = 1.8f;
        static constexpr float m_LBWClose = 0.3f;
        static constexpr int16_t m_MaximumBouncerAllowedPerOver = 2;
        static constexpr int OppositeDirectionSpinEfficiency = 50;
        static constexpr float MarkerRadius = 0.313f; // metres: how far the least accurate bowler misses the marker
        static constexpr const char *Marker = "Marker", *Ground = "Ground", *Pitch = "Pitch"; // names of physics layers
        static constexpr int16_t FourHitCountForSideChange = 3, SixHitCountForSideChange = 2;
        struct PrecisionMeter { // seconds in which the pointer crosses the meter once
            static constexpr float Time_Fast = 2.25f, Time_Med = 1.75f, Time_LegSpin = 2.25f, Time_OffSpin = 1.75f;
        };
        struct MarkerPosition {
            static constexpr float MinX = -1.2f, MaxX = 1.2f, MinZ = 0, MaxZ = 10;
        };
    };
    struct String_Constants {
        static constexpr const char *Right_Arm_Fast = "RIGHT ARM FAST", *Right_Arm_Medium_Fast = "RIGHT ARM MEDIUM FAST";
        static constexpr const char *Right_Arm_Leg_Spin = "RIGHT ARM LEG SPIN", *Right_Arm_Off_Spin = "RIGHT ARM OFF SPIN";
        static constexpr const char *Left_Arm_Off_Spin = "LEFT ARM OFF SPIN", *Left_Arm_Leg_Spin = "LEFT ARM LEG SPIN";
        static constexpr const char *Left_Arm_Fast = "LEFT ARM FAST", *Left_Arm_Medium_Fast = "LEFT ARM MEDIUM FAST";
    };
};
