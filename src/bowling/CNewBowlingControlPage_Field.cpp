// Map of the field, with buttons to choose another field.
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CNewBowlingControlPage.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Match.h"
#include "data/CGameSettings_Online.h"
#include "fielding/CCustomFieldingPage.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "match/CGameModuleHandler.h"
#include "match/Overs.h"
#include "match_screens/MatchPages.h"
#include "modes/CCareerModeManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/storage/Storage.h"
#include "presentation/CGameSoundManager.h"
#include "scoring/CMatchScoreManager.h"
#include "services/IServices.h"
#include "services/PlatformServices.h"

using MatchPages::Show;
namespace S = CGameSettings;

namespace {
Ref<CFieldingModuleHandler> Fielding() { return CGameModuleHandler::Instance()->FieldingModuleHandler(); }
} // namespace

bool CNewBowlingControlPage::CanChooseFieldInMode() {
    const auto drills = CCareerModeManager::Instance;
    const bool isNets = CurrentMode().IsPractice;
    return !isNets || (drills && drills->EnableFieldingPresetGround);
}
void CNewBowlingControlPage::ShowFieldSelection(bool isWanted) { Show(fieldPresetObj, isWanted && CanChooseFieldInMode()); }
Vec3 CNewBowlingControlPage::GetFieldersSpritePosition(Vec3 place) const {
    const float scale = m_MiniMapRadius / std::max(m_GroundRadius, 1.0f) * static_cast<float>(m_CameraDirection);
    return {place.x * scale, place.z * scale, 0};
}
void CNewBowlingControlPage::UpdateFieldMap() {
    if (S::m_isFieldingPresetsSetOnUI) return; // skipped while the map's markers still move to the new field
    SetFielderSpritePosition();
    if (!S::IsCustomPresetActive) SetFieldingLable();
}
void CNewBowlingControlPage::SetFielderSpritePosition() {
    MatchPages::PlaceFielderIcons(
        m_FielderSpriteList, m_FielderTransformList, [this](Vec3 place) { return GetFieldersSpritePosition(place); },
        m_FielderPositionLerpTime, S::m_isFieldingPresetsSetOnUI);
    UpdateMapMarkers();
}
void CNewBowlingControlPage::UpdateMapMarkers() {
    const auto hub = CGameModuleHandler::Instance();
    Vec3 last{0};
    const auto put = [&](const Ref<Picture>& marker, const auto& player) {
        if (!marker || !player) return;
        last = player->Object().Position();
        marker->Object().template Get<Rectangle>()->Place = Vec2(GetFieldersSpritePosition(last));
        marker->Tint = ThemeColour("good");
    };
    if (const auto keepers = hub->WicketKeeperModuleHandler()) put(m_Wicketkeeper, keepers->m_WicketKeeperInstance);
    if (const auto bowling = hub->BowlingModuleHandler()) put(m_Bowler, bowling->Bowler());
    if (m_Ball) m_Ball->Object().Get<Rectangle>()->Place = Vec2(GetFieldersSpritePosition(last));
}

void CNewBowlingControlPage::SetFieldingLable() {
    const auto fielding = Fielding();
    const auto setting = fielding ? fielding->FieldSetting() : nullptr;
    if (!setting || !m_FieldSetLabel) return;
    const auto* field = setting->GetPresetForGameModeFromFieldSetId(fielding->fieldsetID());
    if (!field) {
        m_FieldSetLabel->Text.clear();
        return;
    }
    const int overs = Overs::PerInnings();
    m_FieldSetLabel->Text =
        CUtilities::ToUpper(setting->m_UseOverwiseFieldingSystem              ? (overs == 2    ? field->m_NameFor2OverMatch
                                                                                 : overs == 5  ? field->m_NameFor5OverMatch
                                                                                 : overs == 10 ? field->m_NameFor10OverMatch
                                                                                 : overs == 20 ? field->m_NameFor20OverMatch
                                                                                               : field->m_NameFor50OverMatch)
                            : CGameModuleHandler::Instance()->IsPowerPlayOn() ? field->m_PowerPlayName
                                                                              : field->m_NormalName);
}
void CNewBowlingControlPage::ChangeFieldPreset(bool isNext) {
    CGameFSM::S_FSM->PlayIngameEventSounds(CSFX_Type::sfx_cricket_zentrabo_button_press1_03);
    isNext ? Fielding()->SetNextFieldingPosition() : Fielding()->SetPreviouseFieldingPosition();
    CGameModuleHandler::Instance()->SaveChoiceBetweenBalls();
    S::m_isFieldingPresetsSetOnUI = true;
    SetFielderSpritePosition();
    SetFieldingLable();
}

