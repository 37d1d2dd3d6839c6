// Small enumerations of the tournaments, in a file of their own, so that other files need not include the classes.
#pragma once

// WIN and LOSE are meant for the user's team if it plays in the match.
enum class CWorldTourTeam_EMatchStatus { NotPlayed, WIN, LOSE, DRAW, OnGoing };
