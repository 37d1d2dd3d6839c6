#include "foundation/EventManager.h"

#include "foundation/DebugUtils.h"
#include "platform/core/Describe.h"

void EventManager::TriggerEvent(eGameEvents a_eEvent, const GameEventArguments& args) {
    const auto entry = m_dicEventRegistry.find(a_eEvent);
    if (entry == m_dicEventRegistry.end()) return;
    if (entry->second.Count() == 0)
        DebugUtils::Warning("Could not trigger event: " + NameOf(a_eEvent));
    else
        entry->second.Call(args);
}

void EventManager::OnInstanceCreated() { DebugUtils::Log("Event Manager Instance created"); }

DESCRIBE_ENUM(EventManager::eGameEvents, GameInitialized, GameStarted, LevelCompleted, GameCompleted, GameLostFocus,
              GameGainedFocus, GameApplicationPause, GameApplicationUnPause, GameUnPaused, GameApplicationQuitting, LevelLoaded,
              LevelUnLoaded, LoadingComplete, ButtonPressed, LoginCompleted, RegistrationCompleted, ResetPasswordResponse,
              ChangePasswordResponse, INVENTORY_RETRIVED, USER_PROFILE_RETRIVED, ALL_USER_DATA_RETRIVED, SellCompleted,
              TrainCompleted, UpgradeCompleted, CardPackOpened, AiCardOpenedIngame, ForceLogout, Animation_BattleAnimationDone,
              Animation_InningOverAnimationDone, Multiplayer_StateNext, Multiplayer_StateTossReady, Multiplayer_StateToss,
              Multiplayer_StateToss_HostWon, Multiplayer_StateToss_GuestWon, Multiplayer_StartGame,
              Multiplayer_SetOtherPlayerNetworkState, Multiplayer_SetCurrentRandomMode, Multiplayer_SetCurrentAICardSelected,
              FB_Initialization_Completed, FB_LogIn_Completed, FB_Fetching_Data, Score_Fetching_Completed,
              Score_FirstTime_Saving_Completed, Score_Saving_Completed, Score_EventsScore_Fetching_Completed,
              GetUserScoreTournaments, GetUserScoreMatches, GetOtherUserScoreTournaments, GetOtherUserScoreMatches,
              GetTopScoreMatches, GetTopScoreTournaments, RetrievedShephertzId, RetrievedFacebookId, ItemPurchased,
              ItemDescriptionReceived, ItemConsumed, RestoreTransactionDone, Storage_MTBLoaded, NetworkConnectionCheckComplete,
              NetworkConnectionGained, NetworkConnectionLost, InAppPurchaseItemDataSynced, EventsLeaderBoardInfo,
              EventPlayerAndTeamDataLoadedForCurrentGameMode, EventLowPingRateDetected)
