// Shows a drill's tasks on the batsman's map of the field: directions for the ball, and boards that it has to hit. The map is
// needed, because the camera does not show the ground beside the wicket.
#pragma once
#include "platform/core/Objects.h"

class BasicBowlingTrainingManager;

class CDrillMap : public Behaviour {
public:
    Ref<SceneObject> m_Way, m_Board; // prefabs of the marks: `m_Way` for a direction of the shot, `m_Board` for a target board
    float m_Radius = 190;            // radius of the map, in units of the layout

protected:
    void OnEnable() override;

private:
    void AddMarker(const Ref<SceneObject>& mark, Vec3 place, float turn);
    std::vector<Ref<SceneObject>> Markers;
};

// Marks lengths on the small picture of the pitch that the bowling user sees: in a drill those that the drill requires, in a
// match the good length, which is the most difficult one for batsmen.
class CLengthMap : public Behaviour {
public:
    // prefabs of the marks: `m_Length` for a length that the drill requires, `m_Good` for the good length
    Ref<SceneObject> m_Length, m_Good;

protected:
    void OnEnable() override;
    void Update() override;

private:
    static std::vector<std::pair<float, float>> FindGoodLength();
    Ref<BasicBowlingTrainingManager> Drill;
    // Lengths that are marked now. The marks are redrawn when a quota is met, because that length is no longer required.
    std::vector<std::pair<float, float>> ShownPitchLengths;
    std::vector<Ref<SceneObject>> PitchLengthMarkers;
};
