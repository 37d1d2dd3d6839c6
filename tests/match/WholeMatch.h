#pragma once
#include "Play.h"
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

// Quick matches of one over a side, from the toss to the menu. The hand strikes at every ball and bowls as well as it can.
class WholeMatch : public Play {
protected:
    using Page = VQ_UIPage_EUIPageId;
    Ref<CGameFSM> Game;
    Ref<CMatchScoreManager> Score;
    std::optional<SimulatedPlayer> Person; // plays in place of the hand that never errs
    bool HasStruck = false;
    int OwnSide = 40009, OtherSide = 40011;
    int BallsBowled = 0; // by both sides, when the result was told

    static Ref<VQ_UIPage> Shown(Page page);
    void SetUp() override;
    void EnterMenu(bool isNewPlayer);
    static int Coins(), Cash(); // more than a new player has, in this run and the later ones
    void Prepare();
    virtual void Bat();
    virtual void CallRuns();
    virtual void Bowl();
    void BatFirst(); // once the toss can be seen
    void PlayUntil(const std::function<bool()>& holds);
    void PlayUntilHeDefends();
    void ChooseWorldCup(); // what he has made, batting first
    void PlayToTheEnd();
    static bool IsBallDue(); // it waits for the user, who bats or bowls
    void RunOutTheLastMan();
    void Tie(); // with the next ball, in the second innings
    // The ball counts as one that the umpire has decided like this; the user asks, and the next ball can be played.
    void ReviewAfterFirstBall(Page control, CGameSettings_EWicketType decision);
    static void ExpectEverybodyInFullSize();
    static bool IsIn(CInGameState_StateEvents phase);
    static int Striker();
    static bool IsMute();
    static std::shared_ptr<CMatchData> Saved();
    static void WriteAll(); // what a run has kept, before it is killed
};
