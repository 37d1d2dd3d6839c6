#pragma once

enum class CFTUEManager_eFTUEStatus;

// The user's profile. It has its own save file and is also stored as one comma-separated text, "pro2", in the game's document.
class CUserProfileData {
public:
    CFTUEManager_eFTUEStatus m_FTUEStatus{};
    int m_FAVTeamID = 0, m_iGameXP = 0, m_iMatchWin = 0, m_iMatchLose = 0, m_iMatchDraw = 0;
    std::string m_strTeamName;
    int m_iTeamLogoId = 0, m_iSyncVersion = 0;
    bool m_CardsGranted = false;

    const std::string& TeamName() const { return m_strTeamName; }
    void SetTeamName(std::string name) { m_strTeamName = std::move(name); }
    void SetTeamLogoId(int id) { m_iTeamLogoId = id; }
    int MatchWin() const { return m_iMatchWin; }
    void SetMatchWin(int count) { m_iMatchWin = count; }
    bool FTUECardsGranted() const { return m_CardsGranted; }
    void SetFTUECardsGranted(bool granted) { m_CardsGranted = granted; }
    int GameXP() const { return m_iGameXP; }
    void SetWorldTourXP(int points); // ignored outside the world tour, the only mode that earns experience points
    CFTUEManager_eFTUEStatus GetFTUEStatus() const { return m_FTUEStatus; }
    void SetFTUEStatus(CFTUEManager_eFTUEStatus a_Status);
    int GetFAVTeamID() const { return m_FAVTeamID; }
    void SetFAVTeamID(int id) { m_FAVTeamID = id; }

    std::string GetString() const; // the profile as comma-separated text, as stored under "pro2"
    void ResetData();

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    int TeamLogoId() const { return m_iTeamLogoId; }
    int MatchLose() const { return m_iMatchLose; }
    void SetMatchLose(int count) { m_iMatchLose = count; }
    int MatchDraw() const { return m_iMatchDraw; }
    void SetMatchDraw(int count) { m_iMatchDraw = count; }
    std::string ObjectToCSVJSON() const { return GetString(); }
};

class CUserProfileJW {
public:
    static CUserProfileJW& Instance();
    static constexpr const char* m_UserProfileFileName = "UserProfileSaveData";

    std::shared_ptr<CUserProfileData> m_ProfileData;
    CUserProfileData& JWProfileData() const { return *m_ProfileData; }

    void SaveAllData();
    CFTUEManager_eFTUEStatus GetFTUEStatus() const { return m_ProfileData->GetFTUEStatus(); }
    void SetFTUEStatus(CFTUEManager_eFTUEStatus a_Status, bool a_ShouldSaveToFile);
    void SetFavouriteTeam(int id) { m_ProfileData->SetFAVTeamID(id); }
    int GetFavouriteTeam() const { return m_ProfileData->GetFAVTeamID(); }
    void ResetForNewUser() { m_ProfileData->ResetData(); }

    // Obsolete: the game no longer calls this function. It is only kept for compatibility.
    void SetJWProfileData(std::shared_ptr<CUserProfileData> profile) { m_ProfileData = std::move(profile); }

private:
    CUserProfileJW() { Load(); }
    void Load();
    void SaveToDocument() const;
    std::string AccountId; // the account that the profile belongs to; "" before the first sign-in
};
