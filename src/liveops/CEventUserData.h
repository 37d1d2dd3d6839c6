// The user's progress in events. Each kind of event derives its own save from CEventSaveBase, and a record from CEventUserData
// that creates this save.
#pragma once
#include "liveops/CEventRewards.h"

struct CWorldTourData;

class CEventSaveBase {
public:
    int m_EventId = 0, m_Type = 0, m_MatchesPlayed = 0;

    virtual ~CEventSaveBase() = default;
    int EventId() const { return m_EventId; }
    int Type() const { return m_Type; }
    void SetType(int type) { m_Type = type; }
    int MatchesPlayed() const { return m_MatchesPlayed; }

    virtual std::string ToString() const;
    virtual int GetTrophiesWon(int) const { return -1; }
    virtual std::optional<CEventRewards> GetAchievableRewards(int) const { return {}; }
    virtual std::optional<CEventRewards> GetInventoryRewards(int, int) const { return {}; }
    virtual void SetCurrentMatchInfo(int stage, int match, bool isReplay) = 0;
    virtual std::vector<int> GetCurrentMatchInfo() const = 0; // element 1 is the number of the match
    virtual int GetPlayingCountryId() const = 0;
    virtual void SetSelectedTeam(int team) = 0;
    virtual int GetSelectedTeam() const = 0;
    virtual int getXP(int event) const = 0;
    virtual bool IsEventWon() const { return false; }
    virtual void InitUserSaveWithTourInfo(const std::shared_ptr<CWorldTourData>& tour) = 0;
    virtual void ResetTournament(bool isWon) = 0;
    virtual void EventSelected(int event, int type);
    virtual void MatchStarted(bool, int, int) {} // parameters: whether the match is a replay, its stage and its number
    virtual bool IsTournamentLost() const { return false; }
    virtual void TournamentOverSanityCheck() {}
    virtual void StartedHumanInnings(int, bool) {} // parameters: the number of the innings, and whether the user bats
    virtual void EndHumanInnings(int, bool) {}
    virtual void WicketTaken(const std::vector<std::string>& facts) = 0;
    virtual void MatchFinished(bool isWon);
    virtual void SeasonEnd(bool) {}
    virtual void OverFinished(const std::vector<std::string>&) {}
    virtual void TournamentFinished(bool) {}
    virtual void EventFinished() {}
    virtual bool CheckMatchAlreadyWon() const { return true; } // if true, the match is not added to m_MatchesPlayed again

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    void SetEventId(int id) { m_EventId = id; }
    void SetMatchesPlayed(int count) { m_MatchesPlayed = count; }
};

class CEventUserData {
public:
    std::vector<int> m_CurrentPlayedEventIds;
    int m_LastPlayedEvent = -1, m_CurrentEventType = -1;
    std::vector<std::shared_ptr<CEventSaveBase>> m_SaveData;

    virtual ~CEventUserData() = default;

    virtual std::string ToString() const { return "Not Implemented"; } // CEventsManager saves this text as the user's record
    // Returns a new save for the event, or null if the event is already being played. This base class always returns null,
    // because no kind of event exists yet.
    virtual std::shared_ptr<CEventSaveBase> EventSelected(int event, int type);
    // The functions from here to InitUserSaveWithTourInfo call the same function of the event's save, if there is one.
    virtual void MatchStarted(int event, bool isReplay, int stage, int match);
    virtual void StartedHumanInnings(int event, int innings, bool isBatting);
    virtual void EndHumanInnings(int event, int innings, bool isBatting);
    virtual void MatchFinished(int event, bool isWon);
    virtual void SeasonEnd(int event, bool isWon);
    virtual void OverFinished(int event, const std::vector<std::string>& facts);
    virtual void TournamentFinished(int event, bool isWon);
    virtual void EventFinished(int event);
    void WicketTaken(int event, const std::vector<std::string>& facts);
    void TournamentOverSanityCheck(int event);
    void SetSelectedTeam(int event, int team);
    void InitUserSaveWithTourInfo(int event, const std::shared_ptr<CWorldTourData>& tour);

    void Init() {}
    void AddSave(std::shared_ptr<CEventSaveBase> save) { m_SaveData.push_back(std::move(save)); }
    std::shared_ptr<CEventSaveBase> GetSaveInfo(int event) const;
    bool IsEventBeingPlayed(int event) const;
    bool RemoveEventData(int event); // removes the event from the list of those being played, but keeps its save

    // If the event has no save, the numbers are -1, except for GetTrophiesWon (-99) and getXP (0).
    int GetTrophiesWon(int event) const;
    bool IsEventWon(int event) const;
    std::optional<CEventRewards> GetAchievableRewards(int event) const;
    std::vector<int> GetCurrentMatchInfo(int event) const;
    bool IsTournamentLost(int event) const;
    std::optional<CEventRewards> GetInventoryRewards(int event, int buffer) const;
    int GetPlayingCountryId(int event) const;
    int getXP(int event) const;
    int GetSelectedTeam(int event) const;
    int GetMatchesPlayed(int event) const;

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    const std::vector<int>& M_ActivePlayedEventIds() const { return m_CurrentPlayedEventIds; }
    void SetM_ActivePlayedEventIds(std::vector<int> ids) { m_CurrentPlayedEventIds = std::move(ids); }
    int LastPlayedEvent() const { return m_LastPlayedEvent; }
    void SetLastPlayedEvent(int id) { m_LastPlayedEvent = id; }
    int CurrentEventType() const { return m_CurrentEventType; }
    void SetCurrentEventType(int type) { m_CurrentEventType = type; }
    bool IsEventPresent(int event) const { return IsEventBeingPlayed(event); }
};
