// The timed events: those that are published, the one being played, and what happens in its matches.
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
    std::shared_ptr<CWorldTourData> _tourdata; // what a new save begins with
    CEventsPLV m_EventPlvUnq;
    void OnInstanceCreated() override { m_EventPlvUnq.Init(); }

    // What is published
    void ClearEvents() { m_lstEvents.clear(); }
    void AddEvent(std::shared_ptr<CEventBase> event);
    std::shared_ptr<CEventBase> GetEventByID(int id) const;
    bool IsEventAvailable() const { return !m_lstEvents.empty(); }
    int GetFirstEventID() const; // -1 without any
    bool IsEventStarted() const; // these two ask for the first one
    bool IsEventFinished() const;

    // Of the event being played, unless an id is given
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

    // CEventsManager_Progress.cpp: how far the player has come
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
    void ResetWDSTourData(); // the first four stages of the tour begin anew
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
    void FlushUserEventData(); // forgets events that are no longer published
    void RemoveEventData(int id);

    // CEventsManager_Analytics.cpp
    std::string GetUniqueMatchId(); // "" between matches
    void TriggerMatch(int userTeam, int opponentTeam);
    void SendMatchStartPlv() const;

    // Older names, which nothing here calls
    int GetCurrentEventId() const { return m_CurrentPlayingEventId; }
    void SetCurrenteventID(int id) { m_CurrentPlayingEventId = id; }
    void InitWorldTourInfo() {}
    void ReplayTournament();
    void ObjectFromJsonUserProfile(std::string_view) {} // every run begins without records
    void SendMatchPLV(const std::string& action);
    void SendEventEndLeaderboardInfo(int, int) {} // position, points
    void Showsave() const;
    void LogData() const;

private:
    std::shared_ptr<CEventBase> Event(Id id = {}) const { return GetEventByID(id.value_or(m_CurrentPlayingEventId)); }
    std::shared_ptr<CEventUserData> Player() const { return GetUserSaveByID(m_CurrentPlayingEventId); }
};
