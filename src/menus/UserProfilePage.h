#pragma once
#include "flow/PageStates.h"
#include "menus/CUserGameNamePage.h"

class Label;
class Picture;
class TextField;
class UserProfileManager;
struct UserProfileData;

// The user's profile: name, description and career statistics. At first there is a card for each of the three match lengths
// played most; `OnViewMoreButtonClicked` shows all statistics.
class UserProfilePage : public VQ_UIPage {
public:
    Ref<Label> m_PlayerName, m_PlayerDetails, ConditionText;
    Ref<TextField> m_PlayerNameEdit, m_PlayerDetailsEdit;
    Ref<Picture> m_ProfilePic;
    Ref<SceneObject> m_SaveButton, m_CancelButton, m_PerformmanceTemplate, m_Page1Content, m_Page01, m_Page02;
    std::vector<Ref<SceneObject>> m_PerformmanceTemplateList;
    bool isUserLoggedIn = false;
    std::string loggedInType;
    Ref<UserProfileManager> m_UserProfileManager;
    std::shared_ptr<UserProfileData> AllProfileData; // the statistics as they were when the page opened
    int Rank_1 = 2, Rank_2 = 5, Rank_3 = 10;         // the three match lengths that the user has played most, in overs

    void Init() override;
    void DeInit() override;
    void OnEditPlayerName();
    void OnEditPlayerDetails();
    void OnSaveButtonClick();
    void OnCancelButtonClicked();
    void OnViewMoreButtonClicked();
    void OnViewLessButtonClicked();

protected:
    void Awake() override { Rules.emplace(); }

private:
    void ShowUserDetails();
    void SetPage01Details();
    void CheckRanks();
    void ClearAllPerformmanceCards();
    void StartEditing(const Ref<Label>& text, const Ref<TextField>& field, std::string present);
    void DisableProfileEdit();
    void HideProblemText();
    std::optional<std::string> ReadTextIfChangedAndValid(const Ref<TextField>& field, const Ref<Label>& currentText,
                                                         int mostLetters);
    std::optional<EnteredNameRules> Rules;
};

PAGE_STATE(UserProfileState);
