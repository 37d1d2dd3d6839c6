/*
 * Picks a line from the list of the chosen commentator and language, then speaks it at once,
 * cutting off the current line, or queues it behind the current one. Both paths end in `Speak`,
 * which records the line in the static `lastplayed`; stopping, pausing and resuming act on that
 * record. Queued lines wait as routines, while `m_CommentaryQueueEndTime` holds the time at which
 * the last of them will end, so cancelling has to deal with both. The choice of voice last sent to
 * analytics is kept as well, so that only a change is reported.
 */
#include "presentation/CommentaryManager.h"
#include "data/CGameSettings_Decisions.h"
#include "data/CGameSettings_Preferences.h"
#include "foundation/CUtilities_Text.h"
#include "foundation/CurrentGameStatus.h"
#include "foundation/DebugUtils.h"
#include "foundation/EUIPageId.h"
#include "foundation/VQ_UIManager.h"
#include "platform/audio/Audio.h"
#include "platform/core/Describe.h"
#include "platform/core/Time.h"
#include "platform/rendering/Rendering.h"
#include "presentation/CCommentary.h"
#include "presentation/CCommentatorSpeakingPage.h"
#include "presentation/CGameSoundManager.h"
#include "presentation/CommentaryManagerEnums.h"
#include "services/AnalyticsController.h"
#include "services/AnalyticsParameters.h"

using Type = CommentaryManager::CommentaryType;

Ref<CCommentary> CommentaryManager::lastplayed;
int CommentaryManager::LastPlayedIndex = -1;
// This commentator and the language below count as already reported, so a player who stays with
// exactly this pair sends no event.
CommentaryManager::Commentator CommentaryManager::m_previousCommentator = Commentator::Ezro_Quarnel;
CommentaryManager::LanguageType CommentaryManager::m_previousLanguage = LanguageType::English;
Type CommentaryManager::nextReplayCommentaryType{};

namespace {
constexpr auto CommentatorSpeakingPage = VQ_UIPage_EUIPageId::COMMENTATOR_SPEAKING_PAGE;
void HideCommentatorPage() {
    if (const auto pages = VQ_UIManager::Instance()) pages->HidePage(CommentatorSpeakingPage);
}
bool IsInMenu() { return CurrentGameStatus::Get().IsInMenu; }
// With the flag set, a running replay counts as muted, so the default calls stay silent in it.
// `PlayReplayCommentary` passes false to be heard there.
bool IsCommentaryMuted(bool shouldNotPlayOnReplay) {
    return !CGameSettings::m_CanPlayCommentary() || (shouldNotPlayOnReplay && CGameSettings::ReplayMode);
}
bool IsSceneSkipped() { return CurrentGameStatus::Get().HasUserSkippedScene; }
void LogMissingCommentary(Type type) { DebugUtils::Error("ERROR: Can't Find Commentry Of Type " + NameOf(type)); }
} // namespace

// Looks for the sound manager on the same scene object as this component.
void CommentaryManager::Start() { m_GameSoundManager = Object().Get<CGameSoundManager>(); }

// --- Which voice

