// The scenes that the people of a match act: who plays which role in each.
#pragma once
#include "officials/Bystanders.h"
#include "officials/CinematicBase.h"
#include "presentation/figure/HeldCup.h"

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
    bool Cast(const std::string& role, Ref<CQBPlayer> player); // to the anchor of his role; false for nobody
    bool CastWhereHeStands(const std::string& role, Ref<CQBPlayer> player);
    Routine OnceCleared(std::function<void()> gather); // after the last ball of an innings
    void StopRuns(); // one that the boundary has ended goes on below the scene, and would carry them away
    void TurnRightHanded(const Ref<CBatsman>& batsman); // the clips are made for right-handers
    void RestoreHands();
    void HideInTheWay(const std::vector<Ref<CFielder>>& but = {}); // every other fielder may be hidden
    void ClearField();                                             // after a match: nobody but the actors waits for another ball
    void FieldersToTheirPlaces();
    void PlaceFor(const std::vector<StadiumBasedPositionAndRotation>& places); // in the selected stadium

private:
    bool Bind(const std::string& role, const Ref<CQBPlayer>& player);
    std::vector<Ref<CBatsman>> HandsSwapped;
    std::vector<Ref<SceneObject>> Actors;
    Bystanders Others;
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
class CreatedPlayersCinematic : public MatchCinematic { // with players who are not on the field
public:
    std::vector<Ref<CQBPlayer>> players;
    void Deactivate() override;

protected:
    Routine CreateBattingTeamPlayers(std::shared_ptr<CMatchDataVO> side, std::string role, int count, std::vector<int> without);
};
class BattingTeamWinCelebrationCinematic_01 : public CreatedPlayersCinematic {
public:
    static constexpr int playerCount = 4;
    void Activate() override;
    void Deactivate() override;

private:
    void Gather();
    std::vector<Ref<CBat>> Bats;
};
class PrizeDistributionCinematic_02 : public CreatedPlayersCinematic {
public:
    static constexpr int playerCount = 7;
    static constexpr const char* FIRE_FX_TAG = "FireFx";
    void Activate() override;

protected:
    void LateUpdate() override;

private:
    HeldCup Cup;
    void AutoToggleFireFX(); // only those of the chosen take burn
};
class BowlingTeamWinCelebrationCinematic_01 : public MatchCinematic {
public:
    static constexpr int fieldersCount = 5; // besides the bowler
    void Activate() override;
    void Deactivate() override;

private:
    void Gather();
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
    Routine CastCaptain(); // once the cards of his side are here
};
class InningBreakCinematics : public MatchCinematic {
public:
    void Activate() override;
    void Deactivate() override;

private:
    void Gather();
};
class BowlingTeamEntry : public MatchCinematic {
public:
    std::vector<StadiumBasedCameraSettings> m_StadiumBasedCameraSettings;
    void Activate() override;
    void Deactivate() override;
};
