// Constants of the batsmen: positions on the pitch, confidence, resource paths, and the stroke for each region and ball.
#pragma once
#include "data/FloatMinMax.h"
#include "platform/maths/Maths.h"

struct Batsman_Constants {
    struct Config {
        struct Striker {
            static constexpr FloatMinMax Crease_X{-0.85f, 0.85f}, DefensiveShotSwipeX{-0.25f, 0.25f};
            static constexpr float MovementSpeed_AlongTheCrease = 1;
            static constexpr Vec3 Default_Position{0.4f, 0, 8.9f}, RightHanded_Position{0.4f, 0, 8.9f};
            static constexpr Vec3 LeftHanded_Position{-0.4f, 0, 8.9f};
            static constexpr float NearTheCreasePositionZ = 6, RunOut_Crease_Z_Position = 9;
            static constexpr float Shot_DeviationAngle_ToShotDirection = 2.5f;
        };
        // The non-striker stands on the side where the bowler does not run: at RoundTheWicket_Position while the bowler bowls
        // over the wicket, and the other way round.
        struct NonStriker {
            static constexpr Vec3 RoundTheWicket_Position{1.5f, 0, -9}, OverTheWicket_Position{-1.5f, 0, -9};
            static constexpr float NearTheCreasePositionZ = -6, RunOut_Crease_Z_Position = -9;
        };
        struct BatsmanRestrictedCordinatesOnUmpireFocus {
            static constexpr FloatMinMax XCordinatesRange{-1.5f, 1.5f}, ZCordinatesRange{-13, -9.5f};
        };
        static constexpr int16_t ConfidenceLevel = 70;
        static constexpr int16_t GainConfidenceAfterBoundary = 30, GainConfidenceAfterTwosAndThrees = 15;
        static constexpr int16_t GainConfidenceForNoRunContacts = 10, GainConfidenceForNoBall = 5;
        static constexpr int16_t LoseConfidenceAfterWideBall = 5, LoseConfidenceAfterWicket = 30;
    };
    struct Tags {
        static constexpr const char* AvatarController = "AvatarController";
    };
    struct Resources_Path {
        static constexpr const char* Batsman_Generic = "MainCharacters/batsman_generic";
        static constexpr const char* Batsman_Multiplayer_Generic = "batsman_multiplayer_generic";
        static constexpr const char* Bat = "MainCharacters/bat";
        static constexpr const char* Striker_AnimationController = "AnimationController/StrikerAnimControllerNew_1_NewImp";
        static constexpr const char* Striker_Left_AnimationController =
            "AnimationController/StrikerAnimControllerNewLeftHanded_1_NewImp";
        static constexpr const char* NonStriker_AnimationController = "AnimationController/NonStrikerAnimControllerNew";
        static constexpr const char* NonStriker_Left_AnimationController =
            "AnimationController/NonStrikerAnimControllerNewLeftHanded";
    };
    struct AnimationData {
        // The stroke animation for each direction of the shot (row). The columns are the height of the ball, from H1 (the
        // highest) to H3: for each height first the grounded, then the lofted stroke.
        using Table = std::array<std::array<const char*, 6>, 12>;
        static const Table BronzeAnimData, SilverAnimData, GoldAnimData, PlatinumAnimData, LegendaryAnimData;
    };
};
