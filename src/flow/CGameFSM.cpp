// The states and the switches between them.
#include "flow/CGameFSM.h"
#include "data/AssetBundleManager.h"
#include "data/CGameSettings_Features.h"
#include "data/DefaultTables.h"
#include "data/PlayerDefaultData.h"
#include "data/SerializedSave.h"
#include "devtools/CDebugSettings.h"
#include "flow/CGameFSMEnums.h"
#include "flow/CLoadingState.h"
#include "foundation/CGameManager.h"
#include "foundation/CState.h"
#include "foundation/CUIPage.h"
#include "foundation/CUtility.h"
#include "foundation/DebugUtils.h"
#include "foundation/VQ_UIPage.h"
#include "match/CGameModuleHandler.h"
#include "match/GameplayManager.h"
#include "menus/UserProfileManager.h"
#include "modes/SuperOverManager.h"
#include "platform/core/Describe.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "scoring/CMatchScoreManager.h"

using enum CGameState_StateEvents;

Ref<CGameFSM> CGameFSM::S_FSM;
std::map<CGameFSM::StateEvents, Ref<CGameState>> CGameFSM::m_DictGameStates;
std::vector<Ref<CGameState>> CGameFSM::m_lstGameStates;
Ref<CGameState> CGameFSM::PreviousState;
bool CGameFSM::ignorecalls = false;
bool CGameFSM::skipStadiumdownload = true;
int CGameFSM::wdsTotalPoints = 0;

// States and pages stand below this hub and know it by name only.
Ref<CGameFSM> CState::GameFSM() const { return CGameFSM::S_FSM; }
Ref<CGameFSM> CUIPage::GameFSM() const { return CGameFSM::S_FSM; }
Ref<CGameFSM> VQ_UIPage::GameFSM() const { return CGameFSM::S_FSM; }
void CUIPage::DownloadingComplete() {
    if (const auto call = callBack) call(*this);
    if (CGameFSM::S_FSM) CGameFSM::S_FSM->OnUIPageLoaded(*this);
}

Ref<CGameManager> CGameFSM::GameManager() { return CGameManager::S_GameManager; }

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
void CGameFSM::setupStates() {
    for (const auto& state : std::vector(m_lstGameStates))
        if (state) state->Init(*this, state->m_stateEvent);
}

void CGameFSM::Init() {
    IsGuest = Preferences::Get("IsGuest", 0) != 0;
    CurrentState = {};
    m_DictGameStates.clear();
    if (CGameModuleHandler::m_ModuleHandler)
        CGameModuleHandler::m_ModuleHandler->DoStart();
    else
        DebugUtils::Log("Module Handler is NULL");
    if (GameManager())
        GameManager()->DoStart();
    else
        DebugUtils::Log("Game Manager is NULL");
    setupStates();
    SetScreenDimmerOFF(false);
    if (CDebugSettings::IsOn(&CDebugSettings::RunningForPCBuild))
        CGameSettings::m_ShowGamePadControls = Preferences::Get("ShowGamePadControles", false);
    SplitDataFileWithRespectToNewFlow("UserSave");
    if (Preferences::Get("LastPlayedGameVersion", 0) == 0) {
        SerializedSave::DeleteFile("VersionData");
        Preferences::Set("LastPlayedGameVersion", 1);
    }
    GameplayManager::Instance()->LoadBowlingMarker();
    m_IsGameInitialized = true;
}

void CGameFSM::GameUpdate(float a_fDeltaTime) {
    if (CurrentState) CurrentState->GameUpdate(a_fDeltaTime);
}
void CGameFSM::LateGameUpdate(float a_fDeltaTime) {
    if (CurrentState) CurrentState->LateGameUpdate(a_fDeltaTime);
}

void CGameFSM::TransitionTo(Ref<CGameState> a_state) {
    QB::CUtility::NullAssert(a_state, "Nul state provided to fsm: " + Object().Name);
    if (const auto left = CurrentState) {
        const auto isOneOf = [](const Ref<CGameState>& state, std::initializer_list<StateEvents> ids) {
            return std::ranges::find(ids, state->m_stateEvent) != ids.end();
        };
        if (isOneOf(a_state, {TEAMMANAGEMENT_STATE, STORE_STATE, WORLD_TOUR_TEAM_SELECT_STATE, MULTIPAYER_MATCH_START_STATE}))
            AssetBundleManager::Instance().PopulateImageAssets();
        else if (isOneOf(left, {TEAMMANAGEMENT_STATE, STORE_STATE, WORLD_TOUR_TEAM_SELECT_STATE}))
            AssetBundleManager::Instance().ReleaseImageAssets();
        PreviousState = left;
        left->OnExit();
    }
    CurrentState = a_state;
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
CGameFSM::CGameFSM() : m_stateEventCardDeckManagement(StateEvents::STORE_STATE) {}
void CGameFSM::InitialiseState(Ref<CGameState> a_state, StateEvents a_event) { a_state->Init(*this, a_event); }
bool CGameFSM::IsCurrentState(StateEvents a_event) const { return CurrentState && CurrentState->m_stateEvent == a_event; }

DESCRIBE(CGameFSM, m_CheckInternetConnection, m_BuildType, m_DefaultVersionData, m_DefaultWorldTourMatchInfoData,
         m_DefaultAbusiveData, m_DefaultPromotionData, m_DefaultStoreTabData, m_DefaultEconomyValues, m_DefaultEventBase,
         m_DefaultConfigData, m_DefaultSuperStarOfTheDayValue, m_DefaultShowAdsData, m_PlayerDefaultData, m_mainCamera,
         MatchScoreManager, m_UserProfileManager, m_UseButtonClickSFX, m_FetchUpdatedDailyObjectives, playerImagesType,
         playerRarityImages, alternatingButtonBackground, m_CommingSoonPop, m_CommentaryNoAdsPopup, m_CommentaryRentOncePopup,
         m_CommingSoonHeaderText, m_FlashbackSuperOverManager, m_CustomSuperOverManager)
