/*
 * Builds the career map and keeps its selection in step with the user's progress. `Init` creates
 * the chapter buttons once and then clicks the active chapter in code. That click fills the pool
 * of step buttons, `RefreshHUD` sets their locks, and `InitSelectedMatch` ends in `Select`, which
 * writes the texts and stores the step in the career manager. Clicks of the user enter the same
 * path, at the chapter or at the step. `OnClickPlay` then runs the action that the manager holds.
 */
#include "modes/CareerMap.h"
#include "data/SerializedSave.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "foundation/CDebugSettings.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/GameModes.h"
#include "foundation/ModeInfo.h"
#include "foundation/VQ_UIManager.h"
#include "match_screens/MatchPages.h"
#include "modes/CCareerModeManager.h"
#include "modes/TutorialManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "presentation/MenuSounds.h"

using MatchPages::Show, MatchPages::WriteText;
namespace {
CCareerModeManager& Manager() { return *CCareerModeManager::Instance; }
// Opens the locks of all chapters and steps, but marks none as done: that depends on the progress
// alone.
bool AreAllStepsUnlocked() { return CDebugSettings::IsOn(&CDebugSettings::m_UnlockAllChapterAndMatches); }
} // namespace

void CCareerModeSelectionState::OnEnter() {
    VQ_UIManager::Instance()->HideAllpages();
    // The mode is set before the base class enters, so code that runs there already sees career
    // mode.
    SetCurrentMode(CGameFSM::EGameMode::CareerMode);
    CPageState::OnEnter();
}

void CChapter::SetLocked(bool isLocked) {
    m_IsLocked = isLocked;
    Show(m_Lock, isLocked);
}
void CChapter::SetSelected(bool isSelected) {
    Show(m_Highlighter, isSelected);
    if (m_Title) m_Title->Weight = isSelected ? Weight::Black : Weight::Medium;
}
void CChapter::OnClick() {
    // A locked chapter is still displayed, so the user can look ahead, but it is not stored as the
    // selected one.
    if (!m_IsLocked) Manager().m_SelectedMatch.m_Chapter = m_Id;
    Object().InParents<CCareerModeSelection>()->DisplayMatchesOf(m_Id);
}

void CMatch::SetData(int chapter, int match, const Node& node) {
    Object().SetActive(true);
    // Indices count from 0 and names from 1: chapter 0, match 2 becomes "C1M3".
    Object().Name = "C" + std::to_string(chapter + 1) + "M" + std::to_string(match + 1);
    m_MyInformation = {chapter, match, node.m_Title, node.m_ObjectiveDescription};
    WriteText(m_Title, node.m_Title);
    WriteText(m_Number, std::to_string(match + 1));
    const auto& icons = Object().InParents<CCareerModeSelection>()->m_MatchTypeIcons;
    // The type's value is the index of its icon, except that a skill match in which the user bowls
    // takes icon 4.
    const size_t icon =
        node.m_MatchType == NodeType::SkillMatch && !node.m_IsUserBatting ? 4 : static_cast<size_t>(node.m_MatchType);
    if (m_MatchIcon && icon < icons.size()) m_MatchIcon->Shown = icons[icon];
}
void CMatch::SetLocked(bool isLocked, bool isDone) {
    m_IsLocked = isLocked;
    Show(m_Lock, isLocked);
    Show(m_Done, isDone);
    // The full value has to be set again on unlocking, because the button is reused for other
    // steps.
    if (m_MatchIcon) m_MatchIcon->Tint.A = isLocked ? 0.35f : 1;
}
void CMatch::SetSelected(bool isSelected) { Show(m_Highlighter, isSelected); }
void CMatch::OnClick() { Object().InParents<CCareerModeSelection>()->Select(*this); }

