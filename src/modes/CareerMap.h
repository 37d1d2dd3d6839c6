// The career map: a list of chapters, the steps of the selected chapter, and a description of the selected step.
#pragma once
#include "flow/PageStates.h"
#include "foundation/VQ_UIPage.h"
#include "modes/ChaptersConfig.h"

class Button;
class CCareerModeSelection;
class Label;
class Picture;
struct Sprite;

class CCareerModeSelectionState : public CPageState {
public:
    CCareerModeSelectionState();
    void OnEnter() override;
};

class CChapter : public Behaviour { // a button that shows a chapter of the career
public:
    Ref<Button> m_Button;
    Ref<Label> m_Title;
    Ref<SceneObject> m_Lock, m_Highlighter;
    int m_Id = 0;
    bool m_IsLocked = true;
    void SetLocked(bool isLocked);
    void SetSelected(bool isSelected);
    void OnClick();
};
class CMatch : public Behaviour { // the button of a step on the career map
public:
    Ref<Button> m_Button;
    Ref<Picture> m_MatchIcon;
    Ref<Label> m_Title, m_Number;
    Ref<SceneObject> m_Lock, m_Highlighter, m_Done;
    MatchInformation m_MyInformation;
    bool m_IsLocked = true;
    void SetData(int chapter, int match, const Node& node);
    void SetLocked(bool isLocked, bool isDone);
    void SetSelected(bool isSelected);
    void OnClick();
};

class CCareerModeSelection : public VQ_UIPage {
public:
    Ref<Button> m_PlayCareerMode;
    Ref<SceneObject> m_ChapterPrefab, m_ChapterContent, m_MatchPrefab, m_MatchContent;
    Ref<Label> m_Title, m_TitleDescription, m_ObjectiveDescription, m_RewardDescription;
    // One icon for each NodeType. The icon of None is for scripted matches in which the user bowls.
    std::vector<std::shared_ptr<const Sprite>> m_MatchTypeIcons;
    std::vector<Ref<CChapter>> m_AllChapters;
    // reused for every chapter; the buttons that a short chapter does not need are inactive
    std::vector<Ref<CMatch>> m_MatchesPool;

    void Init() override;
    void RefreshHUD();
    void DisplayMatchesOf(int chapter);
    void Select(CMatch& match);
    void SetPlayButtonStatus(bool isEnabled);
    void OnClickPlay();
    void OnBackButtonClick();
    void OnSpeechBubbleClick();
    void OnClickOkForStoreTutorial();

private:
    void InitSelectedChapter();
    void InitSelectedMatch();
    int ShownChapterIndex = 0;
};
