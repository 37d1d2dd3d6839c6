// Plays a match of a match list to its end. A simulated user leads the user's team; with AIControl::PlaysBothSides the AI does.
#pragma once
#include "foundation/GameModes.h"
#include "match/WholeMatch.h"
#include "modes/LiveOpsChallengeManager.h"
#include "modes/SkillMatchConfig.h"

class ScriptedMatches : public WholeMatch {
protected:
    class Series : public LiveOpsChallengeManager {
    public:
        int FinishedMatches = 0;
        void OnChallengeComplete() override { ++FinishedMatches; }
        void OnChallengeFail() override {
            ++FinishedMatches;
            LiveOpsChallengeManager::OnChallengeFail();
        }
    };
    Ref<Series> Matches;

    // All match lists of the game, and the one for the tests: file name without its extension, and text.
    static std::vector<std::pair<std::string, std::string>> LoadAllMatchLists(DateTime dayForRelativeDates = DateTime::Utc());
    void LoadMatchList(const std::string& text, CGameFSM_EGameMode mode = CGameFSM_EGameMode::MatchOfTheDay);
    // Starts a match and waits until it shows its objective, or plays the toss of a complete match.
    void Begin(const std::string& matchId);
    // Lets the next ball decide the match, whatever its goal is.
    void DecideWithNextBall(LiveOpsChallengeManager& series, bool isWon);
    CWorldTourTeam_EMatchStatus PlayToResult(const std::string& matchId);
};
