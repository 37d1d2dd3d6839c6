// What the program is doing, for those who must not know the program: flow/CGameFSM tells it.
#pragma once
#include "platform/core/Time.h"

enum class CGameFSM_EGameMode;

struct RunningGame {
    CGameFSM_EGameMode Mode{};
    bool IsOnline = false, IsPractice = false, HasDays = false; // of the mode that is played
    bool IsInMenu = false;                                      // what is shown
    bool IsInMatch = false;                                     // also while a page lies over it
    bool IsSkipped = false;                                     // the scene that is shown
    bool HasClicks = false;                                     // buttons are heard
    DateTime Now = DateTime::Utc(), Today = DateTime::Utc();    // by the server; Today as it was fetched

    static std::function<RunningGame()> Tell; // set by the program
    static RunningGame Get() { return Tell ? Tell() : RunningGame(); }
};