std::vector<CommentaryManager::Data>& CommentaryManager::GetCommentriesData(LanguageType languageType) {
    // The three remaining languages, `English`, `Hindi` and `EZRO_English`, share one list.
    if (languageType == LanguageType::Varek_Moltz_English) return m_VarekMoltzCommentries;
    if (languageType == LanguageType::Varek_Moltz_Hindi) return m_VarekMoltzHindiCommentries;
    return m_EzroQuarnelCommentries;
}
std::vector<CommentaryManager::Data>& CommentaryManager::GetCommentatorData() {
    // Any commentator other than `Varek_Moltz`, including `Default`, gets this list whatever the
    // language.
    if (CGameSettings::GetSelectedCommentator() != Commentator::Varek_Moltz) return m_EzroQuarnelCommentries;
    const bool isEnglish = CGameSettings::GetSelectedCommentryLanguage() == LanguageType::Varek_Moltz_English;
    return isEnglish ? m_VarekMoltzCommentries : m_VarekMoltzHindiCommentries;
}
void CommentaryManager::SetupCommentries(const std::vector<Data>& data, LanguageType languageType) {
    // Assigns through the returned reference and so replaces the stored list. Pointers obtained
    // from `FindData` must not be kept across this call.
    GetCommentriesData(languageType) = data;
}
// Returns the first entry of this type, or null if there is none. The pointer leads into the
// stored list, so the picking state in `Data` carries over from one call to the next.
CommentaryManager::Data* CommentaryManager::FindData(Type type) {
    auto& lists = GetCommentatorData();
    const auto found = std::find_if(lists.begin(), lists.end(), [&](const Data& data) { return data.m_Type == type; });
    return found == lists.end() ? nullptr : &*found;
}
// Depends on the order in which the enumeration is declared: a new value placed before `runout`
// would also count as a boundary or dismissal.
bool CommentaryManager::IsTypeBoundaryOrOut(Type type) {
    return type <= Type::runout && type != Type::wideball; // the enumeration begins with four, six and the dismissals
}

// --- Speaking

void CommentaryManager::PlayCommentary(Type type, bool shouldNotPlayOnReplay) {
    if (IsCommentaryMuted(shouldNotPlayOnReplay) || IsSceneSkipped() || IsInMenu()) return;
    Data* data = FindData(type);
    // The assignment changes `type` itself, so if the dot ball list is missing too, the log names
    // `dotball` and not the type that was asked for.
    if (!data && (type == Type::firstBall || type == Type::aboutSpinner)) data = FindData(type = Type::dotball);
    if (!data) return LogMissingCommentary(type);
    const auto line = data->GetRandomNonRepeatableSoundClip(m_DotBallHindiCommentaryClipsToIgnore);
    // Comes before the check for an empty line: when no line fits, the old comment is still cut
    // off. A missing list has already returned above and leaves it playing.
    if (lastplayed) lastplayed->Stop();
    if (!line) return;
    Speak(line);
    // Reached only when a line was really spoken. Replays do not overwrite the value, so a comment
    // in a replay cannot replace the event remembered from live play.
    if (IsTypeBoundaryOrOut(type) && !CGameSettings::ReplayMode) nextReplayCommentaryType = type;
}
void CommentaryManager::PlayCommentaryAsNext(Type type, bool shouldNotPlayOnReplay) {
    if (IsCommentaryMuted(shouldNotPlayOnReplay)) return;
    Data* data = FindData(type);
    if (!data) return LogMissingCommentary(type);
    const auto line = data->GetRandomNonRepeatableSoundClip(m_DotBallHindiCommentaryClipsToIgnore);
    if (!line) return;
    float delay = 0;
    if (const auto source = lastplayed ? lastplayed->GetAudioSource() : Ref<AudioSource>(); source && source->IsPlaying())
        // waits for the end of the current line, even if it has only just started
        delay = source->Sound->Seconds - source->Position();
    // The longer wait wins. With 2 s left of the current line and a queue that ends in 5 s, the
    // delay is 5 s, and a clip of 3 s moves the end to 8 s from now. An end time in the past gives
    // a negative number and so cannot shorten the delay.
    delay = std::max(delay,
                     static_cast<float>(m_CommentaryQueueEndTime - Time::Now())); // also waits for lines that are already queued
    const auto clip = line->GetAudioClip(CGameSettings::GetSelectedCommentryLanguage());
    // The time is booked now, not when the line starts, so that another call made during the wait
    // queues behind this line. A line without a clip adds no length.
    m_CommentaryQueueEndTime = Time::Now() + delay + (clip ? clip->Seconds : 0);
    Run(SpeakLater(line, delay));
}
Routine CommentaryManager::SpeakLater(Ref<CCommentary> line, float delay) {
    co_await Seconds(delay);
    if (line) Speak(line);
}
// Does not silence the earlier line itself: `PlayCommentary` stops it first, and
// `PlayCommentaryAsNext` works out a delay.
void CommentaryManager::Speak(Ref<CCommentary> line) {
    line->Play();
    line->OnStopPlayCallBack(HideCommentatorPage, 0.75f);
    lastplayed = line;
}
void CommentaryManager::PlayReplayCommentary(Type type) { PlayCommentary(type, false); }