void CCareerModeSelection::Init() {
    VQ_UIPage::Init();
    // A later `Init` keeps the buttons and only selects again.
    if (m_AllChapters.empty()) {
        auto& chapters = Manager().m_ChaptersConfig->m_Chapters;
        for (size_t i = 0; i < chapters.size(); ++i) {
            // A chapter's id is its position in the configuration, which `SetSelected` and the
            // progress queries then rely on.
            chapters[i].m_Id = static_cast<int>(i);
            const auto button = Instantiate(*m_ChapterPrefab, m_ChapterContent)->Get<CChapter>();
            button->m_Id = chapters[i].m_Id;
            WriteText(button->m_Title, CUtilities::ToUpper(chapters[i].m_Name));
            button->Object().Name = "Chapter" + std::to_string(i + 1);
            button->Object().SetActive(true);
            m_AllChapters.push_back(button);
        }
    }
    // Needs the chapter buttons from above, since it clicks one of them.
    InitSelectedChapter();
    for (const char* step :
         {"HostOn1stCareerModeOpen", "CareerMode1stMatchClick", "1stmatchClickPlayButton", "CareerMode2ndMatchClick",
          "ClickOnStoreForSuperStarpack", "GotoMainMenuAfterrSuperStarPackPurchase"})
        TutorialManager::StartTutorialStepIfCurrent(step);
}
void CCareerModeSelection::InitSelectedChapter() {
    if (m_AllChapters.empty()) return;
    const int wanted = CCareerModeManager::ActiveChapterIndex();
    // Goes through `OnClick`, so opening the page and clicking a chapter have the same effect.
    // With three chapters, index 2 is the last valid one, and index 3 is logged as an error and
    // opens the last chapter.
    if (wanted >= 0 && wanted < std::ssize(m_AllChapters)) return m_AllChapters[static_cast<size_t>(wanted)]->OnClick();
    DebugUtils::Error("ERROR: the career has no chapter " + std::to_string(wanted));
    m_AllChapters.back()->OnClick();
}
void CCareerModeSelection::InitSelectedMatch() {
    const int wanted = CCareerModeManager::ActiveStepIndex();
    std::vector<Ref<CMatch>> shown;
    // The active buttons are the first ones of the pool, so a position in `shown` is also the
    // number of the step.
    for (const auto& match : m_MatchesPool)
        if (match->Object().IsActive()) shown.push_back(match);
    if (shown.empty()) return;
    // A chapter opens with its newest unlocked step, unless it contains the step that the user played last.
    const auto newest = std::ranges::find_if(shown.rbegin(), shown.rend(), [](const auto& match) { return !match->m_IsLocked; });
    // With five steps of which 0 to 2 are unlocked, the search from the end finds step 2. If all
    // are locked, the first is selected, so that the page still describes something.
    if (ShownChapterIndex == CCareerModeManager::ActiveChapterIndex() && wanted >= 0 && wanted < std::ssize(shown))
        Select(*shown[static_cast<size_t>(wanted)]);
    else
        Select(newest == shown.rend() ? *shown.front() : **newest);
}
void CCareerModeSelection::RefreshHUD() {
    const auto& progress = Manager().GetProgressData();
    for (const auto& chapter : m_AllChapters) chapter->SetLocked(!AreAllStepsUnlocked() && !progress.IsUnlocked(chapter->m_Id));
    for (const auto& match : m_MatchesPool) {
        const auto [chapter, step] = std::pair(match->m_MyInformation.m_Chapter, match->m_MyInformation.m_Match);
        // A step is done when the next one is unlocked. The last step has no next one in its
        // chapter, so the following chapter counts instead: of five steps, step 4 is done once
        // that chapter is unlocked.
        const bool isDone = progress.IsUnlocked(chapter, step + 1) || progress.IsUnlocked(chapter + 1);
        match->SetLocked(!AreAllStepsUnlocked() && !progress.IsUnlocked(chapter, step), isDone);
    }
}
void CCareerModeSelection::DisplayMatchesOf(int chapter) {
    // Set before `InitSelectedMatch`, which compares it with the active chapter.
    ShownChapterIndex = chapter;
    const auto& nodes = Manager().m_ChaptersConfig->GetChapter(chapter).m_Nodes;
    // The pool only grows: with 5 buttons, a chapter of 7 steps adds 2, and a later chapter of 4
    // leaves 3 inactive.
    while (m_MatchesPool.size() < nodes.size())
        m_MatchesPool.push_back(Instantiate(*m_MatchPrefab, m_MatchContent)->Get<CMatch>());
    // Switches all buttons off, and `SetData` switches on those that this chapter needs.
    for (const auto& match : m_MatchesPool) match->Object().SetActive(false);
    for (size_t i = 0; i < nodes.size(); ++i) m_MatchesPool[i]->SetData(chapter, static_cast<int>(i), nodes[i]);
    // The order matters: the locks are looked up with the chapter and step that `SetData` stored,
    // and `InitSelectedMatch` reads the locks.
    RefreshHUD();
    for (const auto& button : m_AllChapters) button->SetSelected(button->m_Id == chapter);
    InitSelectedMatch();
}
void CCareerModeSelection::Select(CMatch& match) {
    auto& career = Manager();
    const Node& node = career.m_ChaptersConfig->GetNodeFromChapter(match.m_MyInformation);
    // Compares addresses, so exactly the given button is highlighted and all others lose their
    // highlight.
    for (const auto& other : m_MatchesPool) other->SetSelected(other == &match);
    WriteText(m_Title, node.m_Title);
    WriteText(m_TitleDescription, node.m_TitleDescription);
    WriteText(m_ObjectiveDescription, CUtilities::ToUpper(node.m_ObjectiveDescription));
    // Reads the mark that `SetLocked` has set, so `RefreshHUD` has to run before a selection.
    const bool isDone = match.m_Done && match.m_Done->IsActive();
    WriteText(m_RewardDescription,
              isDone ? "Won already. Play it again whenever you like" : career.RewardText(match.m_MyInformation));
    SetPlayButtonStatus(!match.m_IsLocked);
    // A locked step can be read about, but the manager keeps its earlier selection and the play
    // button is disabled.
    if (match.m_IsLocked) return;
    career.m_SelectedMatch = match.m_MyInformation;
    // Asked after the selection is stored, because `MatchSaveFileName` is given no step. A saved
    // match replaces the reward text written above.
    if (SerializedSave::FileExist(career.MatchSaveFileName()))
        WriteText(m_RewardDescription, "Your match waits where you left it");
    // The two tutorial steps below belong to the first two matches of the first chapter.
    if (match.m_MyInformation.m_Chapter != 0) return;
    if (match.m_MyInformation.m_Match == 0 && TutorialManager::CompleteStepIfCurrent("CareerMode1stMatchClick"))
        TutorialManager::Instance->StartTutorial();
    if (match.m_MyInformation.m_Match == 1) TutorialManager::CompleteStepIfCurrent("CareerMode2ndMatchClick");
}
void CCareerModeSelection::SetPlayButtonStatus(bool isEnabled) {
    if (m_PlayCareerMode) m_PlayCareerMode->IsUsable = isEnabled;
}
void CCareerModeSelection::OnClickPlay() {
    // Without an action the button does nothing. The action is copied first, so it may replace the
    // manager's own while it runs.
    if (const auto play = Manager().a_PlayMatch) play();
}
void CCareerModeSelection::OnBackButtonClick() {
    for (const char* step : {"CareerModeHighlightbackButton", "GotoMainMenuAfterrSuperStarPackPurchase"})
        TutorialManager::CompleteStepIfCurrent(step);
    MenuSounds::PlayClick();
    CGameFSM::S_FSM->ChangeStateToMainMenu();
}
void CCareerModeSelection::OnSpeechBubbleClick() {
    // Stops at the first step that was completed. Otherwise one click could also complete a later
    // step of this list that has just become current.
    for (const char* step : {"HostOn1stCareerModeOpen", "HostToBuildTeamMsg1", "HostToBuildTeamMsg2"})
        if (TutorialManager::CompleteStepIfCurrent(step)) return TutorialManager::Instance->StartTutorial();
}
void CCareerModeSelection::OnClickOkForStoreTutorial() {
    if (!TutorialManager::Instance || TutorialManager::Instance->IsTutorialComplete()) return;
    // No step is named here, unlike in the other handlers, so the check above only makes sure that
    // the tutorial is still running.
    TutorialManager::Instance->OnTutoriaStepComplete();
    TutorialManager::Instance->StartTutorial();
}

DESCRIBE_PAGE_STATE(CCareerModeSelectionState, CAREER_MODE_STATE, CAREER_MODE_SELECTION_PAGE)
DESCRIBE(CChapter, m_Button, m_Title, m_Lock, m_Highlighter)
DESCRIBE_ACTIONS(CChapter, OnClick)
DESCRIBE(CMatch, m_Button, m_MatchIcon, m_Title, m_Number, m_Lock, m_Highlighter, m_Done)
DESCRIBE_ACTIONS(CMatch, OnClick)
DESCRIBE(CCareerModeSelection, m_PageId, m_PlayCareerMode, m_ChapterPrefab, m_ChapterContent, m_MatchPrefab, m_MatchContent,
         m_Title, m_TitleDescription, m_ObjectiveDescription, m_RewardDescription, m_MatchTypeIcons)
DESCRIBE_ACTIONS(CCareerModeSelection, OnClickPlay, OnBackButtonClick, OnSpeechBubbleClick, OnClickOkForStoreTutorial)
