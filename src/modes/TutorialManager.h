#pragma once

class Touchable;
enum class CGameState_StateEvents;

struct TutorialUIStateConfig { // one step: what changes on the pages while it lasts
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

// Shows whoever has just got his first squad round the menus, one thing after the other. The screens ask for their steps by
// name. Which step is due is kept on the device.
class TutorialManager : public Behaviour {
public:
    static constexpr const char *m_TutorialIndexKey = "Tut1", *m_TutorialCompletionKey = "TC1";
    static inline Ref<TutorialManager> Instance;
    std::vector<TutorialUIStateConfig> m_TutorialUIStateConfig;
    int m_TutorialIndex = 0;
    bool m_IsPlayingTutorial = false;
    std::string m_CurrentTutorialName;

    void Init();
    bool IsTutorialComplete() const; // so it is for everybody who has played before there were lessons
    bool IsCurrentTutorialNameEquals(std::string_view name) const { return m_CurrentTutorialName == name; }
    void StartTutorial();
    void OnTutoriaStepComplete();
    void UpdateGameState(CGameState_StateEvents state);
    static void RemoveUnNecessaryScene(const std::string& name);

    // What every screen asks and does.
    static bool IsCurrent(std::string_view name) {
        return Instance && !Instance->IsTutorialComplete() && Instance->IsCurrentTutorialNameEquals(name);
    }
    static void Begin(std::string_view name) {
        if (IsCurrent(name)) Instance->StartTutorial();
    }
    static void PutAway();                        // what a step shows, until it begins again
    static bool Complete(std::string_view name) { // whether it was that step's turn
        if (!IsCurrent(name)) return false;
        Instance->OnTutoriaStepComplete();
        return true;
    }

protected:
    void Awake() override;

private:
    void ReadStep();
    void ChangeUIStatusOnTutorialStart();
    void ResetUIStatusOnTutorialComplete();
    std::vector<std::pair<Ref<SceneObject>, bool>> m_ActiveStatusDic; // as they were before the step
    std::vector<std::pair<Ref<Touchable>, bool>> m_InteractiveStatusDic;
};
