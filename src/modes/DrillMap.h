// Shows a drill's tasks on the batsman's map of the field: directions for the ball, and boards that it has to hit. The map is
// needed, because the camera does not show the ground beside the wicket.
#pragma once
#include "platform/core/Objects.h"

class BasicBowlingTrainingManager;

class CDrillMap : public Behaviour {
public:
    Ref<SceneObject> m_Way, m_Board; // templates for a direction and a board; copied for each one that the drill has
    float m_Radius = 190;            // radius of the map, in units of the layout

protected:
    void OnEnable() override;

private:
    void AddMarker(const Ref<SceneObject>& mark, Vec3 place, float turn);
    std::vector<Ref<SceneObject>> Markers;
};

// Marks the lengths that a drill requires on the bowler's small pitch. In a match it marks the good length, which is the most
// difficult one for batsmen.
class CLengthMap : public Behaviour {
public:
    Ref<SceneObject> m_Length, m_Good; // templates of the marks for a required length and for the good length

protected:
    void OnEnable() override;
    void Update() override;

private:
    static std::vector<std::pair<float, float>> FindGoodLength();
    Ref<BasicBowlingTrainingManager> Drill;
    // The marks are redrawn when the drill's lengths differ from these, because a quota may have been met.
    std::vector<std::pair<float, float>> ShownPitchLengths;
    std::vector<Ref<SceneObject>> PitchLengthMarkers;
};
