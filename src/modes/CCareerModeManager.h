#pragma once
#include "bowling/BowlingEnums.h"
#include "data/CPlayerAttributes.h"

enum class CFielderSetting_EFieldingPositionName;

enum class NodeType { BattingTraining, BowlingTraining, CompleteMatch, SkillMatch, None };

struct BasicFieldingData { // of a drill
    int m_NoOfFielders = 0;
    std::vector<CFielderSetting_EFieldingPositionName> m_FieldersPosition;
};

class CCareerModeManager : public Behaviour { // runs the career; drills read what they need from here
public:
    static inline Ref<CCareerModeManager> Instance;
    std::function<void(bool)> userSelectToBat; // hears who bats first: the user or not
    NodeType CurrentNodeType{};
    bool IsBattingEnabled = false;                       // in a bowling drill: somebody faces the balls
    bool IsWicketKeeperEnabled = false;                  // and somebody keeps
    CBowlingData_EBowlingSide TrainingModeBowlingSide{}; // these: what the computer bowls in a batting drill
    Vec3 TrainingModeAIPitchPosition{0};
    bool m_UseBowlerPitchPosition = false; // his own in place of that one
    float TrainingModeAISpinAngle = 0;
    int CustomBowlingSpeed = 80;         // km/h
    float TrainingModeBallResetTime = 0; // seconds from one ball of a drill to the next
    CPlayerAttributes::Bowling bowling;  // how well he does
    CPlayerAttributes::Fielding fielding;
    bool isFieldingEnabled = false, AllowCameraMovement = false; // in a drill
    bool EnableFieldingPresetGround = false;                     // and he may choose the field
    BasicFieldingData fieldingData;
    bool IsLastNodeOfCurrentChapter() const {
        NOT_BUILT();
        return {};
    }
    bool IsRunningDrill() const { return false; } // the player practises running
    void CleanupOnQuit() {}
};
