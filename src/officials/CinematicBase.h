#pragma once
#include "officials/CCameraSetting.h"

class Camera;
class Director;
enum class CinematicScene;

// A scene told with the camera: its director moves people of the running match, who are bound to its tracks by their roles, and a
// camera of its own. Tracks named "RenderCam" are takes to choose from. Everybody is put back afterwards.
class CinematicBase : public Behaviour {
public:
    static constexpr const char* CAMERA_TAG = "RenderCam";
    static constexpr float VIEWPOINT_MIN = -0.5f, VIEWPOINT_MAX = 1.5f; // across the picture

    CinematicScene _Scene{};
    bool _DetectObstructingPlayers = true; // whoever stands before the camera is hidden
    float _RadiusForObstructingPlayerDetection = 100;
    std::vector<ShadowSettings> _ShadowSettings;
    bool _resetCameraTracksAfterAllUsed = false; // or else it is refused until the next reset

    std::vector<int> unUsedCameraTrack;
    std::vector<Ref<SceneObject>> discardedPlayers;  // hidden
    std::vector<Ref<SceneObject>> rejectablePlayers; // may be hidden
    Ref<Camera> renderCamera;
    int activeRenderCamera = -1; // the take's track
    Ref<Director> director;

    CinematicScene scene() const { return _Scene; }
    bool active() const { return Object().IsActive(); }
    const std::vector<ShadowSettings>& shadowSettings() const { return _ShadowSettings; }

    virtual void Initialize();
    virtual void Activate();
    virtual void Deactivate();
    bool CanPlayTrack(); // chooses a take
    void ResetCameraTracks();

protected:
    void LateUpdate() override; // nobody stands before the camera, not even in the first frame
    void SetBinding(const std::string& trackName, Ref<Animator> animator);
    void ReParentPlayer(const std::string& parentObjectName, Ref<SceneObject> player); // to the anchor, where he acts
    void PlaceAt(const std::string& anchor, Ref<SceneObject> player);                  // the same, and he keeps his parent
    Ref<SceneObject> FindTransform(const std::string& name, bool includeInactive) const;
    void DiscardViewObstructingPlayers(const Camera& camera, const std::vector<Ref<SceneObject>>& players);
    void ReEnableDiscardedPlayers();

private:
    struct Moved { // where somebody was before
        Ref<SceneObject> Player, Parent;
        Vec3 Place;
        Quat Turn;
    };
    std::vector<Moved> childParentPairs;
    void Remember(const Ref<SceneObject>& player);
};
