// Describes a match in progress by data, and converts it into a saved match that the score manager can resume.
#pragma once
#include "data/BallEnums.h"
#include "data/CCareerModeMatchDataVO.h"
#include "foundation/GameModes.h"

class CMatchData;
enum class CBowlingData_EBowlingSide;
enum class CQBModelPlayer_EBowlerType;
enum class CQBTeam_ETeamDifficulty;
enum class OutfieldType;
enum class PitchType;

struct CCareerModeMatchData {
    using Side = CCareerModeMatchDataVO;
    Side m_UserMatchData, m_OpponentMatchData;
    CGameSettings_EMatchInnings currentMatchInning = CGameSettings_EMatchInnings::None;
    int16_t OverCount = 0;
    int m_FielderSetting_ID = 0;
    CBowlingData_EBowlingSide m_CurrentBowlingSide{};
    CGameFSM_EGameMode CurrentGameMod = CGameFSM_EGameMode::SkillMatch;
    bool m_SwitchInGameCamera = true;
    ::PitchType PitchType{};
    ::OutfieldType OutfieldType{};
    int userTeamId = 0, opponentTeamId = 0;
    bool m_SelectOpponentFromDifficulty = true;
    CQBTeam_ETeamDifficulty m_OpponentDifficulty{};
    std::vector<int> userTeamPlaying11;

    // This object must exist until the tasks are done, because both coroutines use it.
    Task<std::shared_ptr<CMatchData>> GetMatchData();
    Task<> LoadPlayersAndTeamData();
    std::shared_ptr<CMatchData> SetupMatchData() const;
    bool UseFixedPitchRegion(int) const { return m_UserMatchData.m_UseFixedPitchRegion; }
    CGameSettings_eBallPitchingRegion GetPitchRegion(int teamId) const {
        return (teamId == m_UserMatchData.m_TeamId ? m_UserMatchData : m_OpponentMatchData).m_PitchRegion;
    }
    // Fills in plausible scores of the players, from the total and wickets of `batting` and the balls that `bowling` has bowled.
    static void SynthesizeScorecard(Side& batting, Side& bowling);
    // Returns the strongest bowler of this type who does not also bowl the over before. If there is none, returns anyone who can
    // bowl, or -1.
    int ChooseBowler(const Side& side, const std::vector<int>& byStrength, CQBModelPlayer_EBowlerType type,
                     const std::vector<int>& sequence) const;

private:
    Task<> LoadTeam(int teamId, Side& side, bool isUser);
};

struct CareerModeScenarioData {
    std::vector<CCareerModeMatchData> m_CareerModeMatchData;
    Task<std::shared_ptr<CMatchData>> GetMatchData(int scenario) {
        return m_CareerModeMatchData.at(static_cast<size_t>(scenario)).GetMatchData();
    }
};
