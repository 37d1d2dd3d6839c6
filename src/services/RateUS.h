#pragma once

enum class CGameFSM_EGameMode;

class RateUS : public Behaviour { // asks for a rating after some matches or days
public:
    void addContinuousLogin();
    void ShowRateUsScreen();
    void completeMatch(CGameFSM_EGameMode mode, bool isWon);
};
