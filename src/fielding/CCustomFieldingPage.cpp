#include "fielding/CCustomFieldingPage.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmanModuleHandler.h"
#include "bowling/CBowler.h"
#include "bowling/CBowlingModuleHandler.h"
#include "bowling/CNewBowlingControlPage.h"
#include "data/CGameSettings_Delivery.h"
#include "data/CGameSettings_Fielding.h"
#include "data/CGameSettings_Innings.h"
#include "data/CQBModelPlayer.h"
#include "fielding/CFielder.h"
#include "fielding/CFielderSetting.h"
#include "fielding/CFieldingModuleHandler.h"
#include "fielding/CWicketKeeper.h"
#include "fielding/CWicketKeeperModuleHandler.h"
#include "fielding/FieldEditorWidgets.h"
#include "flow/CGameFSM.h"
#include "foundation/CGenericDB.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "match/CGameModuleHandler.h"
#include "match/CInGameFSM.h"
#include "match/CInGameStateEnums.h"
#include "match_screens/MatchPages.h"
#include "multiplayer/Countdown.h"
#include "multiplayer/MPTimerSubPanels.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CinematicHandler.h"
#include "platform/core/Describe.h"
#include "platform/storage/Storage.h"

namespace S = CGameSettings;

namespace {
constexpr const char* TutorialShownKey = "HasCustomFieldingTutorialShown";
// the clock that counts down the time for editing in online matches
constexpr auto FieldEditingClock = Countdown::Face::TimerUIType_FieldingPresetClock;
Vec3 Mirrored(Vec3 place) { return {-place.x, place.y, place.z}; }
} // namespace

Ref<CFieldingModuleHandler> CCustomFieldingPage::Fielding() { return CGameModuleHandler::Instance()->FieldingModuleHandler(); }

void CCustomFieldingPage::OnEnable() {
    VQ_UIPage::OnEnable();
    const auto pages = VQ_UIManager::Instance();
    for (const auto id : {EUIPageId::INGAME_SCORE_HUD_PAGE, EUIPageId::PAUSE_BUTTON_PAGE,
                          EUIPageId::INGAME_EVENT_POPUPS_PAGE /* may still announce the power play */})
        pages->HidePage(id);
    Countdown::MoveTo(FieldEditingClock, {650, -16}); // at this place the clock covers no fielder's name
    GoToNextInstructionPage(0);
    Reset(); // clears what was still selected when the page was last hidden
    if (!CGameFSM::S_FSM->IsMultiplayerGame() && S::m_userPlayedTutorial && !Preferences::Has(TutorialShownKey)) StartTutorial();
}
void CCustomFieldingPage::OnDisable() {
    VQ_UIPage::OnDisable();
    // the user's time for editing has run out online
    if (const auto question = CGenericDB::Get(); question && IsAskingToSwap) question->OnNoClick();
    m_FielderSelectedFromPreset = {};
    if (projectionUI) projectionUI->ShowWholeGround();
    Countdown::ResetPosition(FieldEditingClock);
    const auto pages = VQ_UIManager::Instance();
    const auto controls = pages ? pages->GetPagebyID(EUIPageId::BOWLING_CONTROL_PAGE) : Ref<VQ_UIPage>();
    // Scoreboard and pause button are shown again, unless the bowling page closes as well.
    if (!controls || !controls->Active) return;
    for (const auto id : {EUIPageId::INGAME_SCORE_HUD_PAGE, EUIPageId::PAUSE_BUTTON_PAGE}) pages->ShowPage(id);
}

// The tutorial explains how to select a fielder, select a position, look at another quarter of the ground, cancel, and finish.
void CCustomFieldingPage::GoToNextInstructionPage(int step) {
    using MatchPages::Show;
    const std::array layers{m_TransparentLayer_01, m_TransparentLayer_02, m_TransparentLayer_03, Ref<SceneObject>(),
                            m_TransparentLayer_04};
    const std::array texts{m_Instruction_01, m_Instruction_02, m_Instruction_03, m_Instruction_04, m_Instruction_05};
    for (int i = 0; i < 5; ++i) {
        Show(layers[static_cast<size_t>(i)], i + 1 == step);
        Show(texts[static_cast<size_t>(i)], i + 1 == step);
    }
    m_FieldEditorTutorialStep = step;
    m_IsTutorialBeingShown = step >= 1 && step <= 5;
    const auto enable = [](const Ref<SceneObject>& button, bool isUsable) {
        if (const auto widget = button ? button->Get<Button>() : Ref<Button>()) widget->IsUsable = isUsable;
    };
    enable(CancelBtn, step != 2 && step != 3);
    enable(ContinueBtn, step != 5);
    if (step == 5) Reset();
    if (step == 6) Preferences::Set(TutorialShownKey, true);
}

