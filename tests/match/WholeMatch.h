#pragma once
#include "GameTest.h"
#include "match/SimulatedPlayer.h"

namespace CGameSettings {}
class CGameFSM;
class CMatchData;
class CMatchScoreManager;
class VQ_UIPage;
enum class CGameSettings_EWicketType;
enum class CInGameState_StateEvents;
enum class VQ_UIPage_EUIPageId;

namespace S = CGameSettings;

// Plays quick matches of one over a side, from the toss back to the menu. By default a perfect player plays a stroke at every
// ball and bowls good balls.
class WholeMatch : public GameTest {
protected:
    using Page = VQ_UIPage_EUIPageId;
    Ref<CGameFSM> Game;
    Ref<CMatchScoreManager> Score;
    std::optional<SimulatedPlayer> SimulatedUser; // if set, plays for the user, and makes errors
    bool HasPlayedStroke = false;
    // The user's own team is Pakistan. Each new user begins with India, and many given matches are played by India, too: with
    // India as his own, no test would notice if the game mixes up his team and that of the match.
    int UserTeamId = 40014, OpponentTeamId = 40011;
    std::string OwnTeamName() const; // in capitals, as on most pages
    int BallsBowled = 0;             // in the whole match, by both teams; only set when the result is shown

    // Returns the page, or null if it is not visible.
    static Ref<VQ_UIPage> Shown(Page page);
    void SetUp() override;
    void LaunchToMainMenu(bool isNewPlayer);
    static int Coins(), Cash(); // the amount gained since the account was created, also across restarts of the game
    void SetUpQuickMatch();
    virtual void Bat();
    virtual void CallRuns();
    virtual void Bowl();
    void BatInMatchOf(int overs); // sets up a quick match and plays until its first ball is due
    void ChooseToBatFirst();      // waits until the toss page can be used
    void PlayUntil(const std::function<bool()>& holds);
    // Only for matches in which the user bats first.
    void PlayUntilAIChase();
    void ChooseWorldCup();
    void PlayToTheEnd();
    static bool IsBallDue(); // true while the match waits for the user to bat or bowl
    void EndInningsByRunOut();
    // Pays to have balls simulated. The account takes the coins, but the response is lost. Then the page with the prices opens
    // again.
    void PayForSimulationUnheard(const std::string& button);
    void EndInTie(); // gives both sides the same score after the next ball of the second innings
    // Replaces the umpire's decision about the last ball by `decision`, and lets the user ask for a review. The match must go on
    // with the next ball.
    void CheckReviewOfLastBall(Page control, CGameSettings_EWicketType decision);
    static void ExpectPlayersInFullSize();
    static bool IsInPhase(CInGameState_StateEvents phase);
    static int Striker();
    static bool AreSoundsMuted();
    static std::shared_ptr<CMatchData> LoadSavedMatch();
    static void FlushSaves(); // writes all saves to disk, because the process is killed afterwards
};
