// What the fielders and the wicketkeeper do with the current ball, and where they stand
#pragma once

namespace QB {
class CFieldingAIData;
}
class CFieldingPreset;
enum class CGameSettings_EFielderThrowAtEnd;
enum class CGameSettings_ENonStrikerStumpingBallHitArea;
enum class CGameSettings_EWKBallHitArea;
enum class CGameSettings_EWicketkeeperMovement;

namespace CGameSettings {
extern CGameSettings_EFielderThrowAtEnd m_eThrowAt;
extern int CurrentFielderId;
extern bool FielderCatchMissed, isCatchMiss, m_IsFielderAvailableAtNonStrikerEndForStumping;
extern bool m_IsFielderAvailableAtStrikerEndForStumping;
extern CGameSettings_ENonStrikerStumpingBallHitArea m_NonStrikerStumpingBallHitArea, m_StrikerStumpingBallHitArea;
extern CGameSettings_EWicketkeeperMovement m_eWKSideMovement;
extern CGameSettings_EWKBallHitArea m_eWKBallHitArea;
extern bool m_WKStayOnPosition, m_bWicketkeeperMissTheBall, m_bOnWKStumped;
extern int m_ifieldsetID;
extern bool m_isFieldingPresetsSetOnUI, m_IsAIFieldingUpdatedDuringOver;
extern std::shared_ptr<QB::CFieldingAIData> m_FieldingAIData;
extern std::shared_ptr<CFieldingPreset> CustomFieldingPreset; // the field that the user has arranged fielder by fielder
extern bool IsCustomPresetActive, customPresetUpdated;
extern CGameSettings_EFielderThrowAtEnd replayThrowEnd;
extern bool replayBallAndShotInSameRegion, replayIsDirectHit;

void ResetCustomFielding();
} // namespace CGameSettings
