// What a mode is like, a record for each. Whoever needs to know asks for what he needs, not for the mode:
//   if (Playing().HasDays) ..
#pragma once

enum class CGameFSM_EGameMode;
enum class VQ_UIPage_EUIPageId;

struct ModePlan {
    CGameFSM_EGameMode Mode{};
    bool IsPractice = false;     // nothing counts, no innings ends; a drill may judge the ball
    bool HasDays = false;        // four innings over five days, in whites
    bool IsSuperOver = false;    // its series decides what comes next
    VQ_UIPage_EUIPageId Board{}; // the score during play; the usual one where a row names none
};
const ModePlan& PlanOf(CGameFSM_EGameMode mode); // a plain match where nobody has written one
const ModePlan& Playing();                       // of the mode that is played now
