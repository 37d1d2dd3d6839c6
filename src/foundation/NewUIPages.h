#pragma once

class CGameModuleHandler;

enum class NewUIPages_EUIPageId {
    None,
    Splash,
    Loading,
    MainMenu,
    OppentSelection,
    TossResult,
    BattingSelection,
    BowlingSelection,
    SKIP,
    INGAME_SCORE_HUD,
    BATTING_CONTROL_PAGE,
    PAUSE_BUTTON,
    PAUSE_PAGE,
    RUNNING_CONTROL_PAGE,
    BATSMAN_EXIT,
    BATSMAN_ENTRY,
    OVER_COMPLETE_INDICATOR,
    BOWLING_ORDER_SELECTION_PAGE,
    BATTING_ORDER_SELECTION_PAGE,
    SCORE_CARD_PAGE,
    RESULT_PAGE,
    BOWLING_CONTROL_PAGE,
    REGISTRATION_PAGE,
    RESUME_MATCH_PAGE,
    HAWKKYE_SKIP_PAGE,
    INGAME_EVENT_POPUPS,
};

// A simple page that is shown by activating its scene object. `NewUIManager` controls it.
class NewUIPages : public Behaviour {
public:
    using EUIPageId = NewUIPages_EUIPageId;
    using OnCreateCallBack = std::function<void(NewUIPages&)>;
    using OnDestroyCallBack = std::function<void(NewUIPages&)>;

    EUIPageId pageid = EUIPageId::None;
    OnCreateCallBack createcallBack; // called each time the page is shown, and `destroycallBack` each time it is hidden
    OnDestroyCallBack destroycallBack;

    void ShowPage();
    void HidepPage();
    virtual void OnPageCreate() {}
    virtual void OnPageDestroy() {}
    Ref<CGameModuleHandler> GameModuleHandler() const;
};
