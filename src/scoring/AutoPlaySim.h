// Simulates part of a match: the result of each ball is drawn at random, and booked like the result of a played ball.
#pragma once
#include "foundation/CUtilities_Chance.h"
#include "platform/core/Listeners.h"

enum class CBallDataVO_eBallBoundryType;
enum class CGameSettings_EBallType;
enum class CGameSettings_EWicketType;
enum class EAutoPlayType;
struct CBallDataVO;
struct CMatchDataVO;
struct CTeamDataVO;

// Has shared ownership, because a simulation may have to wait for the AI to choose its next bowler.
class AutoPlaySim : public std::enable_shared_from_this<AutoPlaySim> {
public:
    using EBallType = CGameSettings_EBallType;
    using EWicketType = CGameSettings_EWicketType;
    using Side = std::shared_ptr<CMatchDataVO>;
    using Line = std::shared_ptr<CTeamDataVO>;

    static Listeners<const CBallDataVO&> BallSimulatedEvent;
    Side _battingTeam, _bowlingTeam;
    std::function<void()> _updateScoreCardCallback;
    CUtilities::Weights<int16_t> RunProbabilty, WicketTypeProbabilty, BallTypeProbabilty;
    int _bowlerIdAtTheStartOfSimulation = 0;

    AutoPlaySim(Side batting, Side bowling, int overs);
    virtual ~AutoPlaySim() = default;
    const Side& BattingTeam() const { return _battingTeam; }
    const Side& BowlingTeam() const { return _bowlingTeam; }
    void SetProbabilityConfig(int overs);
    void SetProbabilityConfig_TestMatch(); // the probabilities depend on the striker's batting rating and on the overs in a day

    Task<> SimulateAutoPlayBallByBall(std::function<void()> scorecard, std::function<void()> ball, bool isLast);
    // `deliveries` includes wides and no-balls; with `isLast` the last delivery takes no wicket
    Task<> SimulateAutoPlay(int deliveries, bool isLast);
    bool IsInningEnd();
    bool IsDayEnd() const;
    int16_t GetNoOfBallsToSimulate(EAutoPlayType type) const;
    std::shared_ptr<CBallDataVO> GetBallData(bool isLast);
    EBallType GetBallType();
    // also stores the fielder of a catch or run-out in `CurrentFielderId`
    virtual EWicketType GetWicketType(EBallType ball, bool isLast);
    int16_t GetRunScored(EBallType ball, EWicketType wicket, CBallDataVO_eBallBoundryType& boundary);
    void SwapBatsmen(Line& striker, Line& nonStriker);
    void UpdateAvatars();
    void SimulationComplete(); // updates the match after the last simulated ball, so that the user can play on

protected:
    Line SendNextBatsmanIn(bool asStriker);

private:
    template <class Config> void SetProbabilities(const Config* config);
    void BookBall(const CBallDataVO& ball, bool isStrikerOut, bool isNonStrikerOut);
    Task<> StartNextOver();
};
