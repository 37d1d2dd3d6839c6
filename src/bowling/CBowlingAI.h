#pragma once

struct CMatchDataVO;

class CBowlingAI { // decides for the computer's bowling side
public:
    void Init(); // plans the no-balls of the innings
    void SetAIFieldingSetting(const CMatchDataVO& user, const CMatchDataVO& opponent, float runRate = 0, int = 0);
    Task<int> GetAIBowlerSelection(std::shared_ptr<CMatchDataVO> side); // who bowls next; his id is also noted there
};
