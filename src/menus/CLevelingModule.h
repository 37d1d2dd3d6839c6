#pragma once
#include "foundation/CObjectBehaviour.h"

struct CXp {          // the experience points (XP) of one level
    int m_iLevel = 0; // the level's number as the user sees it
    int m_iTotalXpToReachCurrentLevel = 0, m_iAdditionalXpToSurpassCurrentLevel = 0, m_iXpForLevel = 0;
};
struct CXpDataHolder {
    std::vector<CXp> m_lstXpObjects; // the levels in ascending order; the first one begins at 0 points
};
struct CXpLevelChange { // how level and progress change if the user gets more points
    int m_CurrentLevel = 0, m_NewLevel = 0;
    float m_PreviousPercentage = 0, m_NewPercentage = 0;
    bool m_bLevelUp = false;
};

// The user's experience points, and the level that follows from them. The total is saved in the account.
class CLevelingModule : public CObjectBehaviour {
public:
    std::shared_ptr<const CXpDataHolder> m_XPData;
    int m_iXP = 0, m_iLevel = 0, m_iLevelUps = 0;
    std::vector<int> m_lstXPAdded;
    CXpLevelChange m_Change;

    int GameXP() const { return m_iXP; }
    void SetGameXP(int xp) { m_iXP = xp; }
    int Level() const { return m_iLevel; }
    int LevelUps() const { return m_iLevelUps; }
    void SetupValues() { m_iLevel = GetLevelForXP(m_iXP); }
    void LoadGameXp();
    void AddXP(int amount);
    int CheckLevelUp(); // returns how many levels the user has risen since the last `ResetLevelUp`
    int GetLevelForXP(int xp) const;
    int GetLevelToBeDisplayed() const;
    void ResetLevelUp() { m_iLevelUps = 0; }
    float GetProgressPercentage() const { return GetProgressPercentage(m_iXP, m_iLevel); }
    float GetProgressPercentage(int xp, int level) const;
    const CXpLevelChange& GetChangeInValuesIfXPAdded(int amount); // the result is only valid until the next call
    int XpNeededForNextLevelUp() const;
    std::vector<int> GetListOfLastAddedXP(int count) const; // the last `count` awards of points; 0 returns all

protected:
    void Awake() override;
    void OnEnable() override { SetupValues(); }

private:
    const std::vector<CXp>& Levels() const;
};
