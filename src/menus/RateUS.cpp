#include "menus/RateUS.h"
#include "data/CGameSettings_Features.h"
#include "data/CGameSettings_Match.h"
#include "foundation/DebugUtils.h"
#include "loading/VersionData.h"
#include "match_screens/MatchPages.h"
#include "menus/CSendEmail.h"
#include "platform/application/Application.h"
#include "platform/assets/Assets.h"
#include "platform/core/Random.h"
#include "platform/core/Time.h"
#include "platform/interface/Interface.h"
#include "platform/rendering/Rendering.h"
#include "platform/storage/Storage.h"
#include "presentation/MenuSounds.h"
#include "services/GenericAnalyticsEvents.h"
#include "services/LiveDocument.h"

using MatchPages::Show;

Ref<RateUS> RateUS::instance;

namespace {
constexpr const char *MetRatingConditionCountKey = "RateUSConditionComplete", *MatchCountKey = "MatchCountForRateUS",
                     *DaysInARowKey = "RateUs_DayCount", *LastCountedDayKey = "RateUs_lastTime",
                     *HasAskedAgainKey = "RateUsRepetComplete", *HasRatedOrSentFeedbackKey = "RateUSFlowCompleted",
                     *TimePattern = "dd-MM-yyyy HH:mm:ss";
struct RatingPopupSettings {
    std::optional<bool> activateRatingSystem, redirectLowerRatingToStorePage;
    std::optional<int> redirectRatingProbabilityMin, redirectRatingProbabilityMax;
};
struct RatingPopupDocument {
    std::vector<RatingPopupSettings> content; // if several entries are complete, the last one applies
};
} // namespace

void RateUS::Awake() {
    instance = this;
    for (size_t k = 0; k < stars.size(); ++k) stars[k]->Clicked.Add(this, [this, k] { selectStar(static_cast<int>(k) + 1); });
}
int RateUS::MetConditionCount() { return Preferences::Get(MetRatingConditionCountKey, 0); }
void RateUS::ResetMatchAndDayCounts() {
    Preferences::Set(MatchCountKey, 0);
    Preferences::Set(DaysInARowKey, 0);
}
void RateUS::LogEvent(const char* event, bool isRated) const {
    using Text = GenericAnalyticsEvents::Text;
    const auto given = [&](const std::string& text) { return isRated ? Text(text) : Text(); };
    GenericAnalyticsEvents::rateUSEvents(event, currentMatchDetail, given(std::to_string(starSelected)),
                                         given(bodyText ? bodyText->Value() : ""),
                                         given(std::to_string(Device::MemoryInMegabytes())));
}

// --- When the user is asked

void RateUS::FetchDataFromServer() {
    constexpr const char* key = "rate_us_data";
    if (LiveDocument::Text(key).empty()) return;
    const auto document = LiveDocument::Read<RatingPopupDocument>(key);
    if (!document) m_isRatingSystemActivated = false;
    for (const auto& now : document ? document->content : std::vector<RatingPopupSettings>()) {
        if (!now.activateRatingSystem || !now.redirectLowerRatingToStorePage || !now.redirectRatingProbabilityMin ||
            !now.redirectRatingProbabilityMax)
            continue;
        m_isRatingSystemActivated = *now.activateRatingSystem;
        m_redirectLowerRatingToStorePage = *now.redirectLowerRatingToStorePage;
        m_redirectRatingProbabilityMin = *now.redirectRatingProbabilityMin;
        m_redirectRatingProbabilityMax = *now.redirectRatingProbabilityMax;
    }
}
void RateUS::ShowRateUsScreen() {
    FetchDataFromServer();
    const int matches = Preferences::Get(MatchCountKey, 0), days = Preferences::Get(DaysInARowKey, 0), met = MetConditionCount();
    const std::string done = Preferences::Get(HasRatedOrSentFeedbackKey, "no");
    DebugUtils::Log("Rate us " + done + ":" + std::to_string(met) + ":" + std::to_string(matches) + ":" + std::to_string(days));
    if (!m_isRatingSystemActivated || done == "yes" || CGameSettings::m_IsRateUsPopUpVisible) return;
    const bool isRepeat = met >= std::ssize(Conditions);
    const auto& condition = isRepeat ? repetRole : Conditions[static_cast<size_t>(met)];
    const bool isDue = condition.isBasedOnMatchCount
                           ? matches >= condition.MinMatchCount
                           : days >= condition.MinDaysCount && !(isRepeat && Preferences::Get(HasAskedAgainKey, "no") == "yes");
    if (isDue) {
        Preferences::Set(MetRatingConditionCountKey, isRepeat ? condition.ConditionToRepet : met + 1);
        if (isRepeat && !condition.isBasedOnMatchCount) Preferences::Set(HasAskedAgainKey, "yes");
        if (condition.isBasedOnMatchCount) LogEvent("c_review_popup_show", false);
        ResetMatchAndDayCounts();
        AskForRateAs();
    }
    if (!isRepeat) currentMatchDetail = "mainmenu";
}
void RateUS::completeMatch(CGameFSM_EGameMode mode, bool isWon) {
    currentMatchDetail = GenericAnalyticsEvents::GetGameModeNameForBIEvent(CGameSettings::m_CurrentTeamIdMode);
    const int met = MetConditionCount();
    if (met >= std::ssize(Conditions)) return; // every condition has been met; next, `repetRole` counts days, not matches
    const auto& condition = Conditions[static_cast<size_t>(met)];
    const auto counted = condition.GameModes.empty() ? 1 : std::ranges::count(condition.GameModes, mode);
    const bool beginsAnew = !isWon && condition.isBasedOnContinueWin;
    Preferences::Set(MatchCountKey, beginsAnew ? 0 : Preferences::Get(MatchCountKey, 0) + static_cast<int>(counted));
}
void RateUS::addContinuousLogin() {
    constexpr int64_t day = 24 * 60 * 60;
    const DateTime now = DateTime::Utc();
    const auto last = DateTime::Parse(Preferences::Get(LastCountedDayKey, ""), TimePattern);
    const int64_t days = last ? (now.Seconds - last->Seconds) / day : 0;
    if (last && days == 0) return;
    Preferences::Set(DaysInARowKey, days == 1 ? Preferences::Get(DaysInARowKey, 0) + 1 : 0);
    // The day is also saved after a gap of several days. Otherwise no days in a row would ever be counted again.
    Preferences::Set(LastCountedDayKey, now.Format(TimePattern));
}

