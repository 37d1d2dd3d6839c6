#include "liveops/AcademyPages.h"
#include "data/CGameSettings_Preferences.h"
#include "data/DataManager.h"
#include "economy/CAdsController.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeEnums.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "liveops/SeriesOutcomes.h"
#include "liveops/ZRTAcademyManager.h"
#include "match_screens/MatchPages.h"
#include "menus/SquadPages.h"
#include "platform/core/Describe.h"
#include "platform/core/Scenes.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "platform/services/Service.h"
#include "platform/services/Services.h"
#include "presentation/MenuSounds.h"
#include "services/GenericAnalyticsEvents.h"

using MatchPages::Show, MatchPages::WriteText;
namespace S = CGameSettings;

namespace {
constexpr std::ptrdiff_t MaxTaskButtonsPerRow = 5;
Ref<ZRTAcademyManager> Academy() { return FindOnlyOneInScenes<ZRTAcademyManager>(); }
std::shared_ptr<QWTeamData> FindTeam(int id) { return DataManager::Instance()->GetTeamDataByID(id, S::TeamIdMode::DefaultMode); }
std::string NameOfTeam(int id) {
    const auto team = FindTeam(id);
    return team ? CUtilities::ToUpper(team->ScoreboardName) : "";
}

std::vector<Ref<CZRTAcademyTaskButton>> CreateTaskButtons(const SkillMatchList& tasks, const Ref<SceneObject>& holder,
                                                          const Ref<SceneObject>& original) {
    SquadPages::DestroyChildren(holder);
    std::vector<Ref<CZRTAcademyTaskButton>> buttons;
    for (const auto& task : tasks) {
        if (std::ssize(buttons) == MaxTaskButtonsPerRow) {
            DebugUtils::Error("Can not add more task as there is 5 task limit.");
            break;
        }
        const auto object = MatchPages::AddRow(original, holder);
        object->Name = "Task" + std::to_string(buttons.size() + 1);
        buttons.push_back(object->Get<CZRTAcademyTaskButton>());
        buttons.back()->SetData(task->MatchId);
    }
    return buttons;
}
std::shared_ptr<SkillMatchData> LastUnlockedTask(const SkillMatchList& tasks) {
    std::shared_ptr<SkillMatchData> furthest;
    for (const auto& task : tasks)
        if (Academy()->IsTaskUnlocked(task->MatchId)) furthest = task;
    return furthest;
}
} // namespace

// --- The page for choosing a season

void CZRTAcademySeasonSelectionPage::Init() {
    CSeasonSelectionPage::Init();
    const auto& seasons = Academy()->m_SeasonData;
    CheckForNewSeason(seasons);
    SetSeasons(seasons);
}
void CZRTAcademySeasonSelectionPage::CheckForNewSeason(const std::vector<SeasonDataInfo>& seasons) {
    if (S::ZRTAcademyLastSeasonCount() != std::ssize(seasons) && !seasons.empty()) {
        S::SetZRTAcademySeenSeasonCount(static_cast<int>(seasons.size()));
        S::SetZRTAcademyLastPlayedSeason(seasons.back().SeasonId);
    }
    lastPlayedSeason = S::ZRTAcademyLastPlayedSeason();
}
void CZRTAcademySeasonSelectionPage::OnSeasonButtonClicked(const SeasonDataInfo& season) {
    std::string matches;
    if (!LoadSeason(season, CGameFSM_EGameMode::ZRTAcademy, matches)) return;
    Academy()->InitializeSeasonMatchData(season, matches);
    HighlightSeasonButton(season.SeasonId);
    HidePanel([] { CGameFSM::S_FSM->OnAcademySeasonButtonClicked(); });
}

// --- The page with the challenges of a season

void CZRTAcademySeletionState::OnEnter() {
    VQ_UIManager::Instance()->HidePage(VQ_UIPage_EUIPageId::Loading_PAGE);
    SetCurrentMode(CGameFSM_EGameMode::ZRTAcademy); // the way back to the seasons has ended the series
    CPageState::OnEnter();
}

