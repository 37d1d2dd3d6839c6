#pragma once
#include "modes/LiveOpsChallengeManager.h"

struct CatalogItem;

class SuperOverManager : public LiveOpsChallengeManager {
public:
    std::vector<int> m_Team2BattedList, m_Team2BowledList; // places in the side of those who have done so in this series
    std::vector<int> m_Team1BattedList, m_Team1BowledList; // the same for the user's side, in the order of its pages
    bool m_IsMatchDraw = false;                            // a tied super over is played again
    bool m_ForceQuit = false;                              // the player has left the series after its match

    std::string GetRetryFeeId();
    const CatalogItem* GetCatalogItemByItemID(std::string_view id) const; // none for an unknown one
    void OnMatchRetryDebitFee(std::function<void()> paid, std::function<void()> failed);
    void RetrySuperOverMatch();
    void ClearAllPlayerPrefList();
    void ClearAllBatingAndBowlingList();
};
