#include "batting/CBatsmanModuleHandler.h"
#include "batting/CBatsman.h"
#include "data/CGameSettings_Match.h"
#include "data/GameplayConstants.h"
#include "presentation/StadiumEnums.h"

Ref<SceneObject> CBatsmanModuleHandler::GetStrikerTransform() { return &m_Striker->Object(); }

int CBatsmanModuleHandler::NormaliseBattingAttributes(int value) { return std::clamp(value, 0, 100); }

float CBatsmanModuleHandler::ProcessAsPerTheOutfield(float shotPower, OutfieldType outfield) {
    if (outfield != OutfieldType::Wet) return shotPower;
    return shotPower + shotPower * GameplayConstants::Config::Outfield::Wet_Power_Affection_Pct / 100;
}

void CBatsmanModuleHandler::StartOnNewAvatar() { OnStart(); }

const PerfectRegionAnimationElement* CBatsmanModuleHandler::PerfectRegionDataForBallVisibility() {
    const int index = m_Striker ? m_Striker->GetAnimationIndexForCurrentShotForVisibility() : -1;
    return index < 0 ? nullptr : &m_PerfectRegionData->m_lstAnimations.at(static_cast<size_t>(index));
}