void CZRTAcademyTaskButton::SetData(const std::string& matchId) {
    m_MatchIdLinked = matchId;
    const auto academy = Academy();
    const bool isOpen = academy->IsTaskUnlocked(matchId), isWon = academy->IsTaskCompleted(matchId);
    WriteText(buttonIndexText,
              isOpen && !isWon ? std::to_string(academy->GetKeyIndexFromMatchId(matchId, EMatchIdKeyParam::Task) + 1) : "");
    Show(m_Lock, !isOpen);
    Show(m_Done, isWon);
}
void CZRTAcademyTaskButton::SetSelected(bool isSelected) { Show(m_Selected, isSelected); }
void CZRTAcademyTaskButton::OnClick() {
    if (const auto chosen = OnChosen) chosen();
}

void CZRTAcademyChallengeCell::SetData(const std::string& seasonKey, const std::string& challengeKey) {
    key = challengeKey;
    const auto academy = Academy();
    const auto& tasks = academy->TasksOf(seasonKey, key);
    const bool isOpen = academy->IsChallengeUnlocked(seasonKey, key);
    WriteText(challengeName, tasks.empty() ? "" : CUtilities::ToUpper(tasks.front()->MatchTitle));
    Show(m_dataObj, isOpen);
    Show(m_lockedObj, !isOpen);
    if (const auto button = Object().Get<Button>()) button->IsUsable = isOpen;
    if (!isOpen) return;
    CreateTaskButtons(tasks, m_Tasks, m_TaskTemplate);
    const auto now = LastUnlockedTask(tasks);
    if (!now) return;
    WriteText(taskDescription,
              academy->IsChallengeCompleted(seasonKey, key) ? "ALL TASKS WON" : CUtilities::ToUpper(now->MatchCustomObjectives));
    WriteText(m_UserTeamName, NameOfTeam(now->UserTeamId));
    WriteText(m_OpponentTeamName, NameOfTeam(now->OpponentTeamId));
    MatchPages::ShowFlag(m_UserTeamIcon, now->UserTeamId);
    MatchPages::ShowFlag(m_OpponentTeamIcon, now->OpponentTeamId);
}
void CZRTAcademyChallengeCell::SetSelected(bool isSelected) { Show(m_Selected, isSelected); }
void CZRTAcademyChallengeCell::OnClick() {
    if (const auto chosen = OnChosen) chosen();
}

