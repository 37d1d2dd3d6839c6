// Classes for a backend that no longer exists. They always report that it is offline, so that the game uses its offline data
// instead.
#pragma once
#include "foundation/EventManager.h"

// Kinds of requests to the old backend. None is ever sent.
enum class NetworkCall {
    None,
    LoadVersionData = 6,
    LoadAbusiveData = 7,
    LoadingBowlingAIdata = 11,
    LoadMasterEconomyData = 13,
    LoadMasterEventData = 14,
    LoadWorldTourMatchInfoData = 20,
    CreateUserInventory = 22,
    CreateUserData = 23,
    LoadUserInventory = 24,
    LoadAssetBundle = 27,
    LoadGameSpecificUserData = 28,
    LoadUserEventsData = 29,
    LoadUserEventsDataOnly = 30,
    UpdateUserData = 33,
    ReUpdateNewUserData = 34,
    AddOrUpdataUserABTestData = 40,
    LoadUserABTestData = 41,
    LoadChallengersData = 56,
    GetOpponentPlayerForChallange = 57,
    ChallengersTeamInfo = 60,
    LoadConfig = 61
};

class NetworkManager : public Singleton<NetworkManager>, public ISingleton {
public:
    NetworkCall m_eNetwokCallToken{};
    bool m_bCompletedLoadOnce = false;
    std::string m_strUserName;
    bool IsOnline() const { return false; }
    NetworkCall NetwokCallToken() const { return m_eNetwokCallToken; }
    const std::string& UserName() const { return m_strUserName; }
    void ReInitialize();
    void OnInstanceCreated() override;

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    bool IsNetworkFree() const { return m_bIsNetworkFree; }
    bool CompletedLoadOnce() const { return m_bCompletedLoadOnce; }
    bool CheckForInternet() const { return false; } // obsolete: the server for this check no longer exists
    void InitializeShepHertz() {}
    void DeRegisterEvents();

private:
    friend class Singleton<NetworkManager>;
    NetworkManager() = default;
    void OnAllUserDataRetrived(const GameEventArguments&); // lets the game's start continue without the old backend
    void OnRegistrationCompleted(const GameEventArguments& arguments);
    bool m_bIsOnline = false, m_bIsNetworkFree = true;
};

// The old backend's user accounts. Nobody is ever signed in.
class UserManager : public Singleton<UserManager> {
public:
    bool m_isLoggedIn = false, m_isNewUser = false, m_IsCardBattleuser = false;
    std::string m_userName;
    bool IsLoggedin() const { return m_isLoggedIn; }
    const std::string& UserName() const { return m_userName; }
    void ReInitialize() { m_isLoggedIn = false; }
    void CreateShepHertzUser(std::string_view, std::string_view, std::string_view) {}
    void Logout() {}

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    bool IsNewUser() const { return m_isNewUser; }
    bool IsCardBattleuser() const { return m_IsCardBattleuser; }
    void LoginUsingShepHertz(std::string_view, std::string_view) {}
    void ResetUserPassword(std::string_view) {}
    void ChangeUserPassword(std::string_view, std::string_view, std::string_view) {}
    void LockUser(std::string_view) {}
    void UnlockUser(std::string_view) {}
    void GetUser(std::string_view) {}
    void GetAllUsers() {}
    void UpdateEmail(std::string_view, std::string_view) {}
    void DeleteUser(std::string_view) {}
    void CreateOrUpdateProfile() {}

private:
    friend class Singleton<UserManager>;
    UserManager() = default;
};

// The old backend's leaderboards
class ScoreManager : public Singleton<ScoreManager> {
public:
    enum class LB_State { FREE, FETCHING_SCORE, SAVING_SCORE, LB_GLOBAL, LB_Facebook, LB_USER_RANK, EDIT_SCORE };
    const std::string m_strGameName = "ZenTrabo2015";
    LB_State m_eState{};
    int m_iScore = 0;
    int Score() const { return m_iScore; }
    void SetScore(int score) { m_iScore = score; }
    void SaveScore();                                                  // does not save anything, but reports success at once
    void GetLeaderboardRankingsForEvent(std::string_view leaderboard); // never gets a response, nor do the next three functions
    void GetUserRankingForEvent(std::string_view leaderboard);
    void GetUserRanking();
    void GetGlobalLeaderBoard();
    void ReInitialize() {}

    // Obsolete: the game no longer calls this function. It is only kept for compatibility.
    void SaveScoreForEvent(const std::string& leaderboard, int score);

private:
    friend class Singleton<ScoreManager>;
    ScoreManager() = default;
};
