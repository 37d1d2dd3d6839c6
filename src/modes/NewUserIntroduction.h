// The introduction for a new user: a welcome, then a match of two balls that teaches batting, running and bowling, then the first
// team. The profile stores the stage, so that the user continues there after a restart.
#pragma once
enum class CFTUEManager_eFTUEStatus;

namespace NewUserIntroduction {
// Start: the welcome; Batting and Bowling: the lessons; QuickMatchResult: the choice of the first team.
using Stage = CFTUEManager_eFTUEStatus;
Stage CurrentStage();
void SetStage(Stage stage);
void Resume();               // applies the stored stage when the program starts
bool OpenUnfinishedStage();  // opens the page of an unfinished stage; returns false if there is none
void StartTutorialMatch();   // starts with the lesson of the current stage
void CompleteIntroduction(); // called when the user has a first team, or had played before the introduction existed
} // namespace NewUserIntroduction