// --- Custom field

const CFieldingPreset* CNewBowlingControlPage::CurrentField() const {
    const auto fielding = Fielding();
    const auto setting = fielding ? fielding->FieldSetting() : nullptr;
    if (!setting) return nullptr;
    if (CurrentMode().IsTestMatch) return setting->GetPresetForGameModeFromFieldSetId(fielding->fieldsetID());
    const auto& fields = setting->GetListOfPresetFromGameMode();
    const auto index = static_cast<size_t>(std::max(fielding->fieldsetID(), 0));
    return index < fields.size() ? &fields[index] : nullptr;
}
void CNewBowlingControlPage::SetFielderSpritePositionForCustomPreset(bool) {
    const auto* field = CurrentField();
    if (!field) return;
    S::m_isFieldingPresetsSetOnUI = false;
    SetFielderSpritePosition();
    SetFieldingLable();
}
void CNewBowlingControlPage::ShowFieldInEditor() {
    if (S::CustomFieldingPreset)
        m_CustomFielding->SetFielderSpritePosition(*S::CustomFieldingPreset, false);
    else if (const auto* field = CurrentField())
        m_CustomFielding->SetFielderSpritePosition(*field, true);
}
bool CNewBowlingControlPage::CanSetOwnField() const {
    const auto titleData = PlatformServices::TitleData();
    return m_CustomFielding && titleData && titleData->IsCustomFieldingEnabled() && !S::IsPlayerBatting &&
           (!CGameFSM::S_FSM->IsMultiplayerGame() || Fielding()->IsCustomFieldingEnabledForMP);
}
void CNewBowlingControlPage::ToggleCustomFielding() {
    Show(m_CFTTransparentImage, false);
    Show(m_CFTHandImage, false);
    if (!CanSetOwnField()) return;
    const bool opens = !m_CustomFielding->Object().IsActive();
    m_CustomFielding->Object().SetActive(opens);
    if (CGameFSM::S_FSM->IsMultiplayerGame()) {
        if (CGameFSM::S_FSM->IsMultiplayerOnlineGame())
            CGameModuleHandler::Instance()->SetWaitingForBowlerTextAtBatsmanEnd(opens ? S::OpponentSetsFieldText : "");
        m_CustomFielding->SetPresetBeforeEditing();
    }
    ShowFieldInEditor();
}
void CNewBowlingControlPage::DisableCustomFielding() {
    if (!m_CustomFielding) return;
    m_CustomFielding->Object().SetActive(false);
    ShowFieldInEditor();
}
void CNewBowlingControlPage::StartCustomFieldingTutorial() {
    Show(m_CFTTransparentImage, true);
    Show(m_CFTHandImage, true);
}
// Shown before the first ball of a match, if the user has played five matches without finishing the tutorial for custom fields.
void CNewBowlingControlPage::SuggestCustomFielding() {
    const auto game = CGameFSM::S_FSM;
    const auto titleData = PlatformServices::TitleData();
    if (!m_CustomFielding || !game || game->IsMultiplayerGame() || !titleData || !titleData->IsCustomFieldingEnabled() ||
        !S::m_userPlayedTutorial || !game->MatchScoreManager || game->MatchScoreManager->GetTotalBalls() != 0)
        return;
    constexpr const char* key = "NumberOfMatchesWithoutCustomFieldingTutorial";
    const int matches = Preferences::Get(key, 0);
    if (Preferences::Get("HasCustomFieldingTutorialShown", false) || matches < 5)
        Preferences::Set(key, matches + 1);
    else
        StartCustomFieldingTutorial();
}
