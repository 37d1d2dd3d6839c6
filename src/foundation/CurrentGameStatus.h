// The present state of the game, for code that must not depend on `flow/CGameFSM`. `CGameFSM` provides it. What depends on the
// game mode is in foundation/ModeInfo.h.
#pragma once
#include "platform/core/Time.h"

struct CurrentGameStatus {
    bool IsInMenu = false;            // the main menu is shown
    bool IsInMatch = false;           // from the toss until the match is left, also while settings or store cover it
    bool HasUserSkippedScene = false; // the user has skipped the present scene
    bool HasButtonSounds = false;
    DateTime Now = DateTime::Utc(), Today = DateTime::Utc(); // server time; `Today` is the date that was fetched last

    static std::function<CurrentGameStatus()> Provider; // `CGameFSM` sets this function
    static CurrentGameStatus Get() { return Provider ? Provider() : CurrentGameStatus(); }
};
