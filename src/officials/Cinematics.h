// The cinematics of a match, and which players act in them.
#pragma once
#include "officials/BystanderHider.h"
#include "officials/CinematicBase.h"
#include "presentation/figure/TrophyInHands.h"

class CBat;
class CBatsman;
class CFielder;
class CQBPlayer;
struct CMatchDataVO;

class MatchCinematic : public CinematicBase {
public:
    void Deactivate() override;

protected:
    void LateUpdate() override;
    // Binds the player to the role's track, and moves the player to the role's anchor object. False if there is no player.
    bool AssignRole(const std::string& role, Ref<CQBPlayer> player);
    bool AssignRoleKeepingParent(const std::string& role, Ref<CQBPlayer> player);
    // calls `gather` once the field has been cleared after the last ball of an innings
    Routine RunAfterBallReset(std::function<void()> gather);
    // ends the batsmen's runs: after a boundary they continue during the cinematic, and would move the actors
    void StopBatsmenRunning();
    void MakeRightHanded(const Ref<CBatsman>& batsman); // the animation clips are made for right-handed batsmen
    void RestoreLeftHanders();
    // marks all fielders except those in `exceptions` as players who may be hidden
    void AllowHidingFielders(const std::vector<Ref<CFielder>>& exceptions = {});
    void AllowHidingNonActors(); // marks everybody except the actors as players who may be hidden, for cinematics after a match
    void ResetFielderPositions();
    // moves the cinematic to its position in the selected stadium
    void MoveToStadiumPosition(const std::vector<StadiumBasedPositionAndRotation>& places);

private:
    bool Bind(const std::string& role, const Ref<CQBPlayer>& player);
    std::vector<Ref<CBatsman>> SwitchedToRightHanded;
    std::vector<Ref<SceneObject>> Actors;
    BystanderHider Bystanders;
};

class WicketCelebrationFieldersCinematic_01 : public MatchCinematic {
public:
    static constexpr int maxFielderCount = 4;
    void Activate() override;
};
class WicketCelebrationFieldersCinematic_02 : public MatchCinematic {
public:
    void Activate() override;
};
class BattingEntryCinematic : public MatchCinematic {
public:
    std::vector<StadiumBasedPositionAndRotation> m_CharacterPositionInStadium;
    void Activate() override;
    void Deactivate() override;
};
class BatsmanCenturyCinematic : public MatchCinematic {
public:
    void Activate() override;
};
class BatsmanCenturyCinematic_01 : public BatsmanCenturyCinematic {};
class BatsmanCenturyCinematic_02 : public BatsmanCenturyCinematic {};
class BatsmanCenturyCinematic_03 : public BatsmanCenturyCinematic {};
class BatsmanCommunicatingCinematic : public MatchCinematic {
public:
    float ProbabiltyPercent = 20;
    void Activate() override;
    void Deactivate() override;
};
// A cinematic with additional players, who are created for it and removed afterwards.
class ExtraPlayersCinematic : public MatchCinematic {
public:
    std::vector<Ref<CQBPlayer>> players;
    void Deactivate() override;

protected:
    Routine CreateBattingTeamPlayers(std::shared_ptr<CMatchDataVO> side, std::string role, int count, std::vector<int> without);
};
class BattingTeamWinCelebrationCinematic_01 : public ExtraPlayersCinematic {
public:
    static constexpr int playerCount = 4;
    void Activate() override;
    void Deactivate() override;

private:
    void AssignRoles();
    std::vector<Ref<CBat>> HiddenBats;
};
class PrizeDistributionCinematic_02 : public ExtraPlayersCinematic {
public:
    static constexpr int playerCount = 7;
    static constexpr const char* FIRE_FX_TAG = "FireFx";
    void Activate() override;

protected:
    void LateUpdate() override;

private:
    TrophyInHands Cup;
    void AutoToggleFireFX(); // switches on only the fire effects that belong to the chosen camera track
};
class BowlingTeamWinCelebrationCinematic_01 : public MatchCinematic {
public:
    static constexpr int fieldersCount = 5; // the number of fielders besides the bowler
    void Activate() override;
    void Deactivate() override;

private:
    void AssignRoles();
};
class BattingSingleEntryCinematic : public MatchCinematic {
public:
    std::vector<StadiumBasedPositionAndRotation> m_CharacterPositionInStadium;
    Ref<CBatsman> batsman;
    void Activate() override;
};
class CaptainSettingUpFieldingCinematics : public MatchCinematic {
public:
    void Activate() override;
    void Deactivate() override;

private:
    Routine AssignCaptainRole(); // waits for the team's player cards, which tell who is captain
};
class InningBreakCinematics : public MatchCinematic {
public:
    void Activate() override;
    void Deactivate() override;

private:
    void AssignRoles();
};
class BowlingTeamEntry : public MatchCinematic {
public:
    std::vector<StadiumBasedCameraSettings> m_StadiumBasedCameraSettings;
    void Activate() override;
    void Deactivate() override;
};