// --- The popup

void RateUS::AskForRateAs() {
    Show(parentObj, true);
    Show(RateusScreen, true);
    Show(FeedBackScreen, false);
    Show(EndOfRateusScreen, false);
    CGameSettings::m_IsRateUsPopUpVisible = true;
    selectStar(0);
}
void RateUS::Close() {
    Show(parentObj, false);
    CGameSettings::m_IsRateUsPopUpVisible = false;
}
void RateUS::selectStar(int count) {
    starSelected = count;
    for (int k = 0; k < std::ssize(stars); ++k)
        for (const auto& star : stars[static_cast<size_t>(k)]->Object().InChildren<Picture>())
            if (star->Object().Name == "Icon") star->Shown = Load<Sprite>(k < count ? "Icons/star" : "Icons/star-empty");
    Stop(StoreOrFeedbackRoutine);
    // opens after a second, in which the user can still change the stars
    if (count > 0) StoreOrFeedbackRoutine = Run(OpenStoreOrFeedback());
}
Routine RateUS::OpenStoreOrFeedback() {
    co_await RealSeconds(1);
    const int chance = Random::Shared().Between(1, 101);
    const bool isLucky =
        m_redirectLowerRatingToStorePage && m_redirectRatingProbabilityMin < chance && chance <= m_redirectRatingProbabilityMax;
    if (starSelected >= minStarForRate || isLucky) {
        if (!VersionData::Instance().HasStorePage()) co_return Thank();
        Close();
        OpenStoreURL();
    } else {
        Show(RateusScreen, false);
        Show(FeedBackScreen, true);
    }
}
void RateUS::OpenStoreURL() {
    Application::OpenLink(VersionData::Instance().GameStoreURL());
    Preferences::Set(HasRatedOrSentFeedbackKey, "yes");
    LogEvent("c_review_popup_submit", true);
}
void RateUS::Update() {
    if (submitBtn && bodyText) Show(submitBtn, !bodyText->Value().empty());
}
void RateUS::OnUserSendFeedback() {
    MenuSounds::PlayClick();
    Application::OpenLink(SupportMail::MailToLink(SupportMail::Body(bodyText->Value())));
    Run(ShowThanks());
}
Routine RateUS::ShowThanks() {
    co_await RealSeconds(1);
    Thank();
}
void RateUS::Thank() {
    Preferences::Set(HasRatedOrSentFeedbackKey, "yes");
    Show(EndOfRateusScreen, true);
    Show(RateusScreen, false);
    Show(FeedBackScreen, false);
    CGameSettings::m_IsRateUsPopUpVisible = false;
    LogEvent("c_review_popup_submit", true);
}
void RateUS::closeRateUS() {
    MenuSounds::PlayClick();
    Stop(StoreOrFeedbackRoutine);
    Close();
    LogEvent("c_review_popup_cancel", false);
}
void RateUS::CloseEnd() {
    MenuSounds::PlayClick();
    Close();
}

DESCRIBE(RatingPopupSettings, activateRatingSystem, redirectLowerRatingToStorePage, redirectRatingProbabilityMin,
         redirectRatingProbabilityMax)
DESCRIBE(RatingPopupDocument, content)
DESCRIBE(RatingConditions, isBasedOnMatchCount, isBasedOnContinueWin, MinMatchCount, MinDaysCount, ConditionToRepet, GameModes)
DESCRIBE(RateUS, Conditions, repetRole, stars, parentObj, RateusScreen, FeedBackScreen, EndOfRateusScreen, submitBtn, bodyText,
         minStarForRate)
DESCRIBE_ACTIONS(RateUS, OnUserSendFeedback, closeRateUS, CloseEnd)
