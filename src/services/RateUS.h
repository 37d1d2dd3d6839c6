#pragma once

class RateUS : public Behaviour { // asks for a rating after some matches or days
public:
    void addContinuousLogin();
    void ShowRateUsScreen();
};
