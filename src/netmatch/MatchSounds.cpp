#include "netmatch/MatchSounds.h"

#include "presentation/CGameSoundManager.h"
#include "presentation/Crowd.h"

namespace tAvmo::CricketGame::Match {
using enum CSFX_Type;

void MatchSounds::StartCrowdNoise() {
    const auto sounds = CGameSoundManager::Instance;
    if (!sounds) return;
    sounds->PlayContinueCrowdSound(sfx_Crowd_Hum, 0.5f);
    sounds->PlayRandomBowlerRunnerUpCrowdCheer(false);
}
void MatchSounds::StopCrowdNoise() { Crowd::Stop(); }

void MatchSounds::PlayHitSound(Vec3 velocity) {
    constexpr float hard = 32, firm = 24; // speeds in m/s above which the sounds of a harder shot are played
    const float speed = glm::length(velocity);
    if (const auto sounds = CGameSoundManager::Instance)
        sounds->PlaySound(speed > hard   ? CGameSoundManager::GetRandomPerfectlyTimeBatBallContactSfx()
                          : speed > firm ? sfx_cricket_inGame_bat_hit_ball_GoodShot
                                         : sfx_cricket_inGame_bat_hit_ball_01);
}

void MatchSounds::PlayBounceSound(Vec3 place) {
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlaySound(sfx_Medium_landing, place);
}
void MatchSounds::PlayCatchSound(Vec3 place) {
    if (const auto sounds = CGameSoundManager::Instance) sounds->PlaySound(sfx_ball_keeper_contact_direct, place);
}

void MatchSounds::PlayDecisionSound(MatchController::Decision decision) {
    const auto sounds = CGameSoundManager::Instance;
    if (!sounds) return;
    using enum MatchController::Decision;
    switch (decision) {
    case Wide: return sounds->PlaySound(sfx_cricket_inGame_wideball_01);
    case NoBall: return sounds->PlayRandomDemotivatedCrowdCheer(false);
    case Four: break;
    case Bowled: sounds->PlaySound(sfx_cricket_inGame_bowled_out_01); break;
    case LegBefore: sounds->PlaySound(sfx_cricket_inGame_ball_hit_batsman_pad); break;
    case Caught: break; // the catch itself has already been heard
    case RunOut: sounds->PlaySound(sfx_cricket_inGame_ball_wicket_direct_hit); break;
    }
    sounds->PlayRandomAvailableLoudCrowdCheer(false);
}
} // namespace tAvmo::CricketGame::Match
