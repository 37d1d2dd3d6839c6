#pragma once

class Touchable;
enum class CGameState_StateEvents;

struct TutorialUIStateConfig { // one step of the menu tutorial: which parts of the pages it shows, hides, enables and disables
    std::string m_TutorialName;
    std::vector<Ref<SceneObject>> m_OnStartActivateUI, m_OnStartDeActivateUI;
    std::vector<Ref<Touchable>> m_OnStartInteractableUI, m_OnStartNonInteractableUI;
};
enum class ETutorialStepType { PopupMessage, GameStateUpdate };
struct TutorialStep {
    ETutorialStepType m_TutorialStepType{};
    std::string m_PopUpMessage;
    CGameState_StateEvents m_State{};
    TutorialUIStateConfig m_TutorialUIStateConfig;
};

// Guides a new user through the menus step by step, once the first team is complete. The pages start and complete the steps by
// name. The number of the current step is saved on the device.
class TutorialManager : public Behaviour {
public:
    static constexpr const char *m_TutorialIndexKey = "Tut1", *m_TutorialCompletionKey = "TC1";
    static inline Ref<TutorialManager> Instance;
    std::vector<TutorialUIStateConfig> m_TutorialUIStateConfig;
    int m_TutorialIndex = 0;
    bool m_IsPlayingTutorial = false;
    std::string m_CurrentTutorialName;

    void Init();
    // Also true for users without a first team, and for those who had played before the tutorial existed.
    bool IsTutorialComplete() const;
    bool IsCurrentTutorialNameEquals(std::string_view name) const { return m_CurrentTutorialName == name; }
    void StartTutorial();
    void OnTutoriaStepComplete();
    void UpdateGameState(CGameState_StateEvents state);
    static void RemoveUnNecessaryScene(const std::string& name);

    // Functions for the pages, which know the steps by name
    static bool IsCurrentStep(std::string_view name) {
        return Instance && !Instance->IsTutorialComplete() && Instance->IsCurrentTutorialNameEquals(name);
    }
    static void StartTutorialStepIfCurrent(std::string_view name) {
        if (IsCurrentStep(name)) Instance->StartTutorial();
    }
    static void HideCurrentStep(); // hides what the current step shows, until the step is started again
    static bool CompleteStepIfCurrent(std::string_view name) { // returns false if this was not the current step
        if (!IsCurrentStep(name)) return false;
        Instance->OnTutoriaStepComplete();
        return true;
    }

protected:
    void Awake() override;

private:
    void LoadCurrentStep();
    void ChangeUIStatusOnTutorialStart();
    void ResetUIStatusOnTutorialComplete();
    std::vector<std::pair<Ref<SceneObject>, bool>> m_ActiveStatusDic; // which objects were active before the step
    std::vector<std::pair<Ref<Touchable>, bool>> m_InteractiveStatusDic;
};
