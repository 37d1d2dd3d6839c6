// What a mode is like, a record for each. Whoever needs to know asks for what he needs, not for the mode:
//   if (Playing().HasDays) ..
#pragma once

class CGameFSM;
class CMatchScoreManager;
enum class CGameFSM_EGameMode;
enum class VQ_UIPage_EUIPageId;

struct ModePlan {
    CGameFSM_EGameMode Mode{};
    // On the field
    bool IsPractice = false;     // nothing counts, no innings ends; a drill may judge the ball
    bool HasDays = false;        // four innings over five days, in whites
    bool IsSuperOver = false;    // its series decides what comes next
    int Wickets = 10;            // of a side
    bool HasOwnTargets = false;  // fixed ones, which were tried out without the rules of long matches
    VQ_UIPage_EUIPageId Board{}; // the score during play; the usual one where a row names none
    // What is kept: the file of a match that waits, the key of a set-up that has not led to a ball yet; "" for nothing
    std::string Save, SetUp;
    void (CMatchScoreManager::*Book)() = nullptr; // its result, where nobody else does it
    bool EndsWithResult = false;                  // the saved match goes once its result is booked
    bool CountsForGoals = true;                   // of the week
    // What it brings, as remote items, whose star stands for the overs; "" for nothing
    std::string Won, Lost, Drawn;
    void (CGameFSM::*Begin)() = nullptr; // a new match instead of the one that waits; null: the menu
};
const ModePlan& PlanOf(CGameFSM_EGameMode mode); // a plain match where nobody has written one
const ModePlan& Playing();                       // of the mode that is played now
