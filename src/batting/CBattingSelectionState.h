#pragma once
#include "match/CInGameFSM.h"

class CBattingSelectionState : public CInGameState { // the player chooses who comes in after a wicket
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;
    static void NextCallBackReciver(int first, int second);
};
