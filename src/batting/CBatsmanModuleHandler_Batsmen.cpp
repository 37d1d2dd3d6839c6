// Who bats, where he stands, and how good he is.
#include "batting/Batsman_Constants.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/CBowlingData.h"
#include "data/CGameSettings.h"
#include "data/GameplayConstants.h"
#include "foundation/CUtilities_Ranges.h"
#include "match/CGameModuleHandler.h"
#include "presentation/StadiumEnums.h"

void CBatsmanModuleHandler::SwapBatsmans() {
    std::swap(m_Striker, m_NonStriker);
    m_Striker->AssignControllerAndAvatar(true);
    m_NonStriker->AssignControllerAndAvatar(false);
    AttachBat(m_Striker);
    AttachBat(m_NonStriker);
    m_Striker->ResetStriker();
    m_NonStriker->ResetNonStriker();
}

// He stands where the bowler does not run.
void CBatsmanModuleHandler::SetNonStrikerPositionOppositeToBowlerBowlingSide() {
    const auto hub = GameModuleHandler();
    const auto delivery = hub ? hub->BowlingData() : nullptr;
    if (!delivery) return Log("a_bData is null SetNonStrikerPositionOppositeToBowlerBowlingSide ");
    if (!m_NonStriker) return;
    using Place = Batsman_Constants::Config::NonStriker;
    switch (delivery->bowlingSide) {
    case CBowlingData::EBowlingSide::RoundTheWicket: return m_NonStriker->Object().SetPosition(Place::OverTheWicket_Position);
    case CBowlingData::EBowlingSide::OverTheWicket: return m_NonStriker->Object().SetPosition(Place::RoundTheWicket_Position);
    }
}

void CBatsmanModuleHandler::SetDefaultResourceForBatsman() {
    for (const auto& batsman : {m_Striker, m_NonStriker})
        if (batsman) batsman->SetDefaultResourceForBatsman();
}
float CBatsmanModuleHandler::GetStrikerStrength() { return m_Striker ? m_Striker->m_Power.NormalizedPower : 0; }
float CBatsmanModuleHandler::GetStrikerElevationAngle() { return m_Striker->GetStrikerElevationAngle(); }
Ref<SceneObject> CBatsmanModuleHandler::GetStrikerTransform() { return &m_Striker->Object(); }

void CBatsmanModuleHandler::CalculateRunningBetweenWicketsTime() {
    m_SingleRunTime = 0;
    const Vec3 way = CGameSettings::m_CNonStrikerEndAnimationShiftPosition - m_Striker->m_FootSteps->Position();
    m_SingleRunTime = glm::length(VectorUtils::OnGround(way)) / m_Striker->NormalizedRunningSpeed +
                      CGameSettings::m_RunCompleteAnimationTime;
}

void CBatsmanModuleHandler::SortTeamByBattingData(CMatchDataVO&) { NOT_BUILT(); }
int CBatsmanModuleHandler::NormaliseBattingAttributes(int value) { return std::clamp(value, 0, 100); }
float CBatsmanModuleHandler::ProcessAsPerTheOutfield(float shotPower, OutfieldType outfield) {
    if (outfield != OutfieldType::Wet) return shotPower;
    return shotPower + shotPower * GameplayConstants::Config::Outfield::Wet_Power_Affection_Pct / 100;
}
