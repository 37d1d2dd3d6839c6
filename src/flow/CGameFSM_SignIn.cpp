// Which screen comes first after signing in, and the popups that may come before it.
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Innings.h"
#include "data/CGameSettings_Preferences.h"
#include "data/CGameSettings_Progress.h"
#include "data/CGameSettings_Screens.h"
#include "flow/CGameFSM.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CGameState.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/VQ_UIManager.h"
#include "modes/NewUserIntroduction.h"
#include "platform/storage/Storage.h"
#include "presentation/CommentaryManagerEnums.h"
#include "services/PlatformServices.h"
#include "services/RemoteConfigController.h"
#include <charconv>

using enum CGameState_StateEvents;

namespace {
constexpr const char* PopupTimePattern = "dd-MM-yyyy HH:mm:ss";
// Returns 0 if the text is not a whole number.
int ParseIntOrZero(const std::string& text) {
    int number = 0;
    const auto [end, error] = std::from_chars(text.data(), text.data() + text.size(), number);
    return error == std::errc() && end == text.data() + text.size() ? number : 0;
}
} // namespace

void CGameFSM::CheckForCommentaryPopup() {
    if (!CGameSettings::m_userPlayedTutorial || NewUserIntroduction::OpenUnfinishedStage()) return;
    m_CommentaryPopupDisplayCount = stringExtensions::ToInt(Preferences::Get("commentarypopupdisplayCount", ""));
    const bool isEzro = CGameSettings::GetSelectedCommentator() == CommentaryManager_Commentator::Ezro_Quarnel;
    const auto popup =
        // the popup introduces the commentator who is not selected
        isEzro ? HINDI_COMMENTARY_INTRO_POPUP_STATE : EZRO_COMMENTARY_INTRO_POPUP_STATE;
    if (!ShowCommentaryPopup() || !GetStateByTransitionEvent(popup)) return CheckForTouchTutorialPopUp();
    TransitionTo(popup);
    UpdateCommentaryPopupDisplayConditions();
}
void CGameFSM::CheckForTouchTutorialPopUp() {
    m_TouchTutorialPopupDisplayCount = CGameSettings::GetTouchTutorialPopupDisplayCount();
    if (!ShowTouchTutorialPopup() || !GetStateByTransitionEvent(TOUCH_CONTROL_TUTORIAL_POPUP_STATE))
        return ChangeStateToMainMenu();
    TransitionTo(TOUCH_CONTROL_TUTORIAL_POPUP_STATE);
    UpdateTutorialPopupDisplayConditions();
}

bool CGameFSM::IsPopupDue(const char* count, const char* mode, const char* delay, const char* defaultCount, int shown,
                          const std::string& last) const {
    const auto& config = *RemoteConfigController::Instance;
    if (shown >= ParseIntOrZero(config.GetValue(count, defaultCount))) return false;
    const auto before = DateTime::Parse(last, PopupTimePattern);
    if (!before) return true;
    const double unit = config.GetValue(mode, "hh") == "mm" ? 60 : 3600;
    const double gone = std::nearbyint(static_cast<double>(DateTime::Local().Seconds - before->Seconds) / unit);
    return gone >= ParseIntOrZero(config.GetValue(delay, "24"));
}
bool CGameFSM::ShowTouchTutorialPopup() const {
    return !CGameSettings::m_OnLaunchTouchTutorialPopupDisplayed && !CGameSettings::IsControlsChangedFromSettings() &&
           IsPopupDue("TouchTutorialPopupDisplayCount", "TouchTutorialPopupDisplayDelayMode", "TouchTutorialPopupDisplayDelay",
                      "0", m_TouchTutorialPopupDisplayCount, CGameSettings::GetTouchControlPopupDisplayTime());
}
void CGameFSM::UpdateTutorialPopupDisplayConditions() {
    CGameSettings::SetTouchTutorialPopupDisplayCount(++m_TouchTutorialPopupDisplayCount);
    CGameSettings::m_OnLaunchTouchTutorialPopupDisplayed = true;
    CGameSettings::SetTouchControlPopupDisplayTime(DateTime::Local().Format(PopupTimePattern));
}
bool CGameFSM::ShowCommentaryPopup() const {
    return !CGameSettings::m_OnLaunchCommentaryPopupDisplayed && !CGameSettings::IsCommentaryChangedFromSettings() &&
           IsPopupDue("CommentaryPopupDisplayCount", "CommentaryPopupDisplayDelayMode", "CommentaryPopupDisplayDelay", "3",
                      m_CommentaryPopupDisplayCount, CGameSettings::GetCommentaryPopupDisplayTime());
}
void CGameFSM::UpdateCommentaryPopupDisplayConditions() {
    CGameSettings::SetCommentaryPopupDisplayCount(++m_CommentaryPopupDisplayCount);
    CGameSettings::m_OnLaunchCommentaryPopupDisplayed = true;
    CGameSettings::SetCommentaryPopupDisplayTime(DateTime::Local().Format(PopupTimePattern));
}

void CGameFSM::OnLoginComplete() {
    if (std::exchange(m_IsLoginCompleted, true) || NewUserIntroduction::OpenUnfinishedStage()) return;
    // a user with experience points has already played on another device
    if (!CGameSettings::m_userPlayedTutorial && CGameSettings::GetPlayerXp() > 0) {
        CGameSettings::SetUserPlayerTutorial(true);
        NewUserIntroduction::CompleteIntroduction();
    }
    if (CGameSettings::m_userPlayedTutorial) return ChangeStateToMainMenu();
    if (PlatformServices::Instance()->GetUserData("NewPlayerName").empty()) return DisplayUserGameNamePage();
    ChangeStateToTutorial();
}
void CGameFSM::DisplayUserGameNamePage() {
    if (CGameSettings::m_EnableUserGameNameFeature && GetStateByTransitionEvent(USER_GAME_NAME_STATE))
        TransitionTo(USER_GAME_NAME_STATE);
    else if (GetStateByTransitionEvent(NPC_TUTORIAL_START_STATE)) {
        VQ_UIManager::Instance()->HideAllpages();
        TransitionTo(NPC_TUTORIAL_START_STATE);
    } else
        ChangeStateToTutorial();
    CGameSettings::CallBiEventForCommentator();
}
void CGameFSM::ChangeStateToMainMenu() { TransitionTo(MAINMENU_STATE); }

void CGameFSM::ChangeStateToTutorial() { NewUserIntroduction::StartTutorialMatch(); }
