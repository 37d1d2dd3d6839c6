// Lists of a side's players from which one picks who bats or bowls.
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

class CPlayerStrip : public Behaviour { // one player of such a list
public:
    using stripStatus = CPlayerStrip_stripStatus;
    int m_playerID = 0;
    std::string m_strPlayerName, m_extraText;
    Ref<Label> m_playerName, m_PositionText, m_OverallText;
    Ref<SceneObject> m_Selected; // marks him
    Ref<Button> m_Button;
    Ref<Picture> m_PlayerType, m_Face;
    std::shared_ptr<const Sprite> m_PlayerTypeBatsmanSelected, m_PlayerTypeBowlerSelected, m_PlayerTypeWicketKeeperSelected,
        m_PlayerTypeAllrounderSelected;
    Colour m_PlayerSelectedColor, m_PlayerUnselectedColor;
    Ref<CPlayerSelection> m_parent; // hears of taps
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
    Ref<SceneObject> m_Strip, m_Content; // a row, and where rows stand
    Ref<SceneObject> m_PlayButton, m_HeaderPanel;
    Ref<Picture> m_Team1Icon, m_TeamColorBG;
    Ref<Label> m_Team1Text, m_Team1ShortName, m_Team2ShortName, m_TipText;
    std::string m_RegularTip;
    Ref<SuperOverManager> m_SuperOverManager; // none outside the super overs

    virtual void PlayerTapped(int playerId) = 0;
    void HomeClick(); // gives the match up before it has begun, or leaves it between two innings
    void DeInit() override;

protected:
    // Online the player whose side it is decides, in time; the other one watches.
    static bool IsOnline();
    void StartCountdown(const char* key, bool isDeciding, std::function<void()> ended);
    void Listen(const char* id, std::function<void(int)> receiver); // to the other device
    static void Tell(const char* id, bool isForAll, std::optional<int> player = {});
    void ShowOnlineNames(bool isBattingSide);
    void ClearStrips();
    void ShowSides(const CMatchDataVO& own, const CMatchDataVO& other);
    template <class T> Ref<T> AddStrip(std::vector<Ref<T>>& strips) {
        const auto strip = Instantiate(*m_Strip, m_Content)->template Get<T>();
        strip->m_parent = this;
        strips.push_back(strip);
        return strip;
    }
    // Marks this one alone, and tells his place. Nothing changes where he may not be chosen.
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
