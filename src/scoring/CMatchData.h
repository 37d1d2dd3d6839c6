#pragma once
#include "data/CGameSettings_Match.h"

class CMatchScoreManager;
class LiveOpsChallengeManager;
enum class CBowlingData_EBowlingSide;
enum class CFielderSetting_EFieldingPositionName;
enum class CGameFSM_EGameMode;
enum class CGameSettings_EMatchInnings;
enum class CWorldTourTeam_EMatchStatus;
enum class CommentaryManager_Commentator;
enum class CommentaryManager_LanguageType;
struct CBallDataVO;
struct CMatchDataVO;
struct CPartnership;
struct SaveOnGoingMatchData;

// The running match as it is saved. `CGameModuleHandler::m_matchdata` shares its records and lists with `CMatchScoreManager`, so
// it always contains the last ball.
class CMatchData : public MatchConditions {
public:
    struct TestMatchData {
        bool recIsFirstInningPlayerBatting = false, recIsThirdInningPlayerBatting = false, recIsFollowOn = false;
        bool isFollowOnDecided = false;
        int16_t paidDay = 0; // in saves of older games: the day that the user has paid to have simulated
        bool isFirstInningsDeclared = false, isSecondInningsDeclared = false, isThirdInningsDeclared = false;
        std::shared_ptr<CMatchDataVO> rec_m_UserMatchData_1_2, rec_m_OpponentMatchData_1_2, rec_m_UserMatchData_3_4,
            rec_m_OpponentMatchData_3_4;
        int16_t matchDay = 1, t_DayBallsPlayedCount_TestMatch = 0;
    };

    // The user's totals in this match, for the profile's statistics. `SinceHundred` are the runs after the last full hundred.
    struct UserMatchTotals {
        int Runs = 0, SinceHundred = 0, Wickets = 0, RunsGiven = 0;
        bool HasFifty = false, HasPlayed = false;
        int Experience = 0; // points that are added to the user's experience at the end of the match
        static UserMatchTotals Capture();
        void Restore() const;
    };
    struct EditedFieldPresets { // field presets that were edited during this match
        std::map<int, std::vector<CFielderSetting_EFieldingPositionName>> Places; // the fielders' positions by the preset's index
        static EditedFieldPresets Capture();
        void Restore() const; // only possible once the fielders exist
    };

    std::shared_ptr<CMatchDataVO> m_UserMatchData, m_OpponentMatchData;
    std::shared_ptr<std::vector<std::string>> m_CurrentOverData = std::make_shared<std::vector<std::string>>();
    std::shared_ptr<std::vector<std::shared_ptr<CBallDataVO>>> m_BallDataVO;
    std::shared_ptr<TestMatchData> testMatchData;
    std::string m_CurrentRunRate = "0", m_TargetRunRate = "0";
    std::shared_ptr<std::vector<std::shared_ptr<CPartnership>>> m_lstOfPartnership;
    std::map<int, int> m_ListHattrickCheck;
    CWorldTourTeam_EMatchStatus MatchResult{};
    std::string MatchResultDescription;
    CGameSettings_EMatchInnings currentMatchInning;
    int16_t OverCount = 0, PowerPlayOvers = 0;
    int m_FielderSetting_ID = 0;
    CBowlingData_EBowlingSide m_CurrentBowlingSide{};
    int m_Current_BattingTeam_ID = 0, m_Current_BowlingTeam_ID = 0, CurrentStadiumID = 0;
    CGameFSM_EGameMode CurrentGameMod{};
    bool m_SwitchInGameCamera = false;
    int NoOfBouncersInCurrentOver = 0;
    CommentaryManager_LanguageType m_LanguageType{};
    CommentaryManager_Commentator m_Commentator{};
    std::optional<float> m_EnviromentIntesityMultiplier, m_AmbientLightColorR, m_AmbientLightColorG, m_AmbientLightColorB,
        m_AmbientLightColorA;
    std::optional<bool> m_EnableFog;
    std::optional<float> m_FogColorR, m_FogColorG, m_FogColorB, m_FogColorA, m_FogStart, m_FogEnd;
    std::optional<int> m_Reward_Win_QuickMatch, m_Reward_Loss_QuickMatch;
    std::string m_CurrentLiveOpsMatchID, m_CurrentLiveOpsMatchType;
    std::vector<int> m_GoalCounts; // how far the user has come with each goal of a scripted match
    std::optional<bool> m_IsWon;   // whether the user has reached the goals of a scripted match; empty until that is decided
    UserMatchTotals m_OwnPart;     // the user's totals in this match, for the profile
    EditedFieldPresets m_OwnFields;
    std::map<std::string, std::string> m_Facts; // all `SavedMatchVariable` values by name, as JSON
    bool m_autoplay_Used = false;
    // True if the last ball was shown to its end. Only then do the goals of the match and of the week count the ball.
    bool m_IsBallShown = true;
    bool m_IsBallCounted = true;          // the last ball is counted in the user's profile
    bool m_IsReviewOpen = false;          // the user has not answered yet whether to review the last decision
    std::optional<bool> m_ReviewFoundOut; // the verdict of a review that the user has not seen yet: true for out
    // Wickets that reviews have added, or taken back, and that the user's profile does not contain yet.
    int m_WicketsByReview = 0;
    int16_t m_RowBefore = 0; // the bowler's wickets in a row before the last ball
    std::string m_TieBefore; // the scores of the tied match that this super over decides
    int m_OversBefore = 0;   // the length of the tied match in overs
    int m_EntryFee = 0;      // the fee of a tournament match, which the user pays again for another try
    std::shared_ptr<SaveOnGoingMatchData> m_SaveOnGoingMatchData;
    std::vector<int16_t> m_NoBallsOnBall;

    CMatchData();
    void setMatchData(const CMatchScoreManager& score);
    void SetTestMatchData(const CMatchScoreManager& score);
    // saves the user's progress towards the goals of a scripted match
    void SaveGoalProgress(const LiveOpsChallengeManager& series);
    // null while the list of balls is empty, as before the first ball or after a simulated over
    std::shared_ptr<CBallDataVO> GetLastBallData() const;
    static std::shared_ptr<CBallDataVO> ReplayedBall(); // the ball that is being replayed, otherwise null
    const auto& CurrentOverData() const { return m_CurrentOverData; }
    void SetCurrentOverData(std::shared_ptr<std::vector<std::string>> over) { m_CurrentOverData = std::move(over); }
    const auto& BallDataVO() const { return m_BallDataVO; }
    void SetBallDataVO(std::shared_ptr<std::vector<std::shared_ptr<CBallDataVO>>> balls) { m_BallDataVO = std::move(balls); }
};