void CommentaryManager::StopLastPlayedCommentary(bool m_InstantStop) {
    StopRoutines(); // cancels the lines that wait to be spoken
    // Without this reset, the next queued line would wait for lines that have just been cancelled.
    m_CommentaryQueueEndTime = 0;
    // Checked only after the cancelling, because a line can be waiting although none has been
    // spoken yet.
    if (!lastplayed) return;
    // The instant stop hides the page here; the other branch hands that task to `Stop` as a
    // callback.
    if (m_InstantStop) {
        lastplayed->StopAtOnce();
        HideCommentatorPage();
    } else
        lastplayed->Stop(HideCommentatorPage);
}
void CommentaryManager::PauseLastplayedCommentary() {
    if (const auto source = lastplayed ? lastplayed->GetAudioSource() : Ref<AudioSource>()) source->SetPaused(true);
}
void CommentaryManager::ResumeLastPlayedCommentary() {
    if (!CGameSettings::m_CanPlayCommentary()) return StopLastPlayedCommentary(true); // switched off in the pause
    const auto source = lastplayed ? lastplayed->GetAudioSource() : Ref<AudioSource>();
    if (!source) return;
    // Lifts a mute as well as the pause, since a muted source would go on without being heard.
    source->IsMuted = false;
    source->SetPaused(false);
}
void CommentaryManager::DisplayCommentatorSpeakingPage() {
    const auto pages = VQ_UIManager::Instance();
    for (const ProfileData& profile : m_ProfileData)
        if (profile.m_Commentator == CGameSettings::GetSelectedCommentator() && pages) {
            // The picture is set before the page is shown. The first matching profile ends the
            // search; without a match or a UI manager, nothing is shown.
            if (const auto page = pages->GetPage<CCommentatorSpeakingPage>(CommentatorSpeakingPage))
                page->Display(profile.m_ProfilePictures);
            return pages->ShowPage(CommentatorSpeakingPage);
        }
}

// --- Analytics

void CommentaryManager::CommentarySelectionBiEvent(const std::string& uiPageId) {
    const auto commentator = CGameSettings::GetSelectedCommentator();
    const auto language = CGameSettings::GetSelectedCommentryLanguage();
    if (commentator == m_previousCommentator && language == m_previousLanguage) return;
    using P = AnalyticsParameters;
    AnalyticsController::LogEvents("c_commentary_selected", {{P::Param_Language, CUtilities::ToLower(NameOf(language))},
                                                             {P::Param_Commentrator, CUtilities::ToLower(NameOf(commentator))},
                                                             {P::Param_Ui_Page, CUtilities::ToLower(uiPageId)}});
    // Remembered only after reporting, so that calling again with the same choice sends nothing.
    SetPreviousCommentaryData(commentator, language);
}
void CommentaryManager::SetPreviousCommentaryData(Commentator selectedCommentator, LanguageType selectedLanguage) {
    m_previousCommentator = selectedCommentator;
    m_previousLanguage = selectedLanguage;
}

DESCRIBE_ENUM(CommentaryManager_Commentator, Default, Ezro_Quarnel, Varek_Moltz)
DESCRIBE_ENUM(CommentaryManager_LanguageType, English, Hindi, EZRO_English, Varek_Moltz_English, Varek_Moltz_Hindi)
using CommentaryData = CommentaryManager::Data;
using CommentatorProfile = CommentaryManager::ProfileData;
// Working state, such as the shuffled copies and `SoundClipIndex`, is not listed in these
// descriptions.
DESCRIBE(CommentaryData, m_Type, m_Commentries)
DESCRIBE(CommentatorProfile, m_Commentator, m_ProfilePictures)
DESCRIBE(CommentaryManager, m_ProfileData, m_AudioSource, m_DefaultCommentries, m_EzroQuarnelCommentries, m_VarekMoltzCommentries,
         m_VarekMoltzHindiCommentries, m_DotBallHindiCommentaryClipsToIgnore)
