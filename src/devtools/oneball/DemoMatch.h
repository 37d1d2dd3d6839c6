// Runs the one-ball demo: ball after ball is bowled and hit, by the user's tap or automatically, and the page shows the result.
#pragma once

class DemoBall;
class DemoBatsman;
class DemoBowler;
class DemoCamera;
class DemoPlayer;
class DemoRope;
class DemoStumps;
class Label;
class Rectangle;
struct AudioClip;

class DemoMatch : public Behaviour {
public:
    Ref<DemoBall> Ball;
    Ref<DemoBowler> Bowler;
    Ref<DemoBatsman> Batsman;
    Ref<DemoPlayer> Umpire;
    Ref<DemoStumps> Stumps;
    Ref<DemoRope> Rope;
    Ref<DemoCamera> View;
    Ref<Label> Score, Pace, Result;
    Ref<Rectangle> Mark; // shows on a bar how early or late the last shot was
    std::shared_ptr<const AudioClip> Cheer;

    void Swing();
    void PlayItself(bool isOn) { IsBattingAutomatic = isOn; }
    void SetPace(float kilometresAnHour);

protected:
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    Routine PlayBalls();
    void ReleaseBall();
    void HitBall();
    void EndBall(const std::string& result, int runs, const char* signal);
    void ShowScore();

    bool IsBattingAutomatic = true, HasSwungBat = false, HasBallEnded = false;
    float Timing = 0; // the shot's timing: 1 is far too early, 0 perfect, -1 far too late
    float AutomaticShotTiming = 0, BowlingSpeed = 118;
    int Runs = 0, Wickets = 0, Balls = 0;
};
