#pragma once
#include "foundation/Delegates.h"
#include "foundation/GameEventArguments.h"
#include "foundation/Singletons.h"

// Distributes events that concern several parts of the game, such as sign-in, user data and the network.
class EventManager : public Singleton<EventManager>, public ISingleton {
public:
    enum class eGameEvents {
        GameInitialized = 1000,
        GameStarted = 1001,
        LevelCompleted = 1004,
        GameCompleted = 1005,
        GameLostFocus = 2001,
        GameGainedFocus = 2002,
        GameApplicationPause = 2010,
        GameApplicationUnPause = 2011,
        GameUnPaused = 2012,
        GameApplicationQuitting = 2050,
        LevelLoaded = 3001,
        LevelUnLoaded = 3002,
        LoadingComplete = 3003,
        ButtonPressed = 5001,
        LoginCompleted = 5002,
        RegistrationCompleted = 5003,
        ResetPasswordResponse = 5004,
        ChangePasswordResponse = 5005,
        INVENTORY_RETRIVED = 5006,
        USER_PROFILE_RETRIVED = 5007,
        ALL_USER_DATA_RETRIVED = 5008,
        SellCompleted = 6001,
        TrainCompleted = 6002,
        UpgradeCompleted = 6003,
        CardPackOpened = 6004,
        AiCardOpenedIngame = 7001,
        ForceLogout = 7002,
        Animation_BattleAnimationDone = 7003,
        Animation_InningOverAnimationDone = 7004,
        Multiplayer_StateNext = 7005,
        Multiplayer_StateTossReady = 7006,
        Multiplayer_StateToss = 7007,
        Multiplayer_StateToss_HostWon = 7008,
        Multiplayer_StateToss_GuestWon = 7009,
        Multiplayer_StartGame = 7010,
        Multiplayer_SetOtherPlayerNetworkState = 7011,
        Multiplayer_SetCurrentRandomMode = 7012,
        Multiplayer_SetCurrentAICardSelected = 7013,
        FB_Initialization_Completed = 7014,
        FB_LogIn_Completed = 7015,
        FB_Fetching_Data = 7016,
        Score_Fetching_Completed = 7017,
        Score_FirstTime_Saving_Completed = 7018,
        Score_Saving_Completed = 7019,
        Score_EventsScore_Fetching_Completed = 7020,
        GetUserScoreTournaments = 7021,
        GetUserScoreMatches = 7022,
        GetOtherUserScoreTournaments = 7023,
        GetOtherUserScoreMatches = 7024,
        GetTopScoreMatches = 7025,
        GetTopScoreTournaments = 7026,
        RetrievedShephertzId = 7027,
        RetrievedFacebookId = 7028,
        ItemPurchased = 7029,
        ItemDescriptionReceived = 7030,
        ItemConsumed = 7031,
        RestoreTransactionDone = 7032,
        Storage_MTBLoaded = 7033,
        NetworkConnectionCheckComplete = 7034,
        NetworkConnectionGained = 7035,
        NetworkConnectionLost = 7036,
        InAppPurchaseItemDataSynced = 7037,
        EventsLeaderBoardInfo = 7038,
        EventPlayerAndTeamDataLoadedForCurrentGameMode = 7039,
        EventLowPingRateDetected = 7040
    };

    template <class C>
    void RegisterEvent(eGameEvents a_eEvent, C* receiver, void (C::*a_delListener)(const GameEventArguments&)) {
        m_dicEventRegistry[a_eEvent].Add(receiver, a_delListener);
    }
    template <class C>
    void DeRegisterEvent(eGameEvents a_eEvent, C* receiver, void (C::*a_delListener)(const GameEventArguments&)) {
        if (const auto entry = m_dicEventRegistry.find(a_eEvent); entry != m_dicEventRegistry.end())
            entry->second.Remove(receiver, a_delListener);
    }
    void TriggerEvent(eGameEvents a_eEvent, const GameEventArguments& args = {});
    void OnInstanceCreated() override;

private:
    friend class Singleton<EventManager>;
    EventManager() = default;
    std::map<eGameEvents, Delegates<const GameEventArguments&>> m_dicEventRegistry;
};
