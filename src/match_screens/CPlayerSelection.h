// Base classes of the pages on which the user chooses batsmen or bowlers from a list of the team.
#pragma once
#include "foundation/VQ_UIPage.h"

class Button;
class CPlayerSelection;
class Label;
class Picture;
class SuperOverManager;
enum class CQBModelPlayer_EPlayerType;
struct CMatchDataVO;
struct CTeamDataVO;
struct Sprite;

enum class CPlayerStrip_stripStatus { None, Selected, CantSelect, CantChange };

class CPlayerStrip : public Behaviour { // the row of one player
public:
    using stripStatus = CPlayerStrip_stripStatus;
    int m_playerID = 0;
    std::string m_strPlayerName, m_extraText;
    Ref<Label> m_playerName, m_PositionText, m_OverallText;
    Ref<SceneObject> m_Selected; // visible while this player is selected
    Ref<Button> m_Button;
    Ref<Picture> m_PlayerType, m_Face;
    std::shared_ptr<const Sprite> m_PlayerTypeBatsmanSelected, m_PlayerTypeBowlerSelected, m_PlayerTypeWicketKeeperSelected,
        m_PlayerTypeAllrounderSelected;
    Colour m_PlayerSelectedColor, m_PlayerUnselectedColor;
    Ref<CPlayerSelection> m_parent; // this page is notified when the row is tapped
    stripStatus status = stripStatus::None;

    void OnClick();
    virtual void SetSelected(bool selected);
    void SetTypeSprite();

protected:
    void Show(int index, const CTeamDataVO& data);
    void SetUsable(bool isUsable, Ref<SceneObject> mark);
    CQBModelPlayer_EPlayerType m_Role{};
};

class CPlayerSelection : public VQ_UIPage {
public:
    Ref<SceneObject> m_Strip, m_Content; // template of a row, and the list that holds the rows
    Ref<SceneObject> m_PlayButton, m_HeaderPanel;
    Ref<Picture> m_Team1Icon, m_TeamColorBG;
    Ref<Label> m_Team1Text, m_Team1ShortName, m_Team2ShortName, m_TipText;
    std::string m_RegularTip;
    Ref<SuperOverManager> m_SuperOverManager; // null outside the super over modes

    virtual void OnPlayerTapped(int playerId) = 0;
    void HomeClick(); // returns to the menu before a match begins, or quits it between two innings
    void DeInit() override;

protected:
    // In online matches only the team's own user can choose, before a countdown ends. The opponent sees the choice.
    static bool IsOnline();
    virtual bool IsUsersTeam() const; // whether the user has the team from which the page chooses
    bool MayChoose() const { return !IsOnline() || IsUsersTeam(); }
    void StartCountdown(const char* key, std::function<void()> ended);
    // Calls `receiver` with the player's id when the opponent's device sends the message `id`. If it is the user's team, it does
    // nothing: a changed game could choose for him.
    void ListenForOnlineChoice(const char* id, std::function<void(int)> receiver);
    static void SendChoice(const char* id, std::optional<int> player = {}); // does nothing offline
    void ShowOnlineUserName();
    void ClearStrips();
    void ShowTeamNames(const CMatchDataVO& own, const CMatchDataVO& other);
    template <class T> Ref<T> AddPlayerStrip(std::vector<Ref<T>>& strips) {
        const auto strip = Instantiate(*m_Strip, m_Content)->template Get<T>();
        strip->m_parent = this;
        strips.push_back(strip);
        return strip;
    }
    // Selects this player only, and returns the index of the row. Changes nothing if the player cannot be selected.
    template <class T> static std::optional<int> Choose(const std::vector<Ref<T>>& strips, int playerId) {
        const auto chosen = std::ranges::find(strips, playerId, [](const auto& strip) { return strip->m_playerID; });
        if (chosen == strips.end() || (*chosen)->status != CPlayerStrip_stripStatus::None) return {};
        for (const auto& strip : strips) {
            if (strip->status != CPlayerStrip_stripStatus::Selected) continue;
            strip->status = CPlayerStrip_stripStatus::None;
            strip->SetSelected(false);
        }
        (*chosen)->status = CPlayerStrip_stripStatus::Selected;
        (*chosen)->SetSelected(true);
        return static_cast<int>(chosen - strips.begin());
    }
};
