// The score keeper: the records of the running match, every question about its score, and what follows from its end.
#pragma once
#include "bowling/CBowlingData.h"
#include "data/CGameSettings_Fielding.h"
#include "data/KeptFact.h"
#include "foundation/CGameManager.h"
#include "platform/core/Random.h"
#include "scoring/ScoreBook.h"

class AnalyticsValues;
class CBatsman;
class CGameFSM;
class CGameModuleHandler;
class CMatchData;
enum class CGameSettings_EBallType;
enum class CGameSettings_EWicketType;
enum class CGameSettings_OutTypeForAchievement;
enum class CWorldTourTeam_EMatchStatus;
struct BallDataInputsForMultiplayer;
struct CFixtures;
struct CTeamDataVO;
struct CWorldTour;
struct CWorldTourTeam;
struct OverBasedProfileData;
struct teamstats;

class CMatchScoreManager : public QB::CQBGameManager, public ScoreBook {
public:
    using Side = ScoreBook::Side;
    using Players = std::vector<std::shared_ptr<CTeamDataVO>>;
    using Symbols = ScoreBook::Symbols;
    using EMatchStatus = CWorldTourTeam_EMatchStatus;
    using EWicketType = CGameSettings_EWicketType;
    using EBallType = CGameSettings_EBallType;

    CBowlingData_EBowlingSide& CurrentBowlingSide = CBowlingData::bowlingSide;
    int& FielderSettingID = CGameSettings::m_ifieldsetID;
    bool m_autoplay_Used = false;
    int16_t m_PaidDay = 0; // of a test match: the computer plays what is left of it
    int m_PaidInnings = 0; // of any other: the same, from 1
    // What the user has yet to decide, as the match was left while he was asked
    bool m_AsksWhoOpens = false, m_AsksWhoBowls = false;
    int m_AsksForPlaceOf = 0;     // the batsman who is out; who stands there now is next in the order
    bool m_HasUnseenBall = false; // the computer's captain could not answer the last one before the match was left
    EMatchStatus MatchResult{};   // as the user sees it
    std::string MatchResultDescription;
    std::pair<std::string, std::string> m_CupNews; // title and text: where the cup leads him, or that he is out
    std::map<std::string, std::string> m_Defeat;   // what the account will know of the cup, unless the match is tried again
    bool m_IsCupSimulated = false;                 // mostly: the computer has won it, and its prize is not paid
    std::string m_TieBefore;                       // the scores of the match that this super over decides
    int m_OversBefore = 0;                         // and its length, by which the winner is paid
    Random random;

    // Test matches: both sides after the first two innings, and after the last two
    bool recIsFirstInningPlayerBatting = false, recIsThirdInningPlayerBatting = false, recIsFollowOn = false;
    bool isFollowOnDecided = false; // whoever may enforce it has been asked
    bool isFirstInningsDeclared = false, isSecondInningsDeclared = false, isThirdInningsDeclared = false;
    Side rec_m_UserMatchData_1_2, rec_m_OpponentMatchData_1_2, rec_m_UserMatchData_3_4, rec_m_OpponentMatchData_3_4;

    const MatchFacts OfThisMatch{m_CurrentRunRate, m_autoplay_Used, MatchResult, MatchResultDescription, m_IsCupSimulated};
    const MatchFacts OfItsQuestions{m_AsksWhoOpens, m_AsksWhoBowls, m_AsksForPlaceOf, m_HasUnseenBall};
    const KeptFact PaidInningsIsKept{"PaidInnings", m_PaidInnings};
    const KeptFact Xp25IsKept{"XpFlag25", m_XpFlag25}, Xp50IsKept{"XpFlag50", m_XpFlag50}, Xp100IsKept{"XpFlag100", m_XpFlag100};
    const MatchFacts OfItsTie{m_TieBefore, m_OversBefore};
    const MatchFacts OfThisTest{
        m_PaidDay, recIsFollowOn, isFollowOnDecided, isFirstInningsDeclared, isSecondInningsDeclared, isThirdInningsDeclared};
    const MatchFacts OfItsInnings{rec_m_UserMatchData_1_2, rec_m_OpponentMatchData_1_2, rec_m_UserMatchData_3_4,
                                  rec_m_OpponentMatchData_3_4};

