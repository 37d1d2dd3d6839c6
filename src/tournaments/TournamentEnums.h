// Small enumerations of the tournaments, in a file of their own, so that other files need not include the classes.
#pragma once

// In a match of the user's team, WIN and LOSE are the result of that team.
enum class CWorldTourTeam_EMatchStatus { NotPlayed, WIN, LOSE, DRAW, OnGoing };
