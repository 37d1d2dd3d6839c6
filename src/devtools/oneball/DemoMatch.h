// Lets ball after ball be bowled and hit, by whoever taps or by itself, and tells on its page how it went.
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
    Ref<Rectangle> Mark; // on the bar from early to late
    std::shared_ptr<const AudioClip> Cheer;

    void Swing();
    void PlayItself(bool isOn) { PlaysItself = isOn; }
    void SetPace(float kilometresAnHour);

protected:
    void Awake() override;
    void Start() override;
    void Update() override;

private:
    Routine Play();
    void Bowl();
    void Hit();
    void End(const std::string& result, int runs, const char* signal);
    void ShowScore();

    bool PlaysItself = true, HasSwung = false, HasEnded = false;
    float Early = 0; // of the best moment: 1 far too early, -1 far too late
    float Intended = 0, Speed = 118;
    int Runs = 0, Wickets = 0, Balls = 0;
};
