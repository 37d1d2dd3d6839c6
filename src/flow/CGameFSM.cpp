// The game's state machine: its states, such as the main menu and the toss, and the transitions between them.
#include "flow/CGameFSM.h"
#include "data/CGameSettings_Innings.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CLoadingState.h"
#include "foundation/CGameManager.h"
#include "foundation/CState.h"
#include "foundation/CUIPage.h"
#include "foundation/CUtility.h"
#include "foundation/CurrentGameStatus.h"
#include "foundation/ModeInfo.h"
#include "foundation/UIManager.h"
#include "foundation/VQ_UIPage.h"
#include "loading/AssetBundleManager.h"
#include "match/CGameModuleHandler.h"
#include "menus/UserProfileManager.h"
#include "modes/SuperOverManager.h"
#include "officials/CCameraModuleHandler.h"
#include "officials/CFadeEffect.h"
#include "platform/application/Application.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/Commentary.h"
#include "presentation/Crowd.h"
#include "presentation/MenuSounds.h"
#include "scoring/CMatchScoreManager.h"
#include <fmt/format.h>

using enum CGameState_StateEvents;

Ref<CGameFSM> CGameFSM::S_FSM;
std::map<CGameFSM::StateEvents, Ref<CGameState>> CGameFSM::m_DictGameStates;
std::vector<Ref<CGameState>> CGameFSM::m_lstGameStates;
Ref<CGameState> CGameFSM::PreviousState;

// States and pages declare these functions without including `CGameFSM`, so they are defined here.
Ref<CGameFSM> CState::GameFSM() const { return CGameFSM::S_FSM; }
Ref<CGameFSM> CUIPage::GameFSM() const { return CGameFSM::S_FSM; }
Ref<CGameFSM> VQ_UIPage::GameFSM() const { return CGameFSM::S_FSM; }
void CUIPage::DownloadingComplete() {
    if (const auto call = callBack) call(*this);
    if (CGameFSM::S_FSM) CGameFSM::S_FSM->OnUIPageLoaded(*this);
}

Ref<CGameManager> CGameFSM::GameManager() { return CGameManager::S_GameManager; }
Ref<CGameModuleHandler> CGameFSM::ModuleHandler() { return CGameModuleHandler::m_ModuleHandler; }

void CGameFSM::AddState(Ref<CGameState> a_state) {
    std::erase_if(m_lstGameStates, [](const auto& state) { return !state; });
    if (a_state) m_lstGameStates.push_back(a_state);
}
void CGameFSM::AddTransition(Ref<CGameState> a_state, StateEvents a_event) {
    QB::CUtility::NullAssert(a_state, "Provided state for adding transition is null for FSM: '" + Object().Name + "'");
    QB::CUtility::Assert(m_DictGameStates.emplace(a_event, a_state).second,
                         "Two states under the id '" + NameOf(a_event) + "' in FSM: '" + Object().Name + "'");
    a_state->m_stateEvent = a_event;
}

namespace {
bool IsOneOf(const Ref<CGameState>& state, std::initializer_list<CGameState_StateEvents> ids) {
    return state && std::ranges::find(ids, state->m_stateEvent) != ids.end();
}
// Settings and store can open above a match or a search, which goes on meanwhile, and above each other.
Ref<CGameState> StateBehindMenus(Ref<CGameState> state) {
    for (int menus = 0; menus < 2 && IsOneOf(state, {SETTINGS_STATE, STORE_PAGE}); ++menus) state = state->m_lastState;
    return state;
}
// Whether the user is at a ground, from the toss until he has left the match.
bool IsAtGround(Ref<CGameState> state) {
    state = StateBehindMenus(state);
    if (const auto loading = state.As<CLoadingState>())
        state = CGameFSM::S_FSM->GetStateByTransitionEvent(loading->m_NextStateEvent);
    return IsOneOf(state, {TOSS_STATE, TUTORIAL_STATE, CUSTOM_SUPER_OVER_SCORECARD_STATE, FIRST_INNING_ENTRY_STATE,
                           SECOND_INNING_ENTRY_STATE, THIRD_INNING_ENTRY_STATE, FOURTH_INNING_ENTRY_STATE, DAY_ENTRY_STATE,
                           GAMEPLAY_STATE, SCORECARD_STATE, NETS_GAMEPLEY_STATE});
}
// Begins what belongs to the place where the user is now, and ends everything else. So it does not matter on which way he came.
void AdaptToPlace(const Ref<CGameState>& state) {
    const bool isAtGround = IsAtGround(state);
    // nobody touches the screen during a search, and if it went dark, this device would leave the room
    const bool isSearching = IsOneOf(StateBehindMenus(state), {MULTIPLAYER_MATCH_MAKING_STATE, MULTIPAYER_MATCH_START_STATE});
    Application::KeepScreenOn(isAtGround || isSearching);
    if (isAtGround) {
        MenuSounds::StopMusic();
        return Crowd::StartHum();
    }
    Crowd::Stop();
    Commentary::Stop(true);
    if (CFadeEffect::Instance) CFadeEffect::Instance->Cancel();
    if (const auto shared = UIManager::Instance(); shared && shared->m_ScreenTransitionEffect)
        shared->m_ScreenTransitionEffect->SetActive(false);
    MenuSounds::PlayMusic();
}
} // namespace

