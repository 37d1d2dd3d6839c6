#include "data/CGameSettings_Fielding.h"

#include "data/BallEnums.h"
#include "data/SavedMatchVariable.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingAIData.h"
#include "fielding/CFieldingModuleHandler.h"
#include "match/CGameModuleHandler.h"

namespace CGameSettings {
ENonStrikerStumpingBallHitArea m_NonStrikerStumpingBallHitArea, m_StrikerStumpingBallHitArea;
EWKBallHitArea m_eWKBallHitArea;
bool m_WKStayOnPosition;
bool m_isFieldingPresetsSetOnUI;
std::shared_ptr<CFieldingPreset> CustomFieldingPreset;
bool IsCustomPresetActive, customPresetUpdated;
EFielderThrowAtEnd replayThrowEnd;
bool replayBallAndShotInSameRegion, replayIsDirectHit;

// These variables return to their first value after each ball.
PER_BALL_VARIABLE(m_eThrowAt, EFielderThrowAtEnd::WicketkeeperInHand);
PER_BALL_VARIABLE(CurrentFielderId, -1);
PER_BALL_VARIABLE(m_IsFielderAvailableAtNonStrikerEndForStumping);
PER_BALL_VARIABLE(m_IsFielderAvailableAtStrikerEndForStumping);
PER_BALL_VARIABLE(m_eWKSideMovement, EWicketkeeperMovement::None);
PER_BALL_VARIABLE(m_bWicketkeeperMissTheBall);
PER_BALL_VARIABLE(m_bOnWKStumped);

// These variables return to their first value when another match begins.
PER_MATCH_VARIABLE(FielderCatchMissed);
PER_MATCH_VARIABLE(isCatchMiss);
PER_MATCH_VARIABLE(m_ifieldsetID);
SAVED_MATCH_VARIABLE(m_IsAIFieldingUpdatedDuringOver);
PER_MATCH_VARIABLE(m_FieldingAIData);
} // namespace CGameSettings

void CGameSettings::ResetCustomFielding() {
    CustomFieldingPreset = nullptr;
    const auto match = CGameModuleHandler::m_ModuleHandler;
    if (match && match->FieldingModuleHandler()) match->FieldingModuleHandler()->ResetFieldSetWithBackUp();
}
