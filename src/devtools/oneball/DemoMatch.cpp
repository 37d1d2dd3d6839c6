/*
 * Connects the bowler, the ball and the rope to one endless loop. PlayBalls resets the players,
 * starts the run-up and waits for HasBallEnded. Meanwhile the release bowls the ball, Swing stores
 * the timing and HitBall turns it into a velocity. The stumps, the rope or a timeout then call
 * EndBall, which accepts only the first result of a ball.
 */
#include "devtools/oneball/DemoMatch.h"

#include "devtools/oneball/DemoBall.h"
#include "devtools/oneball/DemoCamera.h"
#include "devtools/oneball/DemoPlayers.h"
#include "platform/animation/Animator.h"
#include "platform/assets/Assets.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/core/Tween.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "presentation/QualityLevel.h"

DESCRIBE(DemoMatch, Ball, Bowler, Batsman, Umpire, Stumps, Rope, View, Score, Pace, Result, Mark, Cheer)
DESCRIBE_ACTIONS(DemoMatch, Swing, PlayItself, SetPace)

// The demo always has full shadows, whatever the device's quality setting is.
void DemoMatch::Awake() {
    RenderingSettings::SetQuality(std::max(RenderingSettings::Quality(), 2));
    QualityLevel::ForceHighQuality = true;
}

void DemoMatch::Start() {
    Bowler->BallReleased.Add(this, [this] { ReleaseBall(); });
    Ball->BatHit.Add(this, [this] { HitBall(); });
    Ball->StumpsHit.Add(this, [this] { EndBall("BOWLED", 0, "UM_tumpire_out"); });
    Rope->BallCrossedRope.Add(this, [this] {
        const bool isFour = Ball->HasBouncedAfterHit();
        EndBall(isFour ? "FOUR" : "SIX", isFour ? 4 : 6, isFour ? "UM_tumpire_four" : "UM_tumpire_six");
    });
    ShowScore();
    Run(PlayBalls());
}

Routine DemoMatch::PlayBalls() {
    View->FlyIn();
    for (;;) {
        // This also puts the ball into the hand and clears its path, so no swing is possible
        // before the release.
        Bowler->ResetForBall();
        Batsman->ResetForBall();
        Stumps->StandUp();
        // Must be reset before the wait below, which would otherwise end at once on the previous
        // result.
        HasSwungBat = HasBallEnded = false;
        AutomaticShotTiming = Balls == 0 ? 0.12f : Random::Shared().Between(-0.6f, 0.6f);
        // The first ball waits longer, because the camera is still flying in.
        co_await Seconds(Balls == 0 ? 3.6f : 1.2f);
        Bowler->StartRunUp();
        co_await Until([this] { return HasBallEnded; });
        co_await Seconds(3);
        View->ReturnToStart();
    }
}

void DemoMatch::ReleaseBall() {
    const Vec3 meet = Batsman->ContactPoint();
    // The ball bounces 5.6 m before the bat. The speed changes from km/h to m/s: 118 / 3.6 is
    // about 32.8.
    Ball->Bowl({meet.x - 0.12f, 0, meet.z - 5.6f}, meet, BowlingSpeed / 3.6f);
}

void DemoMatch::Update() {
    const float left = Ball->SecondsUntilContact();
    // A timing of 0.6 swings at 0.36 + 0.09 = 0.45 s before the contact, from which Swing computes
    // about 0.6 again.
    if (IsBattingAutomatic && left >= 0 && left <= DemoBatsman::BestSecondsToContact + AutomaticShotTiming * 0.15f) Swing();
}

void DemoMatch::Swing() {
    const float left = Ball->SecondsUntilContact();
    if (HasSwungBat || left < 0) return;
    HasSwungBat = true;
    // A tap 0.285 s before the contact gives -0.075 / 0.15 = -0.5, a late shot, and moves the mark
    // to 0.725 on the bar.
    Timing = std::clamp((left - DemoBatsman::BestSecondsToContact) / 0.15f, -1.0f, 1.0f);
    Mark->AnchorMin.x = Mark->AnchorMax.x = 0.5f - Timing * 0.45f;
    Batsman->Swing(left);
}

void DemoMatch::HitBall() {
    // Perfect timing gives 40 m/s at 24 degrees; the worst timing, 26 m/s at 10 degrees.
    const float power = 40 - 14 * std::abs(Timing), lift = 24 - 14 * std::abs(Timing);
    // an early shot goes to the leg side, a late one to the off side
    Ball->HitAway(FromEuler({-lift, 180 - 55 * Timing, 0}) * Vec3(0, 0, power));
    View->FollowBall();
    // The copied ball number keeps an old timer from ending a later ball, because EndBall has
    // increased Balls by then.
    Delay(&Object(), 9, [this, ball = Balls] {
        if (!HasBallEnded && ball == Balls) EndBall("FIELDED", 1, "UM_tumpire_alert");
    });
}

void DemoMatch::EndBall(const std::string& result, int runs, const char* signal) {
    if (HasBallEnded) return;
    HasBallEnded = true;
    ++Balls;
    Runs += runs;
    // Only a bowled batsman ends a ball with 0 runs, so 0 means a wicket here.
    if (runs == 0) ++Wickets;
    ShowScore();
    Umpire->Object().Get<Animator>()->SetTrigger(signal);
    const auto crowd = Object().Get<AudioSource>();
    crowd->Sound = Cheer;
    crowd->Play();
    Result->Text = result;
    const Ref<Group> shown = Result->Object().Get<Group>();
    TweenValue<float>(&Object(), 0, 1, 0.25f, [shown](float t) {
        shown->Alpha = t;
        shown->Object().SetLocalScale(Vec3(1.6f - 0.6f * t));
    }).Eased(Ease::OutSine);
    // The text is gone after 2.7 s, before PlayBalls goes on at 3 s.
    TweenValue<float>(&Object(), 1, 0, 0.5f, [shown](float t) { shown->Alpha = t; }).DelayedBy(2.2f);
}

void DemoMatch::SetPace(float kilometresAnHour) {
    BowlingSpeed = kilometresAnHour;
    ShowScore();
}

void DemoMatch::ShowScore() {
    // Eight balls appear as 1.2 overs: one full over of six and two balls.
    Score->Text = std::to_string(Runs) + "/" + std::to_string(Wickets) + "  <size=30><color=dim>" + std::to_string(Balls / 6) +
                  "." + std::to_string(Balls % 6) + " OVERS</color></size>";
    Pace->Text = std::to_string(static_cast<int>(BowlingSpeed)) + " km/h";
}
