#pragma once
#include "platform/maths/Maths.h"

class Line;
struct CBallDataVO;
struct CBallPositionInVector3NTime;

// Draws the way that a recorded ball took, and tells where it pitched and whether it would have hit the stumps.
class CHawkEye : public Behaviour {
public:
    enum class Hawkeyestate { None, Started, Completed };
    using Balls = std::vector<std::shared_ptr<CBallDataVO>>;
    using Points = std::vector<CBallPositionInVector3NTime>;

    Ref<SceneObject> m_Ball;
    std::shared_ptr<Points> m_lstOfBallprojecttilesPoints;
    int CurrentPoints = 1; // the one that it comes to next
    int m_BatsmanId = 0;
    Colour color;
    float Traveltimer = 0;
    std::string RunScored; // or "W"
    Hawkeyestate m_Hawkeyestate{};

    void Init(Ref<SceneObject> ball, const CBallDataVO& record);           // under review
    void Init(Ref<SceneObject> ball, int index, const Balls& records);     // one of an over
    void moveToPoint(Ref<SceneObject> ball, Vec3 position, float seconds); // sets out
    void OnReach();
    void DetermineRunScored(const CBallDataVO& record);
    static Colour ColourOf(int index);
    static bool IsOut(const CBallDataVO& record); // what its trace is going to show

protected:
    void Update() override;

private:
    void Take(Ref<SceneObject> ball, const CBallDataVO& record);
    void Judge(Vec3 from, Vec3 to);
    void Complete();
    Vec3 PointAt(int index) const;
    Ref<Line> Drawn;
    bool IsWalking = false;
};
