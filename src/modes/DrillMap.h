// What a drill asks for, on the batsman's map of the field: where the ball shall go, and the boards that it has to strike. Square
// of the wicket the eye does not reach either.
#pragma once
#include "platform/core/Objects.h"

class BasicBowlingTrainingManager;

class CDrillMap : public Behaviour {
public:
    Ref<SceneObject> m_Way, m_Board; // as they are drawn; one each for what is asked
    float m_Radius = 190;            // of the map, in its own units

protected:
    void OnEnable() override;

private:
    void Put(const Ref<SceneObject>& mark, Vec3 place, float turn);
    std::vector<Ref<SceneObject>> Marks;
};

// The lengths that a drill asks of a bowler, on his small pitch; in a match the good length, which beats batsmen.
class CLengthMap : public Behaviour {
public:
    Ref<SceneObject> m_Length, m_Good;

protected:
    void OnEnable() override;
    void Update() override;

private:
    static std::vector<std::pair<float, float>> GoodLength();
    Ref<BasicBowlingTrainingManager> Drill;
    std::vector<std::pair<float, float>> Shown; // a quota may have been met since
    std::vector<Ref<SceneObject>> Marks;
};
