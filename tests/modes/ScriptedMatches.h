// Plays a match of a match list to its end. The hand leads the user's side, or with WhoDecides::IsComputerAlone the computer.
#pragma once
#include "foundation/GameModes.h"
#include "match/WholeMatch.h"
#include "modes/LiveOpsChallengeManager.h"
#include "modes/SkillMatchConfig.h"

class ScriptedMatches : public WholeMatch {
protected:
    class Series : public LiveOpsChallengeManager {
    public:
        int Ends = 0;
        void OnChallengeComplete() override { ++Ends; }
        void OnChallengeFail() override {
            ++Ends;
            LiveOpsChallengeManager::OnChallengeFail();
        }
    };
    Ref<Series> Matches;

    // The match lists that the game has, and the trial one: file name without its ending, and text.
    static std::vector<std::pair<std::string, std::string>> AllLists(DateTime day = DateTime::Utc());
    void OpenList(const std::string& text, CGameFSM_EGameMode mode = CGameFSM_EGameMode::MatchOfTheDay);
    // Until the first ball can be played.
    void Begin(const std::string& matchId);
    // With the next ball, whatever the goal is.
    void EndNow(LiveOpsChallengeManager& series, bool isWon);
    // To the verdict. The player's page can then lead on.
    CWorldTourTeam_EMatchStatus PlayOut(const std::string& matchId);
};
