// The present state of the game, for code that must not depend on `flow/CGameFSM`. `CGameFSM` provides it.
#pragma once
#include "platform/core/Time.h"

enum class CGameFSM_EGameMode;

struct CurrentGameStatus {
    CGameFSM_EGameMode Mode{};
    // features of the current game mode
    bool IsOnline = false, IsPractice = false, IsTestMatch = false;
    bool IsInMenu = false;            // the main menu is shown
    bool IsInMatch = false;           // from the toss until the match is left, also while settings or store cover it
    bool HasUserSkippedScene = false; // the user has skipped the present scene
    bool HasButtonSounds = false;
    DateTime Now = DateTime::Utc(), Today = DateTime::Utc(); // server time; `Today` is the date that was fetched last

    static std::function<CurrentGameStatus()> Provider; // `CGameFSM` sets this function
    static CurrentGameStatus Get() { return Provider ? Provider() : CurrentGameStatus(); }
};
