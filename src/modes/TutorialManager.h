#pragma once

// Led a new player through the menus, one highlighted control after the other. The tutorial match has taken its place, so
// that it always counts as complete.
class TutorialManager : public Behaviour {
public:
    static inline Ref<TutorialManager> Instance;
    int m_TutorialIndex = 0;
    std::string m_CurrentTutorialName;
    bool IsTutorialComplete() const { return true; }
    bool IsCurrentTutorialNameEquals(std::string_view name) const { return m_CurrentTutorialName == name; }
    void StartTutorial();
    void OnTutoriaStepComplete();

    // What every screen asks and does.
    static bool IsCurrent(std::string_view name) {
        return Instance && !Instance->IsTutorialComplete() && Instance->IsCurrentTutorialNameEquals(name);
    }
    static void Begin(std::string_view name) {
        if (IsCurrent(name)) Instance->StartTutorial();
    }
    static bool Complete(std::string_view name) { // whether it was that step's turn
        if (!IsCurrent(name)) return false;
        Instance->OnTutoriaStepComplete();
        return true;
    }
};