void CCustomFieldingPage::SetPresetBeforeEditing() {
    const auto fielding = Fielding();
    m_PresetBeforeEditing =
        std::make_shared<CFieldingPreset>(fielding->FieldSetting()->GetPresetForFieldSetID(fielding->m_ifieldsetID));
}

Vec2 CCustomFieldingPage::ToMapPosition(Vec3 place) const {
    const Vec2 size = m_MiniPitchGround->Extent();
    return Vec2(place.x, place.z) * (std::min(size.x, size.y) / groundProjectionAdjuster / S::m_BoundaryCheck);
}
Ref<CCustomizableFielder> CCustomFieldingPage::AddFielderDot(EFieldingPositionName place, const Ref<SceneObject>& container) {
    const auto dot = Instantiate(*m_FielderDot, container)->Get<CCustomizableFielder>();
    const Vec3 there = Fielding()->FieldSetting()->GetFielderPosition(place);
    dot->Object().Get<Rectangle>()->Place = ToMapPosition(IsBatsmanLeftHanded ? Mirrored(there) : there);
    return dot;
}
void CCustomFieldingPage::SetFielderSpritePosition(const CFieldingPreset& preset, bool) {
    const auto hub = CGameModuleHandler::Instance();
    const auto striker = hub->GetStriker();
    IsBatsmanLeftHanded = striker && striker->IsLeftHanded();
    m_SortedListOfFielders = Fielding()->ListOfFielder();
    std::ranges::stable_sort(m_SortedListOfFielders, std::greater(),
                             [](const auto& fielder) { return fielder->m_OverAllFieldingAttribute; });
    FillFielderTable();
    RefreshMiniGroundUI(preset);
    const auto put = [this](const Ref<Picture>& marker, const auto& player) {
        if (marker && player) marker->Object().template Get<Rectangle>()->Place = ToMapPosition(player->Object().Position());
    };
    if (const auto keepers = hub->WicketKeeperModuleHandler()) put(m_Wicketkeeper, keepers->m_WicketKeeperInstance);
    if (const auto bowling = hub->BowlingModuleHandler()) put(m_Bowler, bowling->Bowler());
}
void CCustomFieldingPage::RefreshMiniGroundUI(const CFieldingPreset& preset) {
    MatchPages::RemoveRows(m_FielderContainer);
    m_SpawnedFieldersFromPreset.clear();
    for (const auto place : preset.m_FieldersPosition) {
        const auto fielder =
            std::ranges::find(m_SortedListOfFielders, place, [](const auto& who) { return who->m_PositionName; });
        if (fielder == m_SortedListOfFielders.end()) continue; // no fielder stands in this position now
        const auto dot = AddFielderDot(place, m_FielderContainer);
        dot->Setup(place, *fielder, static_cast<int>(fielder - m_SortedListOfFielders.begin()) + 1);
        dot->m_Button->Clicked.Add(this, [this, dot] { OnFielderClicked(dot, false); });
        m_SpawnedFieldersFromPreset.push_back(dot);
    }
    Reset();
}
void CCustomFieldingPage::FillFielderTable() {
    MatchPages::RemoveRows(m_TableRows);
    int rank = 0;
    for (const auto& fielder : m_SortedListOfFielders) {
        const auto row = Instantiate(*m_TableRow, m_TableRows)->Get<CRankedFielderStrip>();
        row->SetupFielder(fielder, ++rank);
        row->btnClick->Clicked.Add(this, [this, row] { TableRowClicked(*row); });
    }
}
void CCustomFieldingPage::TableRowClicked(const CRankedFielderStrip& row) {
    const auto dot =
        std::ranges::find(m_SpawnedFieldersFromPreset, row.m_Fielder, [](const auto& one) { return one->m_FielderObj; });
    if (dot != m_SpawnedFieldersFromPreset.end()) {
        OnFielderClicked(*dot, false);
        if (m_IsTutorialBeingShown) GoToNextInstructionPage(2);
        return;
    }
    DebugUtils::Error("selected Fielder is Null and not found in the list");
}