    std::function<void(const Players&, int)> OnPlayerCardsSelected; // the user's eleven is complete
    std::function<void(const Symbols&)> m_UpdatePreviousOverContentHUD;
    std::function<void(EMatchStatus)> QuickMatchResultCallback;
    std::vector<int> m_TeamIdDetails; // teams whose matches are counted

    CMatchScoreManager();

    // CMatchScoreManager.cpp
    static Ref<CMatchScoreManager> GetMatchScoreManagerInstance();
    static Ref<CGameModuleHandler> GameModuleHandler();
    static Ref<CGameFSM> GameFSM();
    const std::shared_ptr<std::vector<std::shared_ptr<CBallDataVO>>>& BallDataVO() const { return m_BallDataVO; }
    void SetBallDataVO(std::shared_ptr<std::vector<std::shared_ptr<CBallDataVO>>> balls) { m_BallDataVO = std::move(balls); }
    const std::shared_ptr<Symbols>& CurrentOverData() const { return m_CurrentOverData; }
    void SetCurrentOverData(std::shared_ptr<Symbols> symbols) { m_CurrentOverData = std::move(symbols); }
    void OnStart() override;
    void OnStop() override;
    Side GetMatchDataForMultiplayer(bool hasGameStarted, bool isBattingMatchDataNeeded) const;
    Side BattingSide() const; // in any mode
    Side BowlingSide() const;
    void storeInningsData();
    void BeginSecondHalf(); // of a test match: the same players bat and bowl again, and nothing of what they did counts for it
    void ResetAfterInningData() { m_CurrentRunRate = "0"; }
    static int GetNextNormalBowler(const CMatchDataVO& matchdata, int currentBowlerID); // these three: -1 for nobody
    static int GetNextRandomBowler(const CMatchDataVO& matchdata, int currentBowlerID);
    static int GetNextNotOutBatsman(const CMatchDataVO& matchdata);
    static bool IsBatsmanOut(const Players& a_TeamData, int a_iID);

    // CMatchScoreManager_SetUp.cpp: both sides, from the databases of teams and players
    void InitialiseTeams();
    void InitialiseTeamsForTournament();
    void AssignDataForBothTheTeams() { StartSetUp({}); }
    void AssignDataForBothTheTeamsWhileResume() {}
    void AssignTierDataForPlayers();
    void setTeamStrengthData();
    void SetQuickMatchPlayerData();
    void SetTournamentPlayerData() {} // the players' attributes are their own since they were copied
    void SetPlayerData() {}
    static std::shared_ptr<CTeamDataVO> GetWicketKeeperFromTheList(const Players& a_TeamData);

    // CMatchScoreManager_Booking.cpp: once for every ball. The id 0 stands for whoever plays that part now.
    void SetCurrentBallData();
    void AddBallData(int a_RunsScored, EWicketType a_WicketType, EBallType a_BallType);
    void SaveSeenBall(Ref<CBatsman> runOut); // before it is booked. He is out, though the third umpire has yet to say so
    void SaveAhead(const std::function<void()>& book, bool isCounted = true); // for the player's profile
    // Into the cards of both sides, the over and the partnership, and no further.
    std::shared_ptr<CBallDataVO> EnterBall(int runs, EWicketType wicket, EBallType type, int strikerId, int nonStrikerId,
                                           int bowlerId);
    void InitiateAddBallData(int a_RunsScored, EWicketType a_WicketType, EBallType a_BallType, int currentStrikerID,
                             int currentNonStrikerID, int currentBowlerID);
    void SetDataForBall(const CBallDataVO& ballDataVO, CMatchDataVO& battingTeam, CMatchDataVO& bowlingTeam, bool autoSimulation,
                        int currentStrikerID, int currentNonStrikerID, int currentBowlerID);
    void SetDataForBallSuperOver(const CBallDataVO& ballDataVO, CMatchDataVO& battingTeam, CMatchDataVO& bowlingTeam,
                                 bool autoSimulation, bool isStrikerOut, bool isNonStrikerOut);
    void SetLastOversData(const CBallDataVO& a_ballDataVO);
    void SetPartnershipData(int m_BatsmanID1, int m_BatsmanID2, const CBallDataVO& m_data);
    void GameEventTesting() { HatrickTest(); } // before the ball is booked
    void HatrickTest();
    bool IsGoingTobeHattrick(); // if the ball in play takes a wicket
    bool HasCompletedHattrick(const CBallDataVO& booked) const;

