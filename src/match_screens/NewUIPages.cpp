/*
 * Switches a menu page's scene object on or off, runs the page's own hook, and then calls whoever
 * subscribed to that change. It also gives pages access to the match's shared module handler.
 */
#include "foundation/NewUIPages.h"
#include "match/CGameModuleHandler.h"
#include "platform/core/Describe.h"

void NewUIPages::ShowPage() {
    Object().SetActive(true);
    OnPageCreate();
    // Runs after OnPageCreate, so the subscriber sees a finished page. It works on a copy, so the
    // subscriber may replace or clear createcallBack during the call.
    if (const auto call = createcallBack) call(*this);
}
void NewUIPages::HidepPage() {
    Object().SetActive(false);
    OnPageDestroy();
    if (const auto call = destroycallBack) call(*this);
}
Ref<CGameModuleHandler> NewUIPages::GameModuleHandler() const { return CGameModuleHandler::m_ModuleHandler; }

DESCRIBE_ENUM(NewUIPages_EUIPageId, None, Splash, Loading, MainMenu, OppentSelection, TossResult, BattingSelection,
              BowlingSelection, SKIP, INGAME_SCORE_HUD, BATTING_CONTROL_PAGE, PAUSE_BUTTON, PAUSE_PAGE, RUNNING_CONTROL_PAGE,
              BATSMAN_EXIT, BATSMAN_ENTRY, OVER_COMPLETE_INDICATOR, BOWLING_ORDER_SELECTION_PAGE, BATTING_ORDER_SELECTION_PAGE,
              SCORE_CARD_PAGE, RESULT_PAGE, BOWLING_CONTROL_PAGE, REGISTRATION_PAGE, RESUME_MATCH_PAGE, HAWKKYE_SKIP_PAGE,
              INGAME_EVENT_POPUPS)
DESCRIBE(NewUIPages, pageid)