void CCustomFieldingPage::OnFielderClicked(Ref<CCustomizableFielder> dot, bool isEmptySlot) {
    const auto first = m_FielderSelectedFromPreset;
    if (!dot || dot == first) return Reset();
    if (!first) return SelectFielder(dot);
    if (!isEmptySlot) {
        const auto name = [](const auto& one) { return one->m_FielderObj->QBPlayer()->m_strPlayerDisplayName; };
        const auto answer = [self = Ref(this), dot](bool isYes) {
            if (self && std::exchange(self->IsAskingToSwap, false) && isYes) self->SwapFielderPopUpConfirmed(dot);
        };
        IsAskingToSwap = true;
        return CGenericDB::AskYesNo(
            "SWAP", "SWAP POSITION OF " + name(first) + " WITH " + name(dot) + "?", [answer] { answer(true); },
            [answer] { answer(false); });
    }
    const auto to = dot->m_FieldingPositionName;
    const Vec3 place = Fielding()->FieldSetting()->GetFielderPosition(to);
    Fielding()->SetEditedFieldersPosition(first->m_FieldingPositionName, IsBatsmanLeftHanded ? Mirrored(place) : place, to);
    CreateNewCustomPreset();
}
void CCustomFieldingPage::SwapFielderPopUpConfirmed(Ref<CCustomizableFielder> other) {
    if (!other || !m_FielderSelectedFromPreset) return;
    Fielding()->SwapFieldersPositionEachOther(m_FielderSelectedFromPreset->m_FieldingPositionName, other->m_FieldingPositionName);
    CreateNewCustomPreset();
    Reset();
    OnClickContinue();
}
void CCustomFieldingPage::SelectFielder(Ref<CCustomizableFielder> dot) {
    m_FielderSelectedFromPreset = dot;
    dot->Highlight(true);
    for (const auto& row : m_TableRows->Children())
        row->Get<CRankedFielderStrip>()->Highlight(row->Get<CRankedFielderStrip>()->rank == dot->m_Rank);
    FindAvailablePositionsInField(*dot);
    MatchPages::Show(ContinueBtn, false);
    MatchPages::Show(CancelBtn, true);
    if (!projectionUI) return;
    projectionUI->Object().SetActive(true);
    projectionUI->GenerateAvailableSlotsOnMiniFieldSectors(m_AvailableFielderSlotsForSwapping, m_SpawnedFieldersFromPreset);
    projectionUI->SectorSelection(Fielding()->FieldSetting()->GetSector(dot->m_FieldingPositionName), IsBatsmanLeftHanded);
}
void CCustomFieldingPage::FindAvailablePositionsInField(const CCustomizableFielder& dot) {
    const auto setting = Fielding()->FieldSetting();
    const auto& field = setting->GetPresetForFieldSetID(Fielding()->m_ifieldsetID);
    CRuleSystem::FielderPositions free;
    for (const auto& place : setting->m_ListOfFielderPosition)
        if (!std::ranges::count(field.m_FieldersPosition, place.m_FieldingPresetName)) free.push_back(&place);
    const bool isPowerPlay = CGameModuleHandler::Instance()->IsPowerPlayOn();
    for (const auto* place : CRuleSystem().RuleChecker(field, dot.m_FieldingPositionName, free, *setting, isPowerPlay)) {
        const auto slot = AddFielderDot(place->m_FieldingPresetName, m_AvailableSlots);
        slot->Setup(place->m_FieldingPresetName, {}, 0);
        slot->m_Button->Clicked.Add(this, [this, slot] { OnFielderClicked(slot, true); });
        m_AvailableFielderSlotsForSwapping.push_back(slot);
    }
}
// Replaces the current preset by the fielders' edited positions. A 50-over match discards them once its rules allow more deep
// fielders.
void CCustomFieldingPage::CreateNewCustomPreset() {
    const auto fielding = Fielding();
    auto preset = fielding->FieldSetting()->GetPresetForFieldSetID(fielding->m_ifieldsetID);
    preset.m_FieldersPosition.clear();
    for (const auto& fielder : fielding->ListOfFielder()) preset.m_FieldersPosition.push_back(fielder->m_PositionName);
    fielding->FieldSetting()->ReplaceAndInsertWithCustomPreset(fielding->m_ifieldsetID, preset);
    S::IsCustomPresetActive = S::customPresetUpdated = true;
    if (const auto controls = VQ_UIManager::Instance()->GetPage<CNewBowlingControlPage>(EUIPageId::BOWLING_CONTROL_PAGE))
        controls->SetFielderSpritePositionForCustomPreset(IsBatsmanLeftHanded);
    RefreshMiniGroundUI(preset);
    CGameModuleHandler::Instance()->SaveChoiceBetweenBalls();
}

