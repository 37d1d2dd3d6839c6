// A new player's way: he is welcomed, learns to bat, to run and to bowl in a match of two balls, and gets his first squad. The
// profile keeps how far he is, so that he goes on there after the game was closed.
#pragma once
enum class CFTUEManager_eFTUEStatus;

namespace FirstRun {
using Stage = CFTUEManager_eFTUEStatus; // Start: to be welcomed; Batting, Bowling: these lessons; QuickMatchResult: the squad
Stage Now();
void Reach(Stage stage);
void Resume();    // at the start of the program
bool GoOn();      // opens the screen of a stage that was left; false: there is none
void PlayMatch(); // from the lesson that is due
void Finish();    // he has a squad, or had played before there were lessons
} // namespace FirstRun
