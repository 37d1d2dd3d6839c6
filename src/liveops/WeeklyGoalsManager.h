#pragma once

class WeeklyGoalsManager : public Behaviour {
public:
    void OnMainMenuActivated();
};
