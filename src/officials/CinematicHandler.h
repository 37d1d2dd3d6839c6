#pragma once

class CinematicBase;
enum class CinematicScene;

// Plays the scenes that the people of the running match act, one at a time. Whoever asks for one is told once when it is over,
// or at once where it cannot be played. The last scene before a page may stand still until that covers it.
class CinematicHandler : public Behaviour {
public:
    std::vector<Ref<CinematicBase>> cinematicList;
    Ref<CinematicBase> currentCinematic;
    std::vector<std::function<void()>> CinematicStopped; // called once the current one is over, and forgotten

    void Initialize(); // takes the cinematics below it
    void Prepare();    // the moves of all, while the ground loads
    void PlayCinematics(CinematicScene scene, std::function<void()> stopped, bool staysInPicture = false);
    void LetGo(); // of a scene that has stayed
    bool IsInPicture() const { return currentCinematic || Standing; }
    void StopCinematic(CinematicScene scene);                    // NONE: whichever runs
    void ResetCinematics();                                      // all their cameras may be used again
    Ref<CinematicBase> GetCinematic(CinematicScene scene) const; // one error line and none where there is no such scene

private:
    void OnCinematicStopped();
    Routine FadeEffectRoutine();
    RoutineHandle fadeEffectRoutine;
    int StopListener = 0;
    bool StaysInPicture = false;
    Ref<CinematicBase> Standing;
};
