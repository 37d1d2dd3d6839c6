// The rows of a result: who of a side did best with the bat and with the ball.
#pragma once

struct CMatchDataVO;

void ShowBest(const CMatchDataVO& side, const Ref<SceneObject>& row, int most, const Ref<SceneObject>& batsmen,
              const Ref<SceneObject>& bowlers);
int BallsBowledBy(const CMatchDataVO& side);          // in the whole match
std::string ScoreOfInnings(const CMatchDataVO& side); // "56/6d" where it has declared
// Runs and wickets of a side; in a test match those of both its innings.
std::string ScoreOfSide(const std::shared_ptr<CMatchDataVO>& side);
