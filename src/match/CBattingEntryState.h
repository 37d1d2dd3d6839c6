#pragma once
#include "match/CInGameFSM.h"

// The start of an innings: shows the user's team as it walks onto the field.
class CBattingEntryState : public CInGameState {
public:
    void Initialize() override;
    void OnEnter() override;
    void OnExit() override;

private:
    void ShowUserTeamEntry();
    void PlayBatsmanEntryCommentary();
};
