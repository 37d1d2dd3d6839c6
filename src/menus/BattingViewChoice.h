#pragma once

class Toggle;

// From where the player sees his own batting: a row of the settings.
class BattingViewChoice : public Behaviour {
public:
    Ref<Toggle> m_BowlersEnd, m_BehindBatsman;
    void OnBowlersEndChosen(bool isOn);
    void OnBehindBatsmanChosen(bool isOn);

protected:
    void OnEnable() override;

private:
    static void Choose(bool isFromBowlersEnd);
};