void CZRTAcademyMenuPage::Init() {
    VQ_UIPage::Init();
    if (!HasUserComeBack()) m_challengeConfirmationPopup->Close();
    SquadPages::DestroyChildren(m_challengePanelContainerTransform);
    challengeCellList.clear();
    if (!Academy() || !Academy()->m_CurrentSeason) return;
    WriteText(m_Heading, "ACADEMY | " + CUtilities::ToUpper(Academy()->m_CurrentSeason->SeasonName));
    CreateChallengePanel();
    if (!m_challengeConfirmationPopup->IsOpen()) return;
    const auto open = Academy()->GetKeyFromMatchId(Academy()->s_CurrentSelectedMatchId, EMatchIdKeyParam::Challenge);
    for (const auto& cell : challengeCellList) cell->SetSelected(cell->key == open);
}
void CZRTAcademyMenuPage::CreateChallengePanel() {
    const std::string season = Academy()->m_CurrentSeason->SeasonId;
    for (int k = 0; k < Academy()->GetTotalChallengesInSeason(season); ++k) {
        const auto cell = MatchPages::AddRow<CZRTAcademyChallengeCell>(m_CellTemplate, m_challengePanelContainerTransform);
        cell->Object().Name = "c" + std::to_string(k);
        cell->SetData(season, cell->Object().Name);
        cell->OnChosen = [this, key = cell->key] {
            MenuSounds::PlayClick();
            OnChallengeButtonClick(key);
        };
        challengeCellList.push_back(cell);
    }
}
void CZRTAcademyMenuPage::OnChallengeButtonClick(const std::string& key) {
    for (const auto& cell : challengeCellList) cell->SetSelected(cell->key == key);
    m_challengeConfirmationPopup->SetDetails(Academy()->m_CurrentSeason->SeasonId, key);
    m_challengeConfirmationPopup->ShowPanel();
}
void CZRTAcademyMenuPage::OnClickPlayConfirmationPopup() {
    MenuSounds::PlayClick();
    const auto academy = Academy();
    const std::string match = academy->s_CurrentSelectedMatchId;
    academy->DeductBetAmountForSelectedMatchEntry(match, [academy, match] {
        if (!academy || !academy->m_CurrentSeason) return;
        S::SetZRTAcademyLastPlayedSeason(academy->m_CurrentSeason->SeasonId);
        academy->m_CurrentMatchId = match;
        academy->ReportTask("c_academy_challenge_start", true);
        academy->StartMatch();
    });
}
void CZRTAcademyMenuPage::OnClickWatchAdConfirmationPopup() {
    MenuSounds::PlayClick();
    if (!Service<Adverts>().IsReady(Advert::Rewarded)) return Adwatched(true); // the replay is free if no advert is available
    CAdsController::Instance->ShowRewardedVideoAd(m_AcademyChallengeAdId,
                                                  [self = Ref<CZRTAcademyMenuPage>(this)](bool isWatched) {
                                                      if (self) self->Adwatched(isWatched);
                                                  });
}
void CZRTAcademyMenuPage::Adwatched(bool isWatched) {
    if (!isWatched) return;
    Academy()->m_CurrentMatchId = Academy()->s_CurrentSelectedMatchId;
    if (Service<Adverts>().IsReady(Advert::Rewarded))
        GenericAnalyticsEvents::rewardAdsEvent("c_reward_ad", "academy_challenge", m_AcademyChallengeAdId);
    Academy()->StartMatch();
}
void CZRTAcademyMenuPage::OnClickCloseConfirmationPopup() {
    MenuSounds::PlayClick();
    m_challengeConfirmationPopup->HidePanel();
    for (const auto& cell : challengeCellList) cell->SetSelected(false);
}

// --- The panel with the tasks of a challenge

