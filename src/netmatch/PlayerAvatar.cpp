#include "netmatch/PlayerAvatar.h"

#include "foundation/DebugUtils.h"
#include "platform/animation/Clips.h"
#include "platform/assets/Assets.h"
#include "platform/core/Describe.h"
#include "presentation/figure/AnimationSheet.h"
#include "presentation/figure/ClipPositions.h"

namespace tAvmo::CricketGame::Entities {
DESCRIBE(AvatarAnimation, Name, Clip, Gait, GaitLength, Speed, Loops, HasWay)
DESCRIBE(AvatarMoves, Moves)
DESCRIBE(PlayerAvatar)

namespace {
constexpr float PoseFadeSeconds = 0.15f, MinWalkingSpeed = 0.4f; // `MinWalkingSpeed` is in m/s
constexpr std::array Heads{"head_asian_01",    "head_african_01", "head_european_01", "head_asian_02", "head_european_02",
                           "head_african_02",  "head_asian_03",   "head_european_03", "head_asian_04", "head_african_03",
                           "head_european_04", "head_asian_05",   "head_turban_01"};
} // namespace

void PlayerAvatar::Dress(const Data::PlayerData& player, const std::string& side, const std::string& role) {
    ::Dress(Object(), {.Role = role,
                       .Side = side,
                       .Head = Heads[player.ID % Heads.size()],
                       .Number = static_cast<int>(player.ID % 100),
                       .Mirrored = player.BattingHand == Data::PlayerHand::Left});
}

void PlayerAvatar::Play(const std::string& move, bool isLeftHanded, float meetsIn) {
    const auto table = Load<AvatarMoves>("NetMatch/Avatars");
    const auto found = std::ranges::find(table->Moves, move, &AvatarAnimation::Name);
    if (found == table->Moves.end()) return DebugUtils::Warning("Nobody knows how to move for " + move.substr(0, 60));
    CurrentAnimation = *found;
    IsMirrored = isLeftHanded;
    Frame = 0;
    if (const auto clip = meetsIn >= 0 ? Load<Clip>("clips/" + CurrentAnimation.Clip) : nullptr)
        Frame = std::max(0.0f, FindEventFrame(*clip, "BallInBatZone") -
                                   meetsIn * Clip::AnimationFramesPerSecond * CurrentAnimation.Speed);
    StartPosition = Object().Position();
}

Vec3 PlayerAvatar::HandPosition() const { return Object().Find(IsMirrored ? "LeftPalm" : "RightPalm")->Position(); }

void PlayerAvatar::LateUpdate() {
    if (CurrentAnimation.Clip.empty()) return;
    const float seconds = Time::Delta();
    const Vec3 now = Object().Position(), step = now - std::exchange(PreviousPosition, now);
    const float moved = std::hypot(step.x, step.z);
    // A step of two metres or more within a frame is no walk: the player was placed there.
    if (seconds > 0 && moved < 2) WalkingSpeed += (moved / seconds - WalkingSpeed) * std::min(1.0f, 12 * seconds);
    if (!CurrentAnimation.Gait.empty() && WalkingSpeed > MinWalkingSpeed) {
        WalkedDistance += moved;
        const auto gait = Load<Clip>("clips/" + CurrentAnimation.Gait);
        PoseFromClip(CurrentAnimation.Gait, std::fmod(WalkedDistance / CurrentAnimation.GaitLength, 1.0f) * gait->Frames,
                     seconds);
        return;
    }
    const auto clip = Load<Clip>("clips/" + CurrentAnimation.Clip);
    Frame += seconds * Clip::AnimationFramesPerSecond * CurrentAnimation.Speed;
    Frame = CurrentAnimation.Loops && clip->Frames > 0 ? std::fmod(Frame, clip->Frames) : std::min(Frame, clip->Frames);
    PoseFromClip(CurrentAnimation.Clip, Frame, seconds);
    if (!CurrentAnimation.HasWay) return;
    const Vec3 way =
        PoseMixer::RootMovementAt(*clip, Frame, IsMirrored).Place - PoseMixer::RootMovementAt(*clip, 0, IsMirrored).Place;
    Object().Find("Root")->SetPosition(StartPosition + Object().Rotation() * way);
}

void PlayerAvatar::PoseFromClip(const std::string& clip, float frame, float seconds) {
    if (!Mixer) Mixer = std::make_unique<PoseMixer>(Object());
    if (CurrentClip != clip) {
        if (!CurrentClip.empty()) {
            Mixer->SavePoseForFade();
            PoseFadeTimeLeft = PoseFadeSeconds;
        }
        CurrentClip = clip;
    }
    Mixer->BeginPose();
    Mixer->BlendInClip(*Load<Clip>("clips/" + clip), frame, 1, IsMirrored, false);
    if ((PoseFadeTimeLeft -= seconds) > 0) Mixer->FadeFromSavedPose(1 - PoseFadeTimeLeft / PoseFadeSeconds);
    Mixer->Apply();
}
} // namespace tAvmo::CricketGame::Entities
