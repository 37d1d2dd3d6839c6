#pragma once

class Toggle;

// The settings' row in which the user chooses the batting camera: at the bowler's end, or behind the batsman.
class BattingViewChoice : public Behaviour {
public:
    Ref<Toggle> m_BowlersEnd, m_BehindBatsman;
    void OnBowlersEndChosen(bool isOn);
    void OnBehindBatsmanChosen(bool isOn);

protected:
    void OnEnable() override;

private:
    static void ApplyBattingCamera(bool isFromBowlersEnd);
};