void CZRTAcademyConfirmationPage::SetDetails(const std::string& seasonKey, const std::string& challengeKey) {
    const auto& tasks = Academy()->TasksOf(seasonKey, challengeKey);
    taskButtons = CreateTaskButtons(tasks, m_Tasks, m_TaskTemplate);
    for (const auto& button : taskButtons)
        button->OnChosen = [this, match = button->m_MatchIdLinked] {
            MenuSounds::PlayClick();
            OnClickOfTask(match);
        };
    if (const auto now = LastUnlockedTask(tasks)) OnClickOfTask(now->MatchId);
}
void CZRTAcademyConfirmationPage::OnClickOfTask(const std::string& matchId) {
    const auto academy = Academy();
    const auto match = academy->FindMatch(matchId);
    if (!match) return;
    academy->s_CurrentSelectedMatchId = matchId;
    for (const auto& button : taskButtons) button->SetSelected(button->m_MatchIdLinked == matchId);
    WriteText(m_TaskCounterDescription, "TASK " +
                                            std::to_string(academy->GetKeyIndexFromMatchId(matchId, EMatchIdKeyParam::Task) + 1) +
                                            "/" + std::to_string(taskButtons.size()));
    const bool isOpen = academy->IsTaskUnlocked(matchId), isWon = academy->IsTaskCompleted(matchId);
    Show(playButton, isOpen && !isWon);
    Show(watchAdButton, isWon);
    Show(m_AdvertSign, Service<Adverts>().IsReady(Advert::Rewarded));
    Show(lockedButton, !isOpen);
    Show(feesPanel, !isWon);
    SetData(*match);
}
void CZRTAcademyConfirmationPage::SetData(const SkillMatchData& match) {
    WriteText(m_Title, CUtilities::ToUpper(match.MatchTitle));
    WriteText(m_Story, match.MatchDescription);
    WriteText(m_TaskDescription, match.MatchCustomObjectives);
    WriteText(rewardsValue, match.SoftCurrencyReward.value_or(0));
    WriteText(costValue, Academy()->IsEntryFeePaid(match.MatchId) ? "PAID"
                         : match.SoftCurrencyBet.value_or(0) > 0  ? std::to_string(*match.SoftCurrencyBet)
                                                                  : "FREE");
    const bool bats = match.Inning && match.IsUserBatting();
    const int side = bats ? match.UserTeamId : match.OpponentTeamId;
    const auto team = FindTeam(side);
    MatchPages::ShowFlag(m_BattingTeamIcon, side);
    WriteText(m_BattingTeamName, team ? CUtilities::ToUpper(team->Name) + (bats ? " (YOU)" : "") : "");
    const int runs = (bats ? match.UserScore : match.OpponentScore).value_or(0);
    const int wickets = (bats ? match.UserWickets : match.OpponentWickets).value_or(0);
    WriteText(m_RunWicketText, std::to_string(runs) + "/" + std::to_string(wickets));
    WriteText(m_OversText, std::to_string((bats ? match.OversFacedByUser : match.OversFacedByOpponent).value_or(0)) + " OF " +
                               std::to_string(match.TotalOvers) + " OVERS");
}
void CZRTAcademyConfirmationPage::Close() {
    CancelTweens(m_Panel);
    Show(m_Panel, false);
    Show(bgCloseButton, false);
}
void CZRTAcademyConfirmationPage::Slide(bool isIn) {
    const auto panel = m_Panel ? m_Panel->Get<Rectangle>() : Ref<Rectangle>();
    if (!panel) return;
    const float away = panel->Extent().x + 40;
    CancelTweens(m_Panel);
    Show(m_Panel, true);
    Show(bgCloseButton, isIn);
    panel->Place.x = isIn ? away : 0;
    TweenValue<float>(m_Panel, isIn ? away : 0, isIn ? 0 : away, m_AnimationDuration, [panel](float x) {
        if (panel) panel->Place.x = x;
    }).Then([self = Ref<CZRTAcademyConfirmationPage>(this), isIn] {
        if (self && !isIn) self->Close();
    });
}

DESCRIBE_PAGE_STATE(CZRTAcademySeasonSelectionState, ZRT_ACADEMY_SEASON_SELECTION_STATE, ZRT_ACADEMY_SEASON_SELECTION_PAGE)
DESCRIBE_PAGE_STATE(CZRTAcademySeletionState, ZRT_ACADEMY_SELECTION_STATE, ZRT_ACADEMY_SELECTION_PAGE)
DESCRIBE(CZRTAcademySeasonSelectionPage)
DESCRIBE(CZRTAcademyTaskButton, buttonIndexText, m_Lock, m_Done, m_Selected)
DESCRIBE(CZRTAcademyChallengeCell, challengeName, taskDescription, m_UserTeamName, m_OpponentTeamName, m_UserTeamIcon,
         m_OpponentTeamIcon, m_dataObj, m_lockedObj, m_Selected, m_Tasks, m_TaskTemplate)
DESCRIBE(CZRTAcademyConfirmationPage, m_Title, m_Story, m_TaskCounterDescription, m_TaskDescription, m_BattingTeamName,
         m_RunWicketText, m_OversText, rewardsValue, costValue, m_BattingTeamIcon, m_Panel, m_Tasks, m_TaskTemplate, feesPanel,
         watchAdButton, playButton, lockedButton, m_AdvertSign, bgCloseButton, m_AnimationDuration)
DESCRIBE(CZRTAcademyMenuPage, m_challengePanelContainerTransform, m_CellTemplate, m_Heading, m_challengeConfirmationPopup)
DESCRIBE_ACTIONS(CZRTAcademyTaskButton, OnClick)
DESCRIBE_ACTIONS(CZRTAcademyChallengeCell, OnClick)
DESCRIBE_ACTIONS(CZRTAcademyMenuPage, OnClickPlayConfirmationPopup, OnClickWatchAdConfirmationPopup,
                 OnClickCloseConfirmationPopup)
