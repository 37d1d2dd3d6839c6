// Either batsman on his way to the wicket and back, and what he does when a wicket falls.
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
    void Join(CBatsmanState_StateEvents event);
    void StandAt(Vec3 place, Vec3 turn);
    void BeginWalk(int state, Vec3 place, bool turnsByHand); // from where the ground lets him in, or else from that place
    void ReturnToOrigin();
    static constexpr float LongestWalk = 15; // seconds; play goes on without the end of the clip
};

template <class Role> class EntryState : public Walk<Role> { // a new batsman
public:
    void Initialize() override { this->Join(CBatsmanState_StateEvents::Entry); }
    void OnEnter() override;
    void OnExit() override;

private:
    Routine PlayAnimationWithDelay();
    void WalkIn();
    void PlayCinematic();
};
template <class Role> class ExitState : public Walk<Role> { // he is out
public:
    void Initialize() override { this->Join(CBatsmanState_StateEvents::Exit); }
    void OnEnter() override;
};
template <class Role> class GameEntryState : public Walk<Role> { // the openers
public:
    void Initialize() override { this->Join(CBatsmanState_StateEvents::GameEntry); }
    void OnEnter() override;
    void OnExit() override;

private:
    Routine WalkIn();
    void GoOn();
};
// A wicket has fallen: his own, or his partner's.
template <class Role, CBatsmanState_StateEvents Event, CAnimationEnums::BatsmanAnimation Animation> class WicketState
    : public Role {
public:
    void Initialize() override;
    void OnEnter() override;
};

// The next man is there for whoever was out, also where nobody is seen to walk in.
void TakeOutMansPlace();

class CStrikerEntry : public EntryState<CStrikerState> {};
class CStrikerExit : public ExitState<CStrikerState> {};
class CStrikerGameEntry : public GameEntryState<CStrikerState> {};
class CNonStrikerEntry : public EntryState<CNonStrikerState> {};
class CNonStrikerExit : public ExitState<CNonStrikerState> {};
class CNonStrikerGameEntry : public GameEntryState<CNonStrikerState> {};

class CStrikerRunout
    : public WicketState<CStrikerState, CBatsmanState_StateEvents::Runout, CAnimationEnums::BatsmanAnimation::Runout> {};
class CStrikerOtherGotRunout : public WicketState<CStrikerState, CBatsmanState_StateEvents::OtherGotRunOut,
                                                  CAnimationEnums::BatsmanAnimation::OtherGotRunout> {};
class CNonStrikerRunout
    : public WicketState<CNonStrikerState, CBatsmanState_StateEvents::Runout, CAnimationEnums::BatsmanAnimation::Runout> {};
class CNonStrikerOtherGotRunout : public WicketState<CNonStrikerState, CBatsmanState_StateEvents::OtherGotRunOut,
                                                     CAnimationEnums::BatsmanAnimation::OtherGotRunout> {};
