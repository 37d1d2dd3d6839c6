#pragma once
#include "officials/CCameraSetting.h"

class Camera;
class Director;
enum class CinematicScene;

// A cinematic. Its `Director` animates a camera and players of the running match; each player is bound to the track of a role.
// Tracks named "RenderCam" are alternative camera movements, of which one is chosen each time. Afterwards all players return to
// their old positions.
class CinematicBase : public Behaviour {
public:
    static constexpr const char* CAMERA_TAG = "RenderCam";
    // Players are hidden if they stand between these two positions in the picture: 0 is its left edge, and 1 its right edge.
    static constexpr float VIEWPOINT_MIN = -0.5f, VIEWPOINT_MAX = 1.5f;

    CinematicScene _Scene{};
    bool _DetectObstructingPlayers = true; // hides players who stand in front of the camera
    float _RadiusForObstructingPlayerDetection = 100;
    std::vector<ShadowSettings> _ShadowSettings;
    // if false, a cinematic that has used all its camera tracks cannot be played again before ResetCameraTracks
    bool _resetCameraTracksAfterAllUsed = false;

    std::vector<int> unUsedCameraTrack;
    std::vector<Ref<SceneObject>> discardedPlayers;  // players who are hidden now
    std::vector<Ref<SceneObject>> rejectablePlayers; // players who may be hidden
    Ref<Camera> renderCamera;
    int activeRenderCamera = -1; // index of the camera track in use, or -1
    Ref<Director> director;

    CinematicScene scene() const { return _Scene; }
    bool active() const { return Object().IsActive(); }
    const std::vector<ShadowSettings>& shadowSettings() const { return _ShadowSettings; }

    virtual void Initialize();
    virtual void Activate();
    virtual void Deactivate();
    bool CanPlayTrack(); // chooses a camera track; false if none is left
    void ResetCameraTracks();

protected:
    void LateUpdate() override; // hides players who stand in front of the camera, before the first frame is drawn
    void SetBinding(const std::string& trackName, Ref<Animator> animator);
    // moves the player to the named anchor object, and makes the anchor the parent
    void ReParentPlayer(const std::string& parentObjectName, Ref<SceneObject> player);
    // moves the player to the named anchor object, but keeps the parent
    void MoveToAnchor(const std::string& anchor, Ref<SceneObject> player);
    Ref<SceneObject> FindTransform(const std::string& name, bool includeInactive) const;
    void DiscardViewObstructingPlayers(const Camera& camera, const std::vector<Ref<SceneObject>>& players);
    void ReEnableDiscardedPlayers();

private:
    struct OriginalPlacement {
        Ref<SceneObject> Player, Parent;
        Vec3 Position;
        Quat Rotation;
    };
    std::vector<OriginalPlacement> childParentPairs;
    void RememberPlacement(const Ref<SceneObject>& player);
};
