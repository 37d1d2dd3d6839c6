#pragma once
#include "fielding/FieldingEnums.h"
#include "match/CBaseModuleHandler.h"

class CFielder;
namespace QB {
class CFieldingAIData;
}
class CFielderSetting;
enum class CFielderSetting_EFieldingBehavior;
enum class CQBModelPlayer_EBowlerType;

class CFieldingModuleHandler : public CBaseModuleHandler {
public:
    std::vector<Ref<CFielder>> m_listOfFielders; // the fielding decisions speak of them by their places
    std::vector<Ref<CFielder>>& ListOfFielder() { return m_listOfFielders; }
    std::shared_ptr<QB::CFieldingAIData> m_FieldingAIData; // for the ball in play
    int m_ifieldsetID = 0;                                 // the field in use
    Ref<CFielder> m_FielderGoingToStrikerStumpsForStumping;
    std::shared_ptr<CFielderSetting> m_fieldSetting; // the match's own copy

    void Initialize() override { m_eModuleHandler = EModuleHandler::FieldingModule; }
    void ChangeStateTo(CFieldingState_StateEvents a_event);
    void SetFielderPosition(); // everybody to his place of the current field
    void ResetFieldSetWithBackUp();
    void SetFieldingForTutorial();
    void SetFieldSetting(CQBModelPlayer_EBowlerType bowler, CFielderSetting_EFieldingBehavior behaviour);
    void SetFieldSettingForPowerPlay(CQBModelPlayer_EBowlerType bowler);
    void SetFieldSettingToDefence(CQBModelPlayer_EBowlerType bowler);
    void DisplayFieldSetOnUI();
    void SetPowerPlayFielding();
    void AddBowlerToFieldingList();
    void AddWicketKeeperToFieldingList();
    void RemoveBowlerFromList(Ref<CFielder> bowler);
    void CancelNonStrikerStumpingInvokes();
    void CheckForFieldingUpdate(); // a new over may bring a new field
    void ResetCustomPresetOnPowerPlay();
    bool IsWicketKeeperFielding() const; // he runs after the hit ball
};
