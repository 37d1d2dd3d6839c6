/*
 * Turns taps on the run, cancel and dive buttons into requests to the running module, and mirrors
 * both batsmen's positions as markers on a small pitch. `Init` sets up the buttons, the pitch
 * camera and the pitch picture, and `FixedUpdate` then moves the markers. The ordinary button
 * setters obey the global game settings, while `Update` drives a new user's first run through
 * separate tutorial setters. That lesson stops the game's clock and restarts it once the batsmen
 * are running.
 */
#include "batting/CNewRunningControlPage.h"
#include "batting/CBatsman.h"
#include "batting/CBatsmenRunningModuleHandler.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Running.h"
#include "data/CGameSettings_Shot.h"
#include "flow/CGameFSM.h"
#include "match/CGameModuleHandler.h"
#include "modes/LessonCard.h"
#include "officials/CCameraModuleHandler.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "scoring/CMatchScoreManager.h"

namespace S = CGameSettings;

namespace {
// Acts only on a change of state, so `Update` can call this every frame without activating the
// button again.
void SetShown(const Ref<SceneObject>& button, bool isShown) {
    if (button && button->IsActive() != isShown) button->SetActive(isShown);
}
// True for the first ball that a new user hits. The game stops until the user taps RUN.
bool IsFirstRunLesson() {
    const auto score = CGameFSM::S_FSM ? CGameFSM::S_FSM->MatchScoreManager : Ref<CMatchScoreManager>();
    return !S::m_userPlayedTutorial && S::IsPlayerBatting && score && score->GetTotalBalls() == 0;
}
bool IsUserBattingLive() { return !S::ReplayMode && S::IsPlayerBatting; }
// The buttons change no running state here; they only register an input. Without a hub or a
// running module the tap is dropped.
void RequestRunningAction(BatsmenInputEnum action) {
    const auto hub = CGameModuleHandler::Instance();
    if (const auto running = hub ? hub->BatsmenRunningModuleHandler() : Ref<CBatsmenRunningModuleHandler>())
        running->RegisterInput(action);
}
} // namespace

void CNewRunningControlPage::Init() {
    VQ_UIPage::Init();
    currentRunningState = PreviousRunningState = erunningState::None;
    SetCurrentBatsmanPosition();
    DisableActionButtons();
    // If the batsmen are already running, the lesson's counter and flags stay as they are, so
    // opening the page again does not replay it.
    if (IsFirstRunLesson() && !S::m_bBatsmanRunningStarted) {
        pauseRunTutorialCounter = 0;
        doOnce = showRunForTutorial = IsRunCompletedTextPending = true;
    }
    if (S::IsPlayerBatting) SetRunButton(true);
    const auto hub = GameModuleHandler();
    const auto cameras = hub && !m_pitchCamera ? hub->CameraModuleHandler() : Ref<CCameraModuleHandler>();
    if (cameras) m_pitchCamera = cameras->pitchCamera;
    if (m_pitchCamera) m_pitchCamera->SetActive(true);
    // Loaded only while there is no pitch yet. `DeInit` keeps the object, so a later `Init` uses
    // it again.
    if (const auto pitch = pitchobj || m_Pitchrbw.empty() ? nullptr : Load<SceneObject>(m_Pitchrbw)) {
        // The pitch needs the same parent as the striker's marker, because the sibling index below
        // orders it only among children of one parent.
        pitchobj = Instantiate(*pitch, m_Striker ? m_Striker->Parent() : Ref<SceneObject>(&Object()));
        pitchobj->SetSiblingIndex(0); // drawn below the batsmen's markers
    }
    // The small pitch is hidden in a replay, which shows the run itself.
    if (m_Striker && m_Striker->Parent()) m_Striker->Parent()->SetActive(!S::ReplayMode);
    m_PlayDiveOnReplay = false;
}
void CNewRunningControlPage::DeInit() {
    VQ_UIPage::DeInit();
    if (m_pitchCamera) m_pitchCamera->SetActive(false);
}

