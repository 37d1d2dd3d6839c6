#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class RunTemplate;

class CNewOverCompleteIndicator : public VQ_UIPage { // the summary of an over that the AI has bowled
public:
    Ref<Label> m_OldBowlerName, m_OldBowlerType, m_OldBowlerLevel;
    Ref<Label> m_TotalRunsInThisOver, m_RunsThisOver, m_NoBallsThisOver, m_WideBallsThisOver, m_ByesThisOver;
    Ref<Label> m_NewBowlerName, m_NewBowlerType, m_NewBowlerLevel;
    Ref<Label> m_ProjectedRPO_1, m_ProjectedRPO_2, m_ProjectedRPO_3;
    Ref<Label> m_TeamName, m_RunsRequired, m_BallsRemaining;
    Ref<SceneObject> m_RunTemplate, m_OverContent; // template of a ball's symbol, and the row that holds the over's symbols
    Ref<SceneObject> m_PanelProjectedRPO, m_PanelRunsRequired, m_PanelRunsLead; // at most one of these panels is shown
    std::vector<Ref<RunTemplate>> m_RunTemplateList;
    // `lbl_RunsRequired` shows the words "RUNS FROM" after the number in `m_RunsRequired`
    Ref<Label> txt_Lead_Title, txt_Lead_Runs, lbl_Lead_Runs, lbl_RunsRequired;
    std::function<void()> CloseCallBack;

    void Init() override;
    void DeInit() override;
    void SetValues(std::function<void()> OnCloseClicked, int OverNumber, const std::string& OldBowlerName,
                   const std::string& OldBowlerType, int RunsThisOver, int WicketsThisOver, int NoBallsThisOver,
                   int WideBallsThisOver, const std::string& NewBowlerName, const std::string& NewBowlerType,
                   int TotalRunsInThisOver, int ByesThisOver, int OldBowlerLevel, int NewBowlerLevel);
    void UpdatePreviousOverContentHUD(const std::vector<std::string>& previousOverData);
    void OnCloseButtonClicked();

protected:
    void Start() override;
    void OnDestroy() override;

private:
    void SetRunsRequired();
    void ShowLeadOrDeficit();
    void SetProjectedRPO();
    bool HasSetPreviousOverCallback = false;
};
