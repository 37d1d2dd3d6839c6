#pragma once

enum class CUmpireState_StateEvents { // the umpires' signals
    Alert, Idle, WideBall, NoBall, Four, Six, FreeHit, Out, NotOut, DeadBall, Bye, Move, ThirdUmpire, UmpireWalkieTalkie,
    RevokeLastDecision, CutScene
};
