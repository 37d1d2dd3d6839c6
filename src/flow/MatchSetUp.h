// The way into a match, the same for every mode: one record says what is played, one call begins it.
#pragma once
#include "flow/CGameFSMEnums.h"
#include "match/COvers.h"

enum class CGameFSM_EGameMode;
enum class CGameSettings_EGameScenes;
enum class CGameSettings_TeamIdMode;
enum class DayMode;
enum class PitchType;

struct MatchSetUp {
    int UserTeam = 0, OpponentTeam = 0;
    COvers Overs;
    int Stadium = 1;
    std::optional<CGameFSM_EGameMode> Mode; // what is absent stays as it was chosen
    std::optional<CGameSettings_TeamIdMode> Teams;
    std::optional<CGameSettings_EGameScenes> Scene;
    std::optional<::PitchType> Pitch;
    std::optional<DayMode> Day;
    void OnAnyDay(); // where nobody chooses: in the afternoon, on a plain pitch

    // The mode's teams and players have been loaded.
    void ApplySides() const; // with their mode and ground
    void Apply() const;      // with the overs
    // Applies it, fills both sides from the player database and opens that screen: the toss, or none for a mode that goes on by
    // itself.
    void Begin(std::optional<CGameState_StateEvents> screen = CGameState_StateEvents::TOSS_STATE) const;
    static int16_t BallsOf(int16_t overs); // an innings; the developer's switches shorten it
};
