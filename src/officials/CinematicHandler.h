#pragma once

class CinematicBase;
enum class CinematicScene;

// Plays cinematics with the players of the running match, one at a time. The callback of each request is called once when the
// cinematic ends, or at once if it cannot be played. A cinematic that is followed by a page may stay visible at its last frame
// until the page covers it.
class CinematicHandler : public Behaviour {
public:
    std::vector<Ref<CinematicBase>> cinematicList;
    Ref<CinematicBase> currentCinematic;
    std::vector<std::function<void()>> CinematicStopped; // called once when the current cinematic ends, and then removed

    void Initialize();        // finds the cinematics among the child objects
    void PreloadAnimations(); // prepares the animations of all cinematics while the stadium is loading
    void PlayCinematics(CinematicScene scene, std::function<void()> stopped, bool staysInPicture = false);
    void EndCinematicHeldAtLastFrame(); // ends a cinematic that has stayed at its last frame
    bool IsVisible() const { return currentCinematic || CinematicHeldAtLastFrame; }
    void StopCinematic(CinematicScene scene);                    // NONE stops the current cinematic
    void ResetCinematics();                                      // makes all camera tracks available again
    Ref<CinematicBase> GetCinematic(CinematicScene scene) const; // logs an error and returns null if there is no such cinematic

private:
    void OnCinematicStopped();
    Routine FadeEffectRoutine();
    RoutineHandle fadeEffectRoutine;
    int CinematicStoppedListenerId = 0;
    bool ShouldCinematicHoldLastFrame = false;
    Ref<CinematicBase> CinematicHeldAtLastFrame;
};
