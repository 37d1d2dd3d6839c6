// Manages timed events: those that are published, the one that is being played, and the progress in its matches.
#pragma once
#include "foundation/Singletons.h"
#include "liveops/CEventsPLV.h"

class CEventBase;
class CEventSaveBase;
class CEventUserData;
enum class GameCurrency;
enum class eEventRewardsTypes;
struct CEventLeaderBoardData;
struct CEventLeaderBoardRewards;
struct CEventRewards;
struct CWorldTour;
struct CWorldTourData;

class CEventsFactory {};

class CEventsManager : public MBSingleton<CEventsManager>, public ISingleton {
public:
    std::vector<std::shared_ptr<CEventBase>> m_lstEvents;
    std::vector<std::shared_ptr<CEventUserData>> m_UserSaveData;
    int m_CurrentPlayingEventId = -1;
    std::shared_ptr<CWorldTour> _WDSTourDataReff;
    std::shared_ptr<CWorldTourData> _tourdata; // the state of the tour that each new save of an event starts from
    CEventsPLV m_EventPlvUnq;
    void OnInstanceCreated() override { m_EventPlvUnq.Init(); }

    void ClearEvents() { m_lstEvents.clear(); }
    void AddEvent(std::shared_ptr<CEventBase> event);
    std::shared_ptr<CEventBase> GetEventByID(int id) const;
    bool IsEventAvailable() const { return !m_lstEvents.empty(); }
    int GetFirstEventID() const; // -1 if no event is published
    // IsEventStarted and IsEventFinished look at the first published event.
    bool IsEventStarted() const;
    bool IsEventFinished() const;

    // These functions read the event that is being played, or the one with the given id.
    using Id = std::optional<int>;
    int GetMinTier() const;
    int GetMaxTier() const;
    std::vector<int> GetSpecificCards() const;
    int GetCost(GameCurrency currency) const;
    int GetId() const;
    int GetType(Id id = {}) const;
    std::optional<DateTime> GetStartTime(Id id = {}) const;
    DateTime GetEndTime(Id id = {}) const;
    std::string GetLeaderBoardName() const;
    int GetLeaderBoardType() const;
    const CEventLeaderBoardData* GetLeaderboardData(Id id = {}) const;
    const CEventLeaderBoardRewards* GetRewards(int index) const;
    int GetRewardsCount() const;
    const CEventRewards* GetEventRewards(eEventRewardsTypes kind, int winCount) const;

    // The user's progress in the events, defined in CEventsManager_Progress.cpp
    std::shared_ptr<CEventUserData> GetUserSaveByID(int id) const;
    std::shared_ptr<CEventSaveBase> GetSaveDataFromID(int id) const;
    bool IsUserEventDataPresent(int id) const { return GetUserSaveByID(id) != nullptr; }
    void SetSelectedTeam(int team);
    int GetSelectedTeam() const;
    std::vector<int> GetCurrentMatchInfo() const;
    int GetPlayingCountryId() const;
    bool IsEventWon() const;
    int GetTrophiesWon(Id id = {}) const;
    bool IsTournamentLost() const;
    void TournamentOverSanityCheck();
    int GetMatchesPlayed() const;
    std::optional<CEventRewards> GetAchievableRewards() const;
    std::optional<CEventRewards> GetInventoryRewards(Id id, int buffer) const;
    int GetXP() const;
    void InitUserSaveWithTourInfo(const std::shared_ptr<CWorldTourData>& tour);

    void EventSelected(int id, int type);
    // Resets the first four stages of the tour: clears the winners, and from the second stage on also the teams.
    void ResetWDSTourData();
    void MatchStarted(bool isReplay, int stage, int match);
    void StartedHumanInnings(int innings, bool isBatting);
    void EndHumanInnings(int innings, bool isBatting);
    void WicketTaken(const std::vector<std::string>& facts);
    void OverFinished(const std::vector<std::string>& facts);
    void MatchFinished(bool isWon);
    void SeasonEnd(bool isWon);
    void TournamentFinished(bool isWon);
    void EventFinished() { EventFinished(GetFirstEventID()); }
    void EventFinished(int id);

    static void SaveProfile();
    std::string ObjectToJsonUserProfile() const;
    void FlushUserEventData(); // deletes the user's data about events that are no longer published
    void RemoveEventData(int id);

    // Analytics, defined in CEventsManager_Analytics.cpp
    std::string GetUniqueMatchId(); // "" if no match of an event is under way
    void TriggerMatch(int userTeam, int opponentTeam);
    void SendMatchStartPlv() const;

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    int GetCurrentEventId() const { return m_CurrentPlayingEventId; }
    void SetCurrenteventID(int id) { m_CurrentPlayingEventId = id; }
    void InitWorldTourInfo() {}
    void ReplayTournament();
    // does nothing: the record of earlier events is not loaded when the game starts
    void ObjectFromJsonUserProfile(std::string_view) {}
    void SendMatchPLV(const std::string& action);
    void SendEventEndLeaderboardInfo(int, int) {} // parameters: position and points on the leaderboard
    void Showsave() const;
    void LogData() const;

private:
    std::shared_ptr<CEventBase> FindEvent(Id id = {}) const { return GetEventByID(id.value_or(m_CurrentPlayingEventId)); }
    std::shared_ptr<CEventUserData> UserDataOfCurrentEvent() const { return GetUserSaveByID(m_CurrentPlayingEventId); }
};