    // CMatchScoreManager_Online.cpp: the room's master books the ball and tells the other device
    void PublishBallData(int a_RunsScored, EWicketType a_WicketType, EBallType a_BallType);
    void OnBallDataInputReceived(const BallDataInputsForMultiplayer& block);

    // CMatchScoreManager_Queries.cpp: the score, the over and the last balls
    int GetTotalScore() const;
    int GetTargetScore() const; // the score to pass
    int GetTotalWickets() const;
    int GetTotalBalls() const;
    int InningsSimulated() const; // of this match, which the user has left to the computer
    int GetOverAllOvers() const;  // of both sides
    void RunRateCalculations();
    float GetTargetRunRateForAI() const;
    int GetRunsThisOver() const; // these six: since the bowler came on
    int GetByesThisOver() const;
    int GetNoBallsThisOver() const;
    int GetWideThisOver() const;
    int GetSixesThisOver() const;
    int GetWicketsThisOver() const;
    static bool IsBallHitByBatsman(const CBallDataVO& ball);
    static bool IsNumber(std::string_view text);
    std::string GetCurrentOverBiDataBowl() const;
    std::string GetCurrentOverBiDataBat() const;
    bool ISWicketOnLastBall() const;
    int LastRunScoredByBatsmanWithID(int aID) const;
    bool LastBallByCurrentBowlerIsAWicket(int aID) const;
    bool LastBallByCurrentIsWide(int aID) const;
    void setDataForStrikerAndNonStriker();
    void TestOverComplete();
    void ResetThisOverData(bool sendBiEvents);
    void EndOver(); // its symbols are those of the finished one then
    void ResetHattrickOnOverEnd() { hatrickCounterAtBall = -1; }
    void TriggerBallPositionBIEvent() {}

    // CMatchScoreManager_Ends.cpp: is the innings over, the day, the match?
    bool isInningsCompleted() const;
    bool isAllWicketsGone() const;
    bool isOverCompleted() const;
    bool isDayCompleted() const;
    int getTestMatchStatus(); // a CGameSettings::EMatchStatus
    bool checkAIDeclare(int totalScore, int targetScore);
    static bool is25PercentChance();
    static bool is50PercentChance();
    static bool is75PercentChance();
    void SetTestMatchResult();

    // CMatchScoreManager_Results.cpp: who has won, and what the player gets for it
    void SetMatchResult();
    void SetQuikMatchResult();
    void CheckForQPLMatchResult();
    void SetMultiplayerMatchResult();
    void MakeOpponentWinnerDueToDisconnection(bool isWonByPlayerA);
    void SetTotalPlayedAndWinningMatches();
    bool IsCounted() const;     // its result is shown again
    void NoteCounted() const;   // which may happen if the player is asked something first
    void ForgetSave() const;    // once the account knows what he has answered
    std::string Scores() const; // of both sides, the first one first
    float GetRunrate(bool returnPlayerRR);
    float OverInPercantage(int ballPlayed);
    void PlayMatchStatusCommentary();

    // CMatchScoreManager_League.cpp: a tournament goes on after the user's match
    void SetQPLTournamentResult();
    void TellCupNews();    // whether he goes on, once he has taken the result
    void AcceptDefeat();   // there is no other try
    void TakeBackDefeat(); // another try is paid
    void MatchResultForCurrentGroupFixture();
    void UpdateMatchDataAfterMatchComplete(CWorldTour& tour, const CWorldTourTeam& tourTeam);

