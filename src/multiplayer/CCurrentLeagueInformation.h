#pragma once
#include "loading/MasterBase.h"

// The current league, and the last league whose reward has not been paid yet. The server of the leagues has been shut down, so
// there is never a current league.
class CCurrentLeagueInformation : public MasterTable<CCurrentLeagueInformation> {
public:
    static std::string m_previousLeaderboard, m_previousLeaderboardDeafuleValue;
    std::string m_endTime, m_leagueLeaderboard, nextLeagueTime, mTournamentID, previousLeagueEndTime;
    bool isShowTimer = false;
    int64_t nextLeagueTimeSpan = 0; // despite its name, a point in time: seconds since 1970

    CCurrentLeagueInformation();
    static std::shared_ptr<CCurrentLeagueInformation> ConstructorMethod_JSON(const JSON&) {
        return std::make_shared<CCurrentLeagueInformation>();
    }
    std::string ResourceName() const override { return "LeagueDetails"; }
    void LoadData() override;
    void LoadFromServer() override;
    void LoadDataCallBack(std::string_view text) override;

    static std::string getEncodedString(std::string_view text);
    static std::string getDecodedString(std::string_view text);
    // Also returns false for Base64 text that needs no "=" at its end.
    static bool IsBase64Encoded(std::string_view text);
    void checkForRewardedLeague();
    void AssignReward() {} // no server is left that could pay the reward
    void ReAssignLeguePrefeb();

    static const std::string& M_previousLeaderboard() { return m_previousLeaderboard; }
    const std::string& M_leagueLeaderboard() const { return m_leagueLeaderboard; }
    const std::string& M_endTime() const { return m_endTime; }
    const std::string& MTournamentID() const { return mTournamentID; }
    int64_t NextLeagueTimeSpan() const { return nextLeagueTimeSpan; }
    bool IsShowTimer() const { return isShowTimer; }

    // These two functions read the league's values from the user's stored profile, and add missing ones to it.
    static void setMultiplayerLeagueMatchCount(const JSON& document);
    static void setMultiplayerRewadDetails(JSON document);

private:
    static void SetUnrewardedLeague(const std::string& league);
};

// The league's default values, which come with the game.
class DefaultCurrentLeagueInformation : public Behaviour {
public:
    int m_iVersion = -1;
    MasterBase_EMasterType m_masterType = MasterBase_EMasterType::Abusive;
    std::string m_endTime, m_previousLeaderboard, m_previousLeaderboardDeafuleValue = "NoLeague", m_leagueLeaderboard,
                                                  nextLeagueTime, mTournamentID;
    bool isShowTimer = false;
    int64_t nextLeagueTimeSpan = 0;
    void setStoreTabData(CCurrentLeagueInformation& table) const;
    void setDefaultData(const CCurrentLeagueInformation& table);
};