void CGameFSM::TransitionTo(Ref<CGameState> a_state) {
    QB::CUtility::NullAssert(a_state, "Nul state provided to fsm: " + Object().Name);
    if (const auto left = CurrentState) {
        if (IsOneOf(a_state, {TEAMMANAGEMENT_STATE, STORE_STATE, WORLD_TOUR_TEAM_SELECT_STATE, MULTIPAYER_MATCH_START_STATE}))
            AssetBundleManager::Instance().PopulateImageAssets();
        else if (IsOneOf(left, {TEAMMANAGEMENT_STATE, STORE_STATE, WORLD_TOUR_TEAM_SELECT_STATE}))
            AssetBundleManager::Instance().ReleaseImageAssets();
        PreviousState = left;
        left->HasUserComeBack = false;
        left->OnExit();
    }
    CurrentState = a_state;
    AdaptToPlace(a_state);
    a_state->OnEnter();
}

void CGameFSM::TransitionTo(StateEvents a_event, bool a_useLoading) {
    const auto find = [this](StateEvents id) {
        const auto state = GetStateByTransitionEvent(id);
        QB::CUtility::Assert(static_cast<bool>(state),
                             "No such state found: '" + NameOf(id) + "' in FSM: '" + Object().Name + "'");
        return state;
    };
    const auto state = find(a_event);
    if (!a_useLoading) return TransitionTo(state);
    const auto loading = find(LOADING_STATE);
    loading.As<CLoadingState>()->SetLoadingParameters(CurrentState->m_stateEvent, a_event);
    TransitionTo(loading);
}
void CGameFSM::InitialiseState(Ref<CGameState> a_state, StateEvents a_event) { a_state->Init(*this, a_event); }
bool CGameFSM::IsCurrentState(StateEvents a_event) const { return CurrentState && CurrentState->m_stateEvent == a_event; }

void CGameFSM::Awake() {
    startDtTime = DateTime::Utc();
    CGameSettings::ResumeMatch = false;
    S_FSM = this;
    CurrentGameStatus::Provider = [] { return S_FSM ? S_FSM->SummarizeGameState() : CurrentGameStatus(); };
}
CurrentGameStatus CGameFSM::SummarizeGameState() const {
    CurrentGameStatus game;
    game.IsInMenu = IsCurrentState(MAINMENU_STATE);
    game.IsInMatch = IsAtGround(CurrentState);
    game.HasUserSkippedScene = SkipButtonPress;
    game.HasButtonSounds = m_UseButtonClickSFX;
    game.Now = GetCurrentServerTime();
    game.Today = m_TodayDate;
    return game;
}
void CGameFSM::ResetQMDuration() { Preferences::Set("QuickMatchDuration", 0.0f); }
void CGameFSM::AssignPreviousGameDuration() {
    S_FSM->m_startGameDuration = true;
    S_FSM->m_gameDuration = Preferences::Get("QuickMatchDuration", 0.0f);
}
std::string CGameFSM::GetGameModePlayDuration() const {
    const int seconds = static_cast<int>(m_gameDuration);
    return fmt::format("{:02}:{:02}:{:02}", seconds / 3600 % 24, seconds / 60 % 60, seconds % 60);
}
void CGameFSM::SetScreenDimmerOFF(bool a_override) { Application::KeepScreenOn(a_override); }

DESCRIBE(CGameFSM, m_mainCamera, MatchScoreManager, m_UserProfileManager, m_UseButtonClickSFX, playerImagesType,
         playerRarityImages, alternatingButtonBackground, m_CommingSoonPop, m_CommentaryNoAdsPopup, m_CommentaryRentOncePopup,
         m_CommingSoonHeaderText, m_FlashbackSuperOverManager, m_CustomSuperOverManager)