void CNewRunningControlPage::SetRunButton(bool isShown) {
    // This ignores requests to hide as well, so `DisableActionButtons` leaves the run button alone
    // during the lesson.
    if (IsFirstRunLesson()) return; // `Update` shows this button at the right moment of the lesson
    SetShown(m_RunButton, isShown && IsUserBattingLive() && S::m_userPlayedTutorial);
}
void CNewRunningControlPage::SetCancelButton(bool isShown) {
    SetShown(m_CancelRunButton, isShown && IsUserBattingLive() && S::m_userPlayedTutorial);
}
void CNewRunningControlPage::SetDiveButton(bool isShown) {
    SetShown(m_DiveButton, isShown && IsUserBattingLive() && S::m_userPlayedTutorial);
}
void CNewRunningControlPage::DisableActionButtons() {
    SetRunButton(false);
    SetCancelButton(false);
    SetDiveButton(false);
}
// Skips the checks for the lesson and for `m_userPlayedTutorial`, which would otherwise keep the
// button hidden from a new user.
void CNewRunningControlPage::SetRunButtonForTutorial(bool isShown) { SetShown(m_RunButton, isShown && IsUserBattingLive()); }
void CNewRunningControlPage::SetCancelButtonForTutorial(bool isShown) {
    SetShown(m_CancelRunButton, isShown && IsUserBattingLive());
}

void CNewRunningControlPage::OnRunButtonClick() { RequestRunningAction(BatsmenInputEnum::Run); }
void CNewRunningControlPage::OnCancelRunButtonClick() { RequestRunningAction(BatsmenInputEnum::CancelRun); }
void CNewRunningControlPage::OnDiveButtonClick() { RequestRunningAction(BatsmenInputEnum::Dive); }

void CNewRunningControlPage::SetCurrentBatsmanPosition() {
    const auto hub = GameModuleHandler();
    if (!hub) return;
    const auto place = [this](const Ref<SceneObject>& marker, const Ref<CBatsman>& batsman) {
        if (!marker || !batsman) return;
        // Follows the tip of the bat where there is one, since the bat can be ahead of the body,
        // and otherwise the batsman's own position.
        const float bat = (batsman->m_BatBoneTip ? *batsman->m_BatBoneTip : batsman->Object()).Position().z;
        marker->SetLocalPosition({marker->LocalPosition().x, bat * m_Scale.y, 0});
    };
    place(m_Striker, hub->GetStriker());
    place(m_NonStriker, hub->GetNonStriker());
}
void CNewRunningControlPage::UpdateRunningBetweenWicketsHUD() {
    SetCurrentBatsmanPosition();
    for (const auto& marker : {m_Striker, m_NonStriker}) {
        if (!marker) continue;
        const Vec3 place = marker->LocalPosition();
        // With a `m_Scale.y` of 15, a bat at z = 11 gives 165, which the default bound of 160 cuts
        // to 160. `m_YBound` must not be negative, or the limits passed to `std::clamp` would be
        // reversed.
        marker->SetLocalPosition({place.x, std::clamp(place.y, -m_YBound, m_YBound), place.z});
    }
}
void CNewRunningControlPage::FixedUpdate() {
    if (m_RunningEnabled || !S::IsPlayerBatting) UpdateRunningBetweenWicketsHUD();
}

void CNewRunningControlPage::Update() {
    if (!IsFirstRunLesson()) return;
    pauseRunTutorialCounter += Time::Delta();
    // The counter has passed half a second before the clock stops, so stopping the clock cannot
    // bring this wait back.
    if (pauseRunTutorialCounter <= 0.5f) return SetRunButtonForTutorial(false);
    if (std::exchange(doOnce, false)) {
        // The clock stands still until a later frame finds `m_bBatsmanRunningStarted` set, and the
        // branch below restarts it.
        Time::SetScale(0);
        LessonCard::ShowText("TAP THE RUN BUTTON TO TAKE A CHEEKY SINGLE!", LessonCard::Face::Happy);
        LessonCard::Highlight(m_RunButton);
        SetRunButtonForTutorial(true);
    } else if (S::m_bBatsmanRunningStarted && showRunForTutorial) {
        LessonCard::Hide();
        SetCancelButtonForTutorial(false);
        SetRunButtonForTutorial(false);
        Time::SetScale(1);
        // Makes the last line of this method keep the button hidden, and stops this branch from
        // running again.
        showRunForTutorial = false;
    } else if (S::ScoreScored > 0 && std::exchange(IsRunCompletedTextPending, false)) {
        // Shown once, and only if the run is scored while the ball count is still zero, because
        // `Update` returns early after that.
        LessonCard::ShowText("ONE RUN! RUN WHILE THE BALL IS AWAY, AND BE HOME BEFORE IT COMES BACK.", LessonCard::Face::Happy);
    }
    SetRunButtonForTutorial(showRunForTutorial);
}

DESCRIBE(CNewRunningControlPage, m_RunningEnabled, m_RunButton, m_CancelRunButton, m_DiveButton, m_Striker, m_NonStriker, m_Scale,
         m_YBound, m_Pitchrbw)
DESCRIBE_ACTIONS(CNewRunningControlPage, OnRunButtonClick, OnCancelRunButtonClick, OnDiveButtonClick)
