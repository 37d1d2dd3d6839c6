// The ball of the example. Bowled it follows a path of stored points, one for each fixed step; from the bat on it is a free body.
#pragma once

struct AudioClip;

class DemoBall : public Behaviour {
public:
    std::shared_ptr<const AudioClip> OnGround, OnBat, OnStumps;
    Listeners<> HitsBat, HitsStumps;

    void Hold(Ref<SceneObject> hand);
    void Bowl(Vec3 bounce, Vec3 meet, float speed); // to the ground, up again and through the point where the bat waits
    void Fly(Vec3 velocity);
    float SecondsLeft() const;                  // until it reaches the bat; below 0 when it has gone by or nobody has bowled it
    bool HasBounced() const { return Bounced; } // since it was hit

protected:
    void Awake() override;
    void FixedUpdate() override;
    void LateUpdate() override;
    void OnTriggerEnter(Collider& other) override;
    void OnCollision(Collider& other) override;

private:
    void Sound(const std::shared_ptr<const AudioClip>& clip);
    Ref<SceneObject> Seen;
    std::vector<Vec3> Path;
    size_t Next = 0, Meeting = 0;
    bool Bounced = false;
};

class DemoStumps : public Behaviour {
public:
    void Stand();
    void Fall();
};

// It notices a ball that leaves the field.
class DemoRope : public Behaviour {
public:
    Listeners<> Crossed;

protected:
    void OnTriggerExit(Collider&) override { Crossed(); }
};
