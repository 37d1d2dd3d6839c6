#pragma once
#include "foundation/CGameManager.h"

// Sorts the strengths of both teams into named tiers.
class CTeamStrengthManager : public QB::CQBGameManager {
public:
    struct Tier {
        int From, Below;
        const char *Icon, *Level;
    };
    static const std::array<Tier, 15> teamStrengthParameters;
    static constexpr const char* highestTeamStrengthString = "HighestTeamStrength";
    static inline Ref<CTeamStrengthManager> teamStrengthManager;
    static inline int highestMyTeamStrength = 0, myTeamStrength = 0, oppTeamStrength = 0;
    static inline std::string myTeamStrengthIconName, oppTeamStrengthIconName, myTeamStrengthRangelevel,
        oppTeamStrengthRangelevel;

    static int getMyteamStrength();
    static int getOppTeamStrength();
    static void setTeamStrengthParamaters(int val, int whichTeam); // `whichTeam` is 0 for the user's team
    static std::string getBoostedTeamStrengthLevel(int strength);

    // Obsolete: the game no longer calls these functions. They are only kept for compatibility.
    static std::string getMyTeamName();
    static std::string getOpponentTeamName();
    static const std::string& getMyTeamStrengthIconName() { return myTeamStrengthIconName; }
    static const std::string& getOppTeamStrengthIconName() { return oppTeamStrengthIconName; }
    static const std::string& getMyTeamStrengthLevel() { return myTeamStrengthRangelevel; }
    static const std::string& getOppTeamStrengthLevel() { return oppTeamStrengthRangelevel; }
    static std::string getBoostedTeamStrengthLevelIconName(int strength);

protected:
    void Awake() override;
};
