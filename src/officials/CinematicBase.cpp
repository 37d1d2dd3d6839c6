#include "officials/CinematicBase.h"
#include "foundation/DebugUtils.h"
#include "officials/OfficialsEnums.h"
#include "platform/animation/Clips.h"
#include "platform/animation/Director.h"
#include "platform/core/Describe.h"
#include "platform/core/Random.h"
#include "platform/rendering/Rendering.h"

void CinematicBase::Initialize() {
    director = Object().Get<Director>();
    Object().SetActive(false);
    if (_Scene == CinematicScene::NONE) DebugUtils::Error("CinematicsScene not set for " + Object().Name);
    const auto cameras = Object().InChildren<Camera>();
    if (cameras.empty()) return DebugUtils::Error("render camera not found");
    renderCamera = cameras.front();
}

void CinematicBase::ResetCameraTracks() {
    unUsedCameraTrack.clear();
    if (!director) return;
    for (size_t i = 0; i < director->Tracks.size(); ++i) {
        if (director->Tracks[i].Name.find(CAMERA_TAG) == std::string::npos) continue;
        // mutes all camera tracks except the one that is playing
        director->Tracks[i].IsMuted = static_cast<int>(i) != activeRenderCamera;
        unUsedCameraTrack.push_back(static_cast<int>(i));
    }
}
bool CinematicBase::CanPlayTrack() {
    if (!director) return false;
    if (_resetCameraTracksAfterAllUsed && unUsedCameraTrack.empty()) ResetCameraTracks();
    if (unUsedCameraTrack.empty()) return false;
    const auto take = unUsedCameraTrack.begin() + Random::Shared().Between(0, static_cast<int>(unUsedCameraTrack.size()));
    activeRenderCamera = *take;
    director->Tracks[static_cast<size_t>(activeRenderCamera)].IsMuted = false;
    unUsedCameraTrack.erase(take);
    return true;
}

void CinematicBase::Activate() {
    Object().SetActive(true);
    childParentPairs.clear();
}
void CinematicBase::Deactivate() {
    Object().SetActive(false);
    for (const auto& moved : std::exchange(childParentPairs, {})) {
        if (!moved.Player) continue;
        if (moved.Player->Parent() != moved.Parent) moved.Player->SetParent(moved.Parent);
        moved.Player->SetLocalPosition(moved.Position);
        moved.Player->SetLocalRotation(moved.Rotation);
    }
    ReEnableDiscardedPlayers();
    if (!director) return;
    for (const auto& track : director->Tracks)
        if (track.Object.empty()) director->Bind(track.Name, {}); // the next cinematic may have other actors
    if (activeRenderCamera >= 0) director->Tracks[static_cast<size_t>(activeRenderCamera)].IsMuted = true;
    activeRenderCamera = -1;
}

void CinematicBase::SetBinding(const std::string& trackName, Ref<Animator> animator) {
    if (director) director->Bind(trackName, animator);
}
void CinematicBase::RememberPlacement(const Ref<SceneObject>& player) {
    childParentPairs.push_back({player, player->Parent(), player->LocalPosition(), player->LocalRotation()});
}
void CinematicBase::ReParentPlayer(const std::string& parentObjectName, Ref<SceneObject> player) {
    const auto anchor = FindTransform(parentObjectName, false);
    if (!anchor || !player) return;
    RememberPlacement(player);
    player->SetParent(anchor);
    player->SetLocalPosition(Vec3(0));
    player->SetLocalRotation(Quat(1, 0, 0, 0));
}
void CinematicBase::MoveToAnchor(const std::string& anchor, Ref<SceneObject> player) {
    const auto place = FindTransform(anchor, false);
    if (!place || !player) return;
    RememberPlacement(player);
    player->SetPosition(place->Position());
    player->SetRotation(place->Rotation());
}
Ref<SceneObject> CinematicBase::FindTransform(const std::string& name, bool includeInactive) const {
    if (const auto found = Object().Find(name, includeInactive ? Search::All : Search::Active)) return found;
    DebugUtils::Error("a child transform by the name of " + name + " inside " + Object().Name + " was not found");
    return {};
}

void CinematicBase::LateUpdate() {
    if (_DetectObstructingPlayers && renderCamera && !rejectablePlayers.empty())
        DiscardViewObstructingPlayers(*renderCamera, rejectablePlayers);
}
void CinematicBase::DiscardViewObstructingPlayers(const Camera& camera, const std::vector<Ref<SceneObject>>& players) {
    for (const auto& player : players) {
        if (!player || !player->IsActive()) continue;
        const Vec3 seen = camera.ToViewport(player->Position());
        if (seen.z <= 0 || seen.z >= _RadiusForObstructingPlayerDetection || seen.x <= VIEWPOINT_MIN || seen.x >= VIEWPOINT_MAX)
            continue;
        player->SetActive(false);
        discardedPlayers.push_back(player);
    }
}
void CinematicBase::ReEnableDiscardedPlayers() {
    for (const auto& player : std::exchange(discardedPlayers, {}))
        if (player) player->SetActive(true);
}

DESCRIBE(CinematicBase, _Scene, _DetectObstructingPlayers, _RadiusForObstructingPlayerDetection, _ShadowSettings,
         _resetCameraTracksAfterAllUsed)
