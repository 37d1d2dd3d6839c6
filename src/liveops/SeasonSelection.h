// The base of the pages on which the user chooses a season of the academy or of the vault.
#pragma once
#include "foundation/VQ_UIPage.h"

class Label;
class Picture;
class ScrollView;
enum class CGameFSM_EGameMode;
enum class GoOnObstacle;
struct SeasonDataInfo;
struct UnfinishedMatch;

// Goes on with a match of the academy or of the vault. Also loads its season.
template <class Series> GoOnObstacle GoOnWithMatchOfSeason(Series& series, const UnfinishedMatch& match);

class CSeasonButton : public Behaviour {
public:
    Ref<Label> seasonText, numberText;
    Ref<SceneObject> selected;
    Ref<Picture> icon;
    std::string seasonId;
    std::function<void()> OnChosen;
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
    std::string lastPlayedSeason; // the id of the season that is highlighted

    void Init() override;
    virtual void SetSeasons(const std::vector<SeasonDataInfo>& seasons);
    virtual void OnSeasonButtonClicked(const SeasonDataInfo&) {}
    void HighlightSeasonButton(const std::string& id);
    void ShowPanel();
    void HidePanel(std::function<void()> then = {});

protected:
    // Loads the teams, players and matches of a season. Returns false if they cannot be read.
    static bool LoadSeason(const SeasonDataInfo& season, CGameFSM_EGameMode mode, std::string& matches);

private:
    void WidenTiles();
    void Slide(bool isIn, std::function<void()> then);
};
