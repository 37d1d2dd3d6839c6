// Texts and rows with which the match's pages sum up a team: its score, its best batsmen and its best bowlers.
#pragma once

struct CMatchDataVO;

// Fills the lists `batsmen` and `bowlers` with copies of `row`, at most `most` each, best players first.
void ShowBestPlayers(const CMatchDataVO& side, const Ref<SceneObject>& row, int most, const Ref<SceneObject>& batsmen,
                     const Ref<SceneObject>& bowlers);
int BallsBowledBy(const CMatchDataVO& side);          // in a test match, the balls of both innings
std::string ScoreOfInnings(const CMatchDataVO& side); // "56/6", or "56/6d" if the innings was declared
// Runs and wickets; in a test match those of both innings, such as "250 & 56/6".
std::string ScoreOfSide(const std::shared_ptr<CMatchDataVO>& side);
