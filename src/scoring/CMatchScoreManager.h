// The score manager: the records of the running match, all questions about its score, and what follows from its end.
#pragma once
#include "bowling/CBowlingData.h"
#include "data/CGameSettings_Fielding.h"
#include "data/SavedMatchVariable.h"
#include "foundation/CGameManager.h"
#include "platform/core/Random.h"
#include "scoring/ScoreBook.h"

class AnalyticsEventParameters;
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
    using BallSymbols = ScoreBook::BallSymbols;
    using EMatchStatus = CWorldTourTeam_EMatchStatus;
    using EWicketType = CGameSettings_EWicketType;
    using EBallType = CGameSettings_EBallType;

    CBowlingData_EBowlingSide& CurrentBowlingSide = CBowlingData::bowlingSide;
    int& FielderSettingID = CGameSettings::m_ifieldsetID;
    bool m_autoplay_Used = false;
    // Questions that the user had not answered yet when the match was left
    bool m_MustUserChooseOpeners = false, m_MustUserChooseBowler = false;
    // Id of a batsman who is out. Until the user chooses a successor, the next one in the order has taken the place.
    int m_BatsmanToReplace = 0;
    // The match was left while its last ball was still shown, so the AI captain has not reacted to that ball yet.
    bool m_WasLeftDuringLastBall = false;
    EMatchStatus MatchResult{}; // from the user's point of view
    std::string MatchResultDescription;
    // title and text of a message that tells which round the user's team has reached, or that it is out of the cup
    std::pair<std::string, std::string> m_CupProgressMessage;
    // User data that is only saved if the user accepts the defeat. A new try discards it.
    std::map<std::string, std::string> m_UserDataAfterDefeat;
    bool m_IsCupPrizeForfeited = false; // the user had so much of the cup simulated that it pays no prize
    std::string m_TiedMatchScores;      // the score of the tied match that this super over decides
    int m_TiedMatchOvers = 0;           // the length of the tied match in overs, which decides the prize
    Random random;

    // For test matches: who batted in the first and in the third innings, and the records of both teams after two innings (1_2)
    // and after four (3_4)
    bool recIsFirstInningPlayerBatting = false, recIsThirdInningPlayerBatting = false, recIsFollowOn = false;
    bool isFollowOnDecided = false; // the user or the AI has decided whether to enforce the follow-on
    bool isFirstInningsDeclared = false, isSecondInningsDeclared = false, isThirdInningsDeclared = false;
    Side rec_m_UserMatchData_1_2, rec_m_OpponentMatchData_1_2, rec_m_UserMatchData_3_4, rec_m_OpponentMatchData_3_4;

    const PerMatchVariables ResetForEachMatch{m_CurrentRunRate, m_autoplay_Used, MatchResult, MatchResultDescription,
                                              m_IsCupPrizeForfeited};
    const PerMatchVariables ResetUnansweredQuestions{m_MustUserChooseOpeners, m_MustUserChooseBowler, m_BatsmanToReplace,
                                                     m_WasLeftDuringLastBall};
    const SavedMatchVariable SavedHasXpForPartnership25{"XpFlag25", m_XpFlag25},
        SavedHasXpForPartnership50{"XpFlag50", m_XpFlag50}, SavedHasXpForPartnership100{"XpFlag100", m_XpFlag100};
    const PerMatchVariables ResetTiedMatch{m_TiedMatchScores, m_TiedMatchOvers};
    const PerMatchVariables ResetTestMatch{recIsFollowOn, isFollowOnDecided, isFirstInningsDeclared, isSecondInningsDeclared,
                                           isThirdInningsDeclared};
    const PerMatchVariables ResetInningsRecords{rec_m_UserMatchData_1_2, rec_m_OpponentMatchData_1_2, rec_m_UserMatchData_3_4,
                                                rec_m_OpponentMatchData_3_4};

    std::function<void(const Players&, int)> OnPlayerCardsSelected; // called once the user's eleven players are complete
    std::function<void(const BallSymbols&)> m_UpdatePreviousOverContentHUD;
    std::function<void(EMatchStatus)> QuickMatchResultCallback;
    std::vector<int> m_TeamIdDetails; // always empty, so that the matches of all teams are counted

    CMatchScoreManager();

    // Defined in CMatchScoreManager.cpp: which team bats, and who comes next
    static Ref<CMatchScoreManager> GetMatchScoreManagerInstance();
    static Ref<CGameModuleHandler> GameModuleHandler();
    static Ref<CGameFSM> GameFSM();
    const std::shared_ptr<std::vector<std::shared_ptr<CBallDataVO>>>& BallDataVO() const { return m_BallDataVO; }
    void SetBallDataVO(std::shared_ptr<std::vector<std::shared_ptr<CBallDataVO>>> balls) { m_BallDataVO = std::move(balls); }
    const std::shared_ptr<BallSymbols>& CurrentOverData() const { return m_CurrentOverData; }
    void SetCurrentOverData(std::shared_ptr<BallSymbols> symbols) { m_CurrentOverData = std::move(symbols); }
    void OnStart() override;
    void OnStop() override;
    Side GetMatchDataForMultiplayer(bool hasGameStarted, bool isBattingMatchDataNeeded) const;
    Side BattingSide() const; // the batting team's record, in all modes
    Side BowlingSide() const;
    void storeInningsData();
    void ResetRecordsForThirdInnings(); // gives the same players empty records
    void ResetAfterInningData() { m_CurrentRunRate = "0"; }
    // The next three functions return -1 if nobody is left.
    static int GetNextNormalBowler(const CMatchDataVO& matchdata, int currentBowlerID);
    static int GetNextRandomBowler(const CMatchDataVO& matchdata, int currentBowlerID);
    static int GetNextNotOutBatsman(const CMatchDataVO& matchdata);
    static bool IsBatsmanOut(const Players& a_TeamData, int a_iID);

    // Defined in CMatchScoreManager_SetUp.cpp: fills both teams from the databases of teams and players
    void InitialiseTeams();
    void InitialiseTeamsForTournament();
    void AssignDataForBothTheTeams() { StartTeamSetUp({}); }
    void AssignDataForBothTheTeamsWhileResume() {}
    void AssignTierDataForPlayers();
    void setTeamStrengthData();
    void SetQuickMatchPlayerData();
    void SetTournamentPlayerData() {} // empty, because the players were copied with their skills
    void SetPlayerData() {}
    static std::shared_ptr<CTeamDataVO> GetWicketKeeperFromTheList(const Players& a_TeamData);

    // Defined in CMatchScoreManager_Booking.cpp: books each ball. The id 0 stands for the current striker, non-striker or bowler.
    void SetCurrentBallData();
    void AddBallData(int a_RunsScored, EWicketType a_WicketType, EBallType a_BallType);
    // Saves a ball that has ended, before it is booked. `runOut` is the batsman who is out, although the third umpire has not
    // shown it yet.
    void SaveUnbookedBall(Ref<CBatsman> runOut);
    // Saves the match as it will be after `book`, and changes nothing else. `isCounted`: the user's profile already contains the
    // ball.
    void SaveAsIfBallScored(const std::function<void()>& book, bool isCounted = true);
    // Books a ball into the scorecards, the over and the partnership. Does not update the user's profile, and gives experience
    // points only for partnerships.
    std::shared_ptr<CBallDataVO> BookIntoScorecards(int runs, EWicketType wicket, EBallType type, int strikerId, int nonStrikerId,
                                                    int bowlerId);
    void InitiateAddBallData(int a_RunsScored, EWicketType a_WicketType, EBallType a_BallType, int currentStrikerID,
                             int currentNonStrikerID, int currentBowlerID);
    void SetDataForBall(const CBallDataVO& ballDataVO, CMatchDataVO& battingTeam, CMatchDataVO& bowlingTeam, bool autoSimulation,
                        int currentStrikerID, int currentNonStrikerID, int currentBowlerID);
    void SetDataForBallSuperOver(const CBallDataVO& ballDataVO, CMatchDataVO& battingTeam, CMatchDataVO& bowlingTeam,
                                 bool autoSimulation, bool isStrikerOut, bool isNonStrikerOut);
    void SetLastOversData(const CBallDataVO& a_ballDataVO);
    void SetPartnershipData(int m_BatsmanID1, int m_BatsmanID2, const CBallDataVO& m_data);
    void GameEventTesting() { HatrickTest(); } // called before the ball is booked
    void HatrickTest();
    bool IsGoingTobeHattrick(); // true if a wicket with the ball in play would complete a hat-trick
    bool HasCompletedHattrick(const CBallDataVO& booked) const;

    // Defined in CMatchScoreManager_Online.cpp: the room's master books the ball and sends it to the other device
    void SendBallDataToPeer(int a_RunsScored, EWicketType a_WicketType, EBallType a_BallType);
    void OnBallDataInputReceived(const BallDataInputsForMultiplayer& block);

    // Defined in CMatchScoreManager_Queries.cpp: the score, the over and the last balls
    int GetTotalScore() const;
    int GetTargetScore() const; // the score that the batting team has to exceed
    int GetTotalWickets() const;
    int GetTotalBalls() const;
    int CountMostlySimulatedInnings() const; // how many innings of this match were mostly simulated
    int GetOverAllOvers() const;             // completed overs of both teams
    void RunRateCalculations();
    float GetTargetRunRateForAI() const;
    // The next six functions count since the current bowler came on.
    int GetRunsThisOver() const;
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
    void MoveSymbolsToPreviousOver(); // the symbols of the current over become those of the last over
    void ResetHattrickOnOverEnd() { hatrickCounterAtBall = -1; }
    void TriggerBallPositionBIEvent() {}

    // Defined in CMatchScoreManager_Ends.cpp: whether the innings, the day or the match is over
    bool isInningsCompleted() const;
    bool isAllWicketsGone() const;
    bool isOverCompleted() const;
    bool isDayCompleted() const;
    int getTestMatchStatus(); // returns a `CGameSettings::EMatchStatus`
    bool checkAIDeclare(int totalScore, int targetScore);
    static bool is25PercentChance();
    static bool is50PercentChance();
    static bool is75PercentChance();
    void SetTestMatchResult();

    // Defined in CMatchScoreManager_Results.cpp: who has won, and how the user is rewarded
    void SetMatchResult();
    void SetQuikMatchResult();
    void CheckForQPLMatchResult();
    void SetMultiplayerMatchResult();
    void MakeOpponentWinnerDueToDisconnection(bool isWonByPlayerA);
    void SetTotalPlayedAndWinningMatches();
    // True if the statistics already contain this match, which must be counted only once. Its result is decided again after a
    // super over, or if the game was closed before the user had answered whether to try again.
    bool WasAddedToStatistics() const;
    void MarkAsAddedToStatistics() const; // so that the match is not counted again
    void DeleteSavedMatch() const;        // deletes the saved match once the account has received all that came before
    std::string ScoresText() const;       // the scores of both teams, once the match is over
    float GetRunrate(bool returnPlayerRR);
    float OverInPercantage(int ballPlayed);
    void PlayMatchStatusCommentary();

    // Defined in CMatchScoreManager_League.cpp: continues a tournament after the user's match
    void SetQPLTournamentResult();
    void ShowCupProgressMessage(); // the message whether the user's team stays in the cup, shown after the result
    void SaveDefeatWithoutRetry(); // saves the result of the lost match, because the user does not play it again
    void UndoDefeat();             // the user has paid for another try
    void MatchResultForCurrentGroupFixture();
    void UpdateMatchDataAfterMatchComplete(CWorldTour& tour, const CWorldTourTeam& tourTeam);

    // Defined in CMatchScoreManager_Events.cpp: experience, the user's statistics and analytics, for each ball and each over
    void SetUserXp(const CBallDataVO& ballDataVO);
    void SetUserProfileDataOnBallOutcome(const CBallDataVO& ballDataVO);
    // Corrects the profile after a review. `wickets` are the wickets that the review has added; negative if it has taken some
    // back.
    void AddReviewedWicketsToProfile(int wickets);
    // does nothing in matches that do not count for the profile
    void UpdateProfile(const std::function<void(OverBasedProfileData&)>& change) const;
    bool IsMaidenSoFar() const;
    void CheckIfMaidenOver();
    bool MaidenOverCheckForUserProfile();
    void EventOverComplete();
    void TriggerLastBallBiEvents(const CBallDataVO&) {}
    void TriggerLastBallEventWithCommanParameters(const std::string&, int) {}
    void TriggerBatBallContactBIEvent() {}
    void TournamentFinishEvent(const std::string&) {}
    static void AddTournamentParameters(AnalyticsEventParameters& values); // adds the tournament's stage, group and match
    Task<> ReduceUserTeamEnergy() { return {}; }

    // Defined in CMatchScoreManager_Tables.cpp: points tables, and the simulated matches between teams of the AI
    float GetNetRunrate();
    void GivePoints();
    void GivePointsForGroupFixture();
    void CalculateAIMatchTillNextUserMatch();
    void CalculateAIMatchTillNextUserMatchInGroupFixture();

    // Defined in CMatchScoreManager_Progress.cpp: saves, restarts and deletes tournaments
    void RestartTournament();
    void RestartGroupTournament();
    void LockTournamentOnResetOrComplete();
    void ClearTournamentData(); // only deletes tournaments without groups
    void ClearGroupTournamentData();
    void SaveSerializedDataIfMatchNotCompleted(bool currentGroupFinalCompleted);

    // Defined in CMatchScoreManager_Resume.cpp: resumes a saved match
    void ResumeMatch(std::shared_ptr<CMatchData> snapshot); // restores records, settings and situation from the save

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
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
    void PickRandomWinner(CWorldTourTeam& match,
                          bool isSecondTeamFavourite = false); // chooses the winner of a match between two AI teams
    void RecordTournamentMatchResult(CWorldTourTeam& match);   // enters the result of the user's match
    bool ContinueOrEndKnockOut(const StageList& stages);
    bool EndTournamentAfterFinal(const CWorldTourTeam& final);
    bool EndAndRestartTournament(const char* title, const std::string& text, const std::string& stage);
    bool StartNewTournament(const std::string& stage);
    void SaveTournament();
    void PostponeCupResultAfterDefeat();
    void DecideLimitedOversResult();
    std::string WinnerText(const std::string& winner, const std::string& margin) const;
    std::string WicketsLeftText() const;
    void RestoreScoreRecords(const CMatchData& saved);
    void RestoreSettings(CMatchData& saved);
    void ReplaceBatsmenWhoAreOut();
    void StartNextInningsOnResume();
    int CurrentBowler();
    void ResetRecords();
    void StartTeamSetUp(std::function<void()> done);
    Routine SetUpTeams(std::function<void()> done);
    RoutineHandle TeamSetUpRoutine; // runs while the players' cards are loaded
};