    // CMatchScoreManager_Events.cpp: experience, the player's figures and analytics, ball by ball and over by over
    void SetUserXp(const CBallDataVO& ballDataVO);
    void SetUserProfileDataOnBallOutcome(const CBallDataVO& ballDataVO);
    void CorrectProfile(int wickets);                                                   // more than were booked, after a review
    void ChangeProfile(const std::function<void(OverBasedProfileData&)>& change) const; // where the match counts for it
    bool IsMaidenSoFar() const;                                                         // the over that is bowled
    void CheckIfMaidenOver();
    bool MaidenOverCheckForUserProfile();
    void EventOverComplete();
    void TriggerLastBallBiEvents(const CBallDataVO&) {}
    void TriggerLastBallEventWithCommanParameters(const std::string&, int) {}
    void TriggerBatBallContactBIEvent() {}
    void TournamentFinishEvent(const std::string&) {}
    static void AddTournament(AnalyticsValues& values); // its stage, group and match
    Task<> ReduceUserTeamEnergy() { return {}; }

    // CMatchScoreManager_Tables.cpp: points tables, and the matches that the computer's sides play among themselves
    float GetNetRunrate();
    void GivePoints();
    void GivePointsForGroupFixture();
    void CalculateAIMatchTillNextUserMatch();
    void CalculateAIMatchTillNextUserMatchInGroupFixture();

    // CMatchScoreManager_Progress.cpp: tournaments are saved, begun anew and forgotten
    void RestartTournament();
    void RestartGroupTournament();
    void LockTournamentOnResetOrComplete();
    void ClearTournamentData(); // of the leagues
    void ClearGroupTournamentData();
    void SaveSerializedDataIfMatchNotCompleted(bool currentGroupFinalCompleted);

    // CMatchScoreManager_Resume.cpp
    void ResumeMatch(std::shared_ptr<CMatchData> snapshot); // of its records, settings and situation

    // Older names, which nothing here calls
    int GetExtras() const;
    int GetFirstInningWickets() const;
    static int GetTotalTestMatchDayBalls();
    std::vector<std::shared_ptr<CBallDataVO>> GetBallData(int a_teamId) const;
    std::shared_ptr<CBallDataVO> GetBallDataFromIndex(int index) const;
    bool GetIfAnyBatsmanOutBy(CGameSettings_OutTypeForAchievement a_OutType);
    int GetDuckCountOfOpponent();
    int GetHighestRunScorer();
    bool SetSemiFinalMatchResult(CFixtures& Fixtures, int index, const teamstats& userTeam, bool currentGroupSemifinalCompleted);
    bool IsUserQualifiedForSemiFinal(const teamstats& userTeam);
    void RemoveUnusedTrajectoryPoints();
    void GivePointsForVPL();

private:
    using StageList = std::vector<std::shared_ptr<CFixtures>>;
    void DecideByChance(CWorldTourTeam& match, bool isReversed = false); // between two sides of the computer
    void BookTournamentMatch(CWorldTourTeam& match);                     // the user's
    bool GoOnInKnockOut(const StageList& stages);
    bool EndWithFinal(const CWorldTourTeam& final);
    bool EndRun(const char* title, const std::string& text, const std::string& stage);
    bool ForgetRun(const std::string& stage);
    void SaveTournament();
    void BookDefeat();
    void DecideLimitedOvers();
    std::string WonBy(const std::string& winner, const std::string& margin) const;
    std::string WicketsLeft() const; // of the side that is in
    void RestoreRecords(const CMatchData& saved);
    void RestoreSettings(CMatchData& saved);
    void ReplaceWhoIsOut();
    void ChangeSides();
    int CurrentBowler();
    void StartRecords();
    void StartSetUp(std::function<void()> done);
    Routine SetUpSides(std::function<void()> done);
    RoutineHandle SetUp; // while the players' cards are on the way
};
