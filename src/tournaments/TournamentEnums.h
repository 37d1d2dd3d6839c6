// Small types of the tournaments that others hold without knowing its classes.
#pragma once

enum class CWorldTourTeam_EMatchStatus { NotPlayed, WIN, LOSE, DRAW, OnGoing }; // of the user's own matches: as he sees them