// Clears the selection.
void CCustomFieldingPage::Reset() {
    if (m_FielderSelectedFromPreset) m_FielderSelectedFromPreset->Highlight(false);
    m_FielderSelectedFromPreset = {};
    MatchPages::RemoveRows(m_AvailableSlots);
    m_AvailableFielderSlotsForSwapping.clear();
    for (const auto& row : m_TableRows->Children()) row->Get<CRankedFielderStrip>()->Highlight(false);
    MatchPages::Show(ContinueBtn, m_FieldEditorTutorialStep != 1);
    MatchPages::Show(CancelBtn, false);
    if (!projectionUI) return;
    projectionUI->ShowWholeGround();
    // without a selected fielder the buttons for the quarters of the ground are not needed
    projectionUI->Object().SetActive(false);
}
void CCustomFieldingPage::OnClickContinue() {
    Object().SetActive(false);
    if (std::exchange(S::customPresetUpdated, false) && !CGameFSM::S_FSM->IsMultiplayerGame()) PlayCaptainSettingFielding();
    if (CGameFSM::S_FSM->IsMultiplayerOnlineGame()) Fielding()->SendFieldingPresetToOtherPlayer();
}
// A cut-scene in which the captain sends the fielders to their positions.
void CCustomFieldingPage::PlayCaptainSettingFielding() {
    const auto cameras = CGameModuleHandler::Instance()->CameraModuleHandler();
    if (!cameras || !cameras->CinematicHandler_ || S::DisableCutscenes()) return;
    const auto show = [](bool isPlaying) {
        const auto pages = VQ_UIManager::Instance();
        if (!pages) return;
        for (const auto id : {EUIPageId::INGAME_SCORE_HUD_PAGE, EUIPageId::BOWLING_CONTROL_PAGE, EUIPageId::PAUSE_BUTTON_PAGE})
            isPlaying ? pages->HidePage(id) : pages->ShowPage(id);
        isPlaying ? pages->ShowPage(EUIPageId::SKIP_PAGE) : pages->HidePage(EUIPageId::SKIP_PAGE);
    };
    show(true);
    cameras->SetCameraForCinematics();
    cameras->CinematicHandler_->PlayCinematics(CinematicScene::CaptainSettingFielding, [cameras, show] {
        const auto phases = CInGameFSM::InGameFSM();
        if (!cameras || !phases || !phases->IsCurrentState(CInGameState_StateEvents::BowlingControlState)) return;
        cameras->SetCamera();
        show(false);
    });
}

Vec2 MinifieldProjectionSO::GetSectorTransitionVector(ECustomFieldingSectors sector) const {
    switch (sector) {
    case ECustomFieldingSectors::SectorA: return sectorA;
    case ECustomFieldingSectors::SectorB: return sectorB;
    case ECustomFieldingSectors::SectorC: return sectorC;
    case ECustomFieldingSectors::SectorD: return sectorD;
    default: return Reset;
    }
}

DESCRIBE(CCustomFieldingPage, m_FielderDot, m_TableRow, m_FielderContainer, m_AvailableSlots, m_TableRows, ContinueBtn, CancelBtn,
         m_MiniPitchGround, m_Bowler, m_Wicketkeeper, projectionUI, groundProjectionAdjuster, m_TransparentLayer_01,
         m_TransparentLayer_02, m_TransparentLayer_03, m_TransparentLayer_04, m_Instruction_01, m_Instruction_02,
         m_Instruction_03, m_Instruction_04, m_Instruction_05)
DESCRIBE_ACTIONS(CCustomFieldingPage, OnClickContinue, Reset, NextInstruction)
DESCRIBE(MinifieldProjectionSO, sectorA, sectorB, sectorC, sectorD, Reset)
