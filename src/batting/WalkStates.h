// States in which either batsman walks to the wicket or back, or reacts to a run-out.
#pragma once
#include "batting/CNonStrikerFSM.h"
#include "batting/CStrikerFSM.h"
#include "data/BattingEnums.h"
#include "officials/CharacterPositionInStadium.h"
#include "presentation/CAnimationEnums.h"

template <class Role> class Walk : public Role {
public:
    std::vector<CharacterPositionInStadium> m_CharacterPositionInStadium;

protected:
    void InitializeState(CBatsmanState_StateEvents event);
    void SetPositionAndRotation(Vec3 place, Vec3 turn);
    // starts at the ground's gate for players, or at `place` if the ground has none
    void StartWalkAtGate(int state, Vec3 place, bool turnsByHand);
    void MoveToWorldOrigin();
    // For `OpenersWalkInState`: seconds after which play starts even if the opening batsmen's clip has not reported its end.
    static constexpr float WalkTimeout = 15;
};

// a new batsman walks in after a wicket
template <class Role> class NewBatsmanEntryState : public Walk<Role> {
public:
    void Initialize() override { this->InitializeState(CBatsmanState_StateEvents::Entry); }
    void OnEnter() override;
    void OnExit() override;

private:
    Routine PlayAnimationWithDelay();
    void WalkIn();
    void PlayEntryCinematic();
};
// a batsman who is out walks off
template <class Role> class DismissedWalkOffState : public Walk<Role> {
public:
    void Initialize() override { this->InitializeState(CBatsmanState_StateEvents::Exit); }
    void OnEnter() override;
};
// the two opening batsmen walk in
template <class Role> class OpenersWalkInState : public Walk<Role> {
public:
    void Initialize() override { this->InitializeState(CBatsmanState_StateEvents::GameEntry); }
    void OnEnter() override;
    void OnExit() override;

private:
    Routine WalkIn();
    void StartPlayAfterTimeout();
};
// The batsman's reaction to a run-out, either his own or the partner's.
template <class Role, CBatsmanState_StateEvents Event, CAnimationEnums::BatsmanAnimation Animation> class RunOutReactionState
    : public Role {
public:
    void Initialize() override;
    void OnEnter() override;
};

// Marks the next player as batting in place of the one who is out. Also needed where no batsman is seen walking in.
void ReplaceOutBatsman();

class CStrikerEntry : public NewBatsmanEntryState<CStrikerState> {};
class CStrikerExit : public DismissedWalkOffState<CStrikerState> {};
class CStrikerGameEntry : public OpenersWalkInState<CStrikerState> {};
class CNonStrikerEntry : public NewBatsmanEntryState<CNonStrikerState> {};
class CNonStrikerExit : public DismissedWalkOffState<CNonStrikerState> {};
class CNonStrikerGameEntry : public OpenersWalkInState<CNonStrikerState> {};

class CStrikerRunout
    : public RunOutReactionState<CStrikerState, CBatsmanState_StateEvents::Runout, CAnimationEnums::BatsmanAnimation::Runout> {};
class CStrikerOtherGotRunout : public RunOutReactionState<CStrikerState, CBatsmanState_StateEvents::OtherGotRunOut,
                                                          CAnimationEnums::BatsmanAnimation::OtherGotRunout> {};
class CNonStrikerRunout
    : public RunOutReactionState<CNonStrikerState, CBatsmanState_StateEvents::Runout, CAnimationEnums::BatsmanAnimation::Runout> {
};
class CNonStrikerOtherGotRunout : public RunOutReactionState<CNonStrikerState, CBatsmanState_StateEvents::OtherGotRunOut,
                                                             CAnimationEnums::BatsmanAnimation::OtherGotRunout> {};
