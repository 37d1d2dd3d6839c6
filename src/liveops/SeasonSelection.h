// The seasons of the academy and of the vault, to choose one.
#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;
class ScrollView;
enum class CGameFSM_EGameMode;
struct SeasonDataInfo;

class CSeasonButton : public Behaviour {
public:
    Ref<Label> seasonText, numberText;
    Ref<SceneObject> selected;
    Ref<Picture> icon;
    std::string seasonId;
    std::function<void()> Chosen;
    void SetDetails(const SeasonDataInfo& season);
    void SetName(const std::string& text);
    void SetSelected(bool isSelected);
    void OnClick();
};

class CSeasonSelectionPage : public VQ_UIPage {
public:
    Ref<SceneObject> m_ContentTrans, m_seasonItemLocked, m_seasonItemUnLocked;
    Ref<ScrollView> m_scrollRect;
    float m_AnimationDuration = 0.5f;
    std::vector<Ref<CSeasonButton>> m_seasonButtons;
    std::string lastPlayedSeason; // it is marked

    void Init() override;
    virtual void SetSeasons(const std::vector<SeasonDataInfo>& seasons);
    virtual void OnSeasonButtonClicked(const SeasonDataInfo&) {}
    void HighlightSeasonButton(const std::string& id);
    void ShowPanel();
    void HidePanel(std::function<void()> then = {});

protected:
    // The matches and sides of a season; false when they cannot be read.
    static bool LoadSeason(const SeasonDataInfo& season, CGameFSM_EGameMode mode, std::string& matches);

private:
    void FillWidth();
    void Slide(bool isIn, std::function<void()> then);
};
