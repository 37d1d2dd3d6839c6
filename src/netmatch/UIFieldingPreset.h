#pragma once

class Label;

namespace tAvmo::CricketGame::GameUI {
// The user who bowls selects one of the field presets with two arrows.
class UIFieldingPreset : public Behaviour {
public:
    Ref<Label> m_PresetName;
    std::string CurrentFieldPresetName() const;
    void OnPrevPreset() { ChangeFieldPreset(-1); }
    void OnNextPreset() { ChangeFieldPreset(1); }

protected:
    void Start() override;

private:
    void ChangeFieldPreset(int by);
    int m_CurrentPresetIndex = 0;
};
} // namespace tAvmo::CricketGame::GameUI
