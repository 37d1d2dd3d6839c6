/*
 * Shows what a career match demands, and pauses the game for a pop-up. `Init` subscribes the page
 * to the ball reset, and each reset rebuilds the texts: custom goals become lines copied from a
 * template, and after the first innings the remaining runs and balls are added. A click opens the
 * panel, and a second click, a timer or a change of camera closes it. `DeInit` takes back the
 * subscriptions.
 */
#include "modes/CareerGoal.h"
#include "data/BallEnums.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSM.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/NumberAndNoun.h"
#include "match/CGameModuleHandler.h"
#include "modes/CheckCondition.h"
#include "modes/LiveOpsChallengeManager.h"
#include "modes/SkillMatchConfig.h"
#include "officials/CCameraFSM.h"
#include "officials/CCameraModuleHandler.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "scoring/CMatchScoreManager.h"

namespace S = CGameSettings;

void CCareerModeDynamicGoal::Init() {
    VQ_UIPage::Init();
    const auto hub = CGameModuleHandler::Instance();
    if (!hub) return;
    // Drops the subscription of an earlier `Init`, or the handler would run twice for each ball.
    hub->OnBallResetDone.Remove(BallResetSubscription);
    BallResetSubscription = hub->OnBallResetDone.Add(this, [this] { OnBallResetDone(); });
    // This is a single handler, not a list: assigning it replaces the one before. It holds its own
    // reference to the page and tests it, because the camera may change after the page is gone.
    if (const auto cameras = hub->CameraModuleHandler())
        cameras->OnCameraStateChange = [self = Ref(this)](CCameraState_StateEvents view) {
            if (self && std::ranges::find(self->m_CameraStatesForGoalDisplay, view) == self->m_CameraStatesForGoalDisplay.end())
                self->HideGoal();
        };
    // Only fills in the texts: the panel stays closed until the user opens it, because the score display shows the target, too.
    OnBallResetDone();
}
void CCareerModeDynamicGoal::DeInit() {
    HideGoal();
    if (const auto hub = CGameModuleHandler::Instance()) {
        hub->OnBallResetDone.Remove(std::exchange(BallResetSubscription, 0));
        if (const auto cameras = hub->CameraModuleHandler()) cameras->OnCameraStateChange = nullptr;
    }
    VQ_UIPage::DeInit();
}
void CCareerModeDynamicGoal::HideGoal() {
    // A timer left over from an earlier opening would close the panel too soon: opened at 0,
    // closed at 3 and opened again at 3.5, it would close at 4 and not at 7.5.
    CancelInvoke(&CCareerModeDynamicGoal::HideGoal);
    if (m_GoalPanel) m_GoalPanel->SetActive(false);
}
void CCareerModeDynamicGoal::OnClickShow() {
    // Without a panel, or with an open one, the click ends in `HideGoal`.
    if (!m_GoalPanel || m_GoalPanel->IsActive()) return HideGoal();
    m_GoalPanel->SetActive(true);
    CancelInvoke(&CCareerModeDynamicGoal::HideGoal);
    Invoke(&CCareerModeDynamicGoal::HideGoal, 4);
}
void CCareerModeDynamicGoal::OnBallResetDone() {
    // Must come first, or the custom goals would pile up with every ball.
    Clear();
    const auto series = CGameFSM::S_FSM->m_CurrentLiveOpsChallengeManager;
    // Comes before the return for the first innings, so custom goals are shown in both.
    if (series && series->m_HasCustomGoal && series->m_SkillMatchConfig) {
        std::vector<std::string> goals;
        for (const auto& goal : series->m_SkillMatchConfig->GetCustomTargetConditionList()) goals.push_back(goal->GetGoalText());
        SetCustomGoalText(goals);
    }
    const bool isFirst = S::ECurrentInning == S::EMatchInnings::FirstInning;
    if (m_TxtGoal) m_TxtGoal->Object().SetActive(!isFirst);
    if (isFirst) return;
    const auto& score = *CGameFSM::S_FSM->MatchScoreManager;
    m_CurrentScore = score.GetTotalScore();
    m_TargetScore = score.GetTargetScore();
    // One run more than the difference: a target score of 150 and a current score of 120 leave 31
    // runs.
    m_RemainingScore = m_TargetScore - m_CurrentScore + 1;
    m_RemainingBalls = S::MaxBallToLoopAGame - score.GetTotalBalls();
    if (m_TxtGoal)
        m_TxtGoal->Text =
            CUtilities::ToUpper((S::IsPlayerBatting ? "Score " : "Defend ") + NumberAndNoun(m_RemainingScore, "run") + " in " +
                                NumberAndNoun(m_RemainingBalls, "ball"));
}
void CCareerModeDynamicGoal::SetCustomGoalText(const std::vector<std::string>& texts) {
    if (!m_TxtGoalTemplate) return;
    for (const auto& text : texts) {
        const auto line = Instantiate(*m_TxtGoalTemplate, m_Content);
        // The copy is switched on here, so the template itself can stay inactive.
        line->SetActive(true);
        if (const auto label = line->Get<Label>()) label->Text = CUtilities::ToUpper(text);
        m_TxtGoalList.push_back(line);
    }
}
void CCareerModeDynamicGoal::Clear() {
    // The list is emptied before its lines are destroyed, so no destroyed line can be found in it.
    for (const auto& line : std::exchange(m_TxtGoalList, {}))
        if (line) Destroy(line);
}

void CCareerModePopUp::Awake() {
    // Deactivating the object leads to `OnDisable`, which lets time run again.
    if (ok) ok->Clicked.Add(this, [this] { Object().SetActive(false); });
}
void CCareerModePopUp::OnEnable() { Time::SetScale(0); }
void CCareerModePopUp::OnDisable() { Time::SetScale(1); }

DESCRIBE(CCareerModeDynamicGoal, m_PageId, m_TxtGoal, m_TxtGoalTemplate, m_Content, m_GoalPanel, m_CameraStatesForGoalDisplay)
DESCRIBE_ACTIONS(CCareerModeDynamicGoal, OnClickShow)
DESCRIBE(CCareerModePopUp, ok)
