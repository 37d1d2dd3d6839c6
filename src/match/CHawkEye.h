#pragma once
#include "platform/maths/Maths.h"

class Line;
struct CBallDataVO;
struct CBallPositionInVector3NTime;

// Draws the path of a recorded ball, and determines where it pitched and whether it would have hit the stumps.
class CHawkEye : public Behaviour {
public:
    enum class Hawkeyestate { None, Started, Completed };
    using Balls = std::vector<std::shared_ptr<CBallDataVO>>;
    using Points = std::vector<CBallPositionInVector3NTime>;

    Ref<SceneObject> m_Ball;
    std::shared_ptr<Points> m_lstOfBallprojecttilesPoints;
    int CurrentPoints = 1; // index of the next point on the path
    int m_BatsmanId = 0;
    Colour color;
    float Traveltimer = 0;
    std::string RunScored; // runs of this ball, or "W" for a wicket
    Hawkeyestate m_Hawkeyestate{};

    void Init(Ref<SceneObject> ball, const CBallDataVO& record); // for a leg-before review
    // shows one of the last six balls; `index` selects the ball and its colour
    void Init(Ref<SceneObject> ball, int index, const Balls& records);
    // moves the ball to `position`, from where `Update` continues along the path
    void moveToPoint(Ref<SceneObject> ball, Vec3 position, float seconds);
    void OnReach();
    void DetermineRunScored(const CBallDataVO& record);
    static Colour ColourOfTrajectoryNumber(int index);
    static bool IsOut(const CBallDataVO& record); // whether a review would find the batsman out; draws nothing

protected:
    void Update() override;

private:
    void PrepareBallPath(Ref<SceneObject> ball, const CBallDataVO& record);
    void UpdateReviewVerdict(Vec3 from, Vec3 to);
    void Complete();
    Vec3 TrajectoryPointAt(int index) const;
    Ref<Line> Trace;
    bool IsTracedBallMoving = false;
};
