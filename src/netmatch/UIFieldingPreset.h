#pragma once

class Label;

namespace tAvmo::CricketGame::GameUI {
// The user who bowls selects one of the field presets with two arrows.
class UIFieldingPreset : public Behaviour {
public:
    Ref<Label> m_PresetName;
    std::string CurrentPreset() const;
    void OnPrevPreset() { ChangePreset(-1); }
    void OnNextPreset() { ChangePreset(1); }

protected:
    void Start() override;

private:
    void ChangePreset(int by);
    int m_CurrentPresetIndex = 0;
};
} // namespace tAvmo::CricketGame::GameUI
