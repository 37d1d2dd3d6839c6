#pragma once
#include "match/CInGameFSM.h"

// phase of a match in which the user chooses the next batsman after a wicket
class CBattingSelectionState : public CInGameState {
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    static void NextCallBackReciver(int first, int second);
};
