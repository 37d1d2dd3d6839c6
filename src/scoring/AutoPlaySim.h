// Plays on by itself: each ball is drawn by odds and booked like one that was bowled.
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

class AutoPlaySim : public std::enable_shared_from_this<AutoPlaySim> { // it may wait for the computer's next bowler
public:
    using EBallType = CGameSettings_EBallType;
    using EWicketType = CGameSettings_EWicketType;
    using Side = std::shared_ptr<CMatchDataVO>;
    using Line = std::shared_ptr<CTeamDataVO>;

    static Listeners<const CBallDataVO&> BallSimulatedEvent;
    Side _battingTeam, _bowlingTeam;
    std::function<void()> _updateScoreCardCallback;
    CUtilities::Weights<int16_t> RunProbabilty, WicketTypeProbabilty, BallTypeProbabilty;
    int _bowlerIdAtTheStartOfSimulation = 0, _ballsAtTheStartOfSimulation = 0;

    AutoPlaySim(Side batting, Side bowling, int overs);
    virtual ~AutoPlaySim() = default;
    const Side& BattingTeam() const { return _battingTeam; }
    const Side& BowlingTeam() const { return _bowlingTeam; }
    void SetProbabilityConfig(int overs);
    void SetProbabilityConfig_TestMatch(); // by who is on strike

    Task<> SimulateAutoPlayBallByBall(std::function<void()> scorecard, std::function<void()> ball, bool isLast);
    Task<> SimulateAutoPlay(int deliveries, bool isLast); // extras count as deliveries; nobody is out on the last one
    bool IsInningEnd();
    bool IsDayEnd() const;
    int16_t GetNoOfBallsToSimulate(EAutoPlayType type) const;
    std::shared_ptr<CBallDataVO> GetBallData(bool isLast);
    EBallType GetBallType();
    virtual EWicketType GetWicketType(EBallType ball, bool isLast); // and who has taken part in it
    int16_t GetRunScored(EBallType ball, EWicketType wicket, CBallDataVO_eBallBoundryType& boundary);
    void SwapBatsmen(Line& striker, Line& nonStriker);
    void UpdateAvatars();
    void SimulationComplete(); // the match goes on from here

protected:
    Line SendNext(bool asStriker);

private:
    template <class Config> void TakeOdds(const Config* config);
    void Book(const CBallDataVO& ball, bool isStrikerOut, bool isNonStrikerOut);
    Task<> ChangeOver();
};
