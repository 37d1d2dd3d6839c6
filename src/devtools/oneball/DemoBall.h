// The ball of the one-ball demo. When bowled, it follows a stored path with one point for each fixed step. After a hit, the
// physics moves it.
#pragma once

struct AudioClip;

class DemoBall : public Behaviour {
public:
    // sounds of the ball on the ground, the bat and the stumps
    std::shared_ptr<const AudioClip> OnGround, OnBat, OnStumps;
    Listeners<> BatHit, StumpsHit;

    void PlaceInHand(Ref<SceneObject> hand);
    void Bowl(Vec3 bounce, Vec3 meet, float speed); // the ball bounces once, then passes through `meet`, where the bat can hit it
    void HitAway(Vec3 velocity);
    float SecondsUntilContact() const; // until the ball reaches the bat; negative if the ball has passed or has not been bowled
    bool HasBouncedAfterHit() const { return BouncedAfterHit; }

protected:
    void Awake() override;
    void FixedUpdate() override;
    void LateUpdate() override;
    void OnTriggerEnter(Collider& other) override;
    void OnCollision(Collider& other) override;

private:
    void PlaySound(const std::shared_ptr<const AudioClip>& clip);
    Ref<SceneObject> BallModel;
    std::vector<Vec3> Path;
    size_t NextPointIndex = 0, ContactPointIndex = 0;
    bool BouncedAfterHit = false;
};

class DemoStumps : public Behaviour {
public:
    void StandUp();
    void Fall();
};

// The boundary rope, which detects a ball that leaves the field.
class DemoRope : public Behaviour {
public:
    Listeners<> BallCrossedRope;

protected:
    void OnTriggerExit(Collider&) override { BallCrossedRope(); }
};
