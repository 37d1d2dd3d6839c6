#include "bowling/CBowlingModuleHandler.h"

#include "bowling/CBowler.h"
#include "bowling/CBowlingData.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CQBModelPlayer.h"
#include "data/CQBModelPlayerEnums.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Ranges.h"
#include "match/CGameModuleHandler.h"

using CUtilities::NormaliseInRange;
using Attributes = CPlayerAttributes::Bowling;

void CBowlingModuleHandler::ResetBowlerToZero() {
    if (const auto bowler = Bowler()) bowler->SetBowlerPosition(Vec3(0));
}

float CBowlingModuleHandler::GetOutputAccuracyToUse() const {
    const float accuracy = CGameModuleHandler::Instance()->BowlingData()->BowlingAttributes().Accuracy;
    return NormaliseInRange(accuracy, Attributes::Min, Attributes::Max, m_MaxPitchDeviation, m_MinPitchDeviation);
}

void CBowlingModuleHandler::SetFTUEForcedBall(Vec3 bouncePoint, float speed, float spin) {
    CGameSettings::m_SetCheatForBowlingToBowlSpecificPosition = true;
    CGameSettings::m_CheatBouncePosition = bouncePoint;
    CGameSettings::m_CheatBallSpeed = speed;
    CGameSettings::m_CheatBallSpin = spin;
}

void CBowlingModuleHandler::DisableFTUEForcedBall() { CGameSettings::m_SetCheatForBowlingToBowlSpecificPosition = false; }

Vec2 CBowlingModuleHandler::GetPitchGridFromPosition(Vec3 bouncePoint) const {
    const auto& rows = m_BallPitchingData.m_lisOfBallPitchingRegionContainer;
    for (size_t row = 0; row < rows.size(); ++row)
        for (size_t column = 0; column < rows[row].m_lisOfBallPitchingRegion.size(); ++column) {
            const auto& [x, y, width, height] = rows[row].m_lisOfBallPitchingRegion[column].m_region;
            if (bouncePoint.x >= x - width && bouncePoint.x < x + width && bouncePoint.z >= y - height &&
                bouncePoint.z < y + height)
                return {static_cast<float>(row), static_cast<float>(column)};
        }
    return {0, 0};
}

Vec3 CBowlingModuleHandler::CalculationOfExpectedEndPoint(const CBowlingData& delivery) {
    return RotatedVector(delivery.BouncePosition(), delivery.SpinAngle(), CGameSettings::m_fDistaceToTestForEndPoint);
}

void CBowlingModuleHandler::SetBowlingSpeed(float input) {
    const auto delivery = CGameModuleHandler::Instance()->BowlingData();
    if (CDebugSettings::IsOn(&CDebugSettings::m_SpeedCheatOn)) return;
    const float rating = Bowler()->QBPlayer()->m_PlayerAttributes.m_Bowling.Speed;
    float speed = 0;
    if (IsCurrentBowlerIsFastBowler()) {
        m_maximumSpeed = rating;
        speed = NormaliseInRange(input, 0, 1, m_minimumSpeed,
                                 NormaliseInRange(rating, Attributes::Min, Attributes::Max, m_minimumSpeed, m_maximumSpeed));
        if (speed < 60) speed = m_minimumSpeed;
    } else {
        m_maximumSpeed = GetBowlingSpeedfromStats(rating);
        speed = NormaliseInRange(input, 0, 1, m_minimumSpeed, m_maximumSpeed);
    }
    delivery->bowlingAttributes.Speed = static_cast<int16_t>(speed);
}

float CBowlingModuleHandler::GetBowlingSpeedfromStats(float speed) { return (speed * 3 + 150) / 4; }

CBowlingModuleHandler::eBallPitchingRegion CBowlingModuleHandler::GetPitchRegion(EBowlerType family, Vec3 bouncePoint) const {
    const bool isPace = family == EBowlerType::Fast || family == EBowlerType::Medium;
    return isPace ? GetPitchRegionForFastBowler(bouncePoint) : GetPitchRegionForSpinBowler(bouncePoint);
}

Vec3 CBowlingModuleHandler::RotatedVector(Vec3 root, float angle, float distance) {
    const float turn = glm::radians(angle);
    return {root.x + std::sin(turn) * distance, CGameSettings::SecondTrajectoryEndPostion.y, root.z + std::cos(turn) * distance};
}
