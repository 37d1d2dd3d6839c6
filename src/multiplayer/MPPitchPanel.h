#pragma once
#include "foundation/ModeEnums.h"
#include "presentation/StadiumEnums.h"

struct AllowedMultiplayerStadiumData {
    CGameSettings_EGameScenes m_GameScene = CGameSettings_EGameScenes::None, m_TossingScene = CGameSettings_EGameScenes::None;
    std::string m_StadiumLocation; // the ground's name, as the page shows it
};
// The settings of one online mode. The game's operators can change them on the server.
struct ModeSettings {
    CGameSettings_TeamIdMode m_TeamIDMode{};
    int m_Overs = 0, m_PowerPlayOvers = 0;
    ::PitchType m_PitchType{};
};

// The conditions of an online match. The master device chooses the ground and the time of day at random and sends them to the
// other device; the number of overs is set for each mode.
class MPPitchPanel : public Behaviour {
public:
    std::vector<ModeSettings> m_ModeSettings;
    DayMode m_DayMode = DayMode::Afternoon;
    AllowedMultiplayerStadiumData m_SelectedStadiumData;
    int m_IndexOfStadiumDataSelected = 0;
    std::vector<AllowedMultiplayerStadiumData> m_AllowedMultiplayerStadiumData, m_AllowedMultiplayerVPLStadiumData;
    std::vector<AllowedMultiplayerStadiumData> m_StadiumDataInFocus;

    void Init();
    int GetOvers() const { return Settings().m_Overs; }
    int GetPowerPlays() const { return Settings().m_PowerPlayOvers; }
    ::PitchType GetPitchType() const { return Settings().m_PitchType; }
    void LoadAllowedStadiums();
    void SetRandomOrReceivedStadium(int index);
    void SetRandomOrReceivedDayMode(DayMode receivedDay);
    void SelectRandomStadiumData();
    const std::string& SelectedStadiumName() const { return m_SelectedStadiumData.m_StadiumLocation; }
    CGameSettings_EGameScenes GetGameScene() const { return m_SelectedStadiumData.m_GameScene; }
    CGameSettings_EGameScenes GetTossScene() const { return m_SelectedStadiumData.m_TossingScene; }
    // True on the room's master device, and in a match against the AI.
    static bool ShouldThisDeviceChooseConditions();

private:
    const ModeSettings& Settings() const;
};
