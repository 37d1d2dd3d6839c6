#pragma once
#include "match/CInGameFSM.h"

// An innings begins: the user's side walks in.
class CBattingEntryState : public CInGameState {
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

private:
    void ShowEntry();
    void PlayBatsmanEntryCommentary();
};
